/*
 * Show plays two parts, told apart by its arguments. Without the word "player" it empties a
 * temporary folder, starts a server and runs a fixed script of visits; Visit starts this same
 * assembly as a new process, whose arguments lead Show to Play. That process writes what it found,
 * won and sent to its standard output, and Visit hands the text back for Tell to print. The device
 * folders and the server's files stay in place between visits, so the steps build on one another
 * and their order matters.
 */
using System.Diagnostics;
using System.Globalization;
using Kernova.AWS;
using Kernova.AWS.S3;
using Kernova.CloudSave;
using Mirel.App;
using Mirel.Persistence;

namespace Gallery;

/// <summary>
/// Two devices of one player, with and without a connection, and a server that falls silent:
/// <c>dotnet run --project tests/Gallery -- cloud</c>
/// </summary>
public static class CloudPage
{
    private const string Player = "player";

    private static readonly string Root = Path.Combine(Path.GetTempPath(), "mirel-cloud");
    /// <summary>
    /// Chosen once for the whole run, so a server that is stopped and started again is found at the
    /// same address.
    /// </summary>
    private static readonly int Port = LocalServer.FindPort();

    private static string Address => $"http://127.0.0.1:{Port}/";

    private static string Slot => Path.Combine(Root, "server", "cloud", "slots", "me", "autoSave");

    public static void Show(string[] args)
    {
        // A visit's arguments go on with server options after the level count; the open end of the
        // pattern lets them through.
        if (args is [Player, var device, var levels, ..])
        {
            Play(device, int.Parse(levels, CultureInfo.InvariantCulture));
            return;
        }
        if (Directory.Exists(Root))
            Directory.Delete(Root, recursive: true);
        Directory.CreateDirectory(Path.Combine(Root, "server"));
        var server = Serve();
        Tell("The first device wins 3 levels", Visit("first", 3));
        Tell("The second one goes on and wins 2", Visit("second", 2));
        Tell("The first one goes on from there", Visit("first", 0));
        Tell("The first one wins 4 without a connection", Visit("first", 4, isOnline: false));
        Tell("The second one wins 1 without a connection, later", Visit("second", 1, isOnline: false));
        Tell("The first one is back", Visit("first", 0));
        Tell("The second one is back", Visit("second", 0));
        // GetFiles promises no order, so the names are sorted.
        Console.WriteLine("Kept on the second device: "
            + string.Join(", ", Directory.GetFiles(Path.Combine(Root, "second", "data"), "save_replaced*").Select(Path.GetFileName).Order()));

        byte[] save = File.ReadAllBytes(Slot);
        // Flips the lowest bit of the middle byte and keeps the length: of 101 bytes, 50 stay in
        // front, the one at index 50 changes and 50 follow.
        File.WriteAllBytes(Slot, [.. save[..(save.Length / 2)], (byte)(save[save.Length / 2] ^ 1), .. save[(save.Length / 2 + 1)..]]);
        Tell("A new device finds a damaged copy", Visit("third", 0));
        foreach (string silent in (string[])["/saved-games", "/cognito-identity", "/api", "/m3"])
        {
            // The old server has to let go of the port before the next one can listen on it.
            LocalServer.Stop(server);
            server = Serve("--cloud-silent", silent);
            Tell($"The server says nothing about {silent}", Visit("first", 0));
        }
        LocalServer.Stop(server);
        Tell("The server is gone", Visit("first", 0));
        Directory.Delete(Root, recursive: true);
    }

    private static void Tell(string what, string found) => Console.WriteLine($"{what}: {found}");

    private static Process Serve(params string[] more) => LocalServer.Start(Path.Combine(Root, "server"), Port, more: more);

    private static string Visit(string device, int levels, bool isOnline = true)
    {
        string server = isOnline ? Address : "";
        // Program takes "cloud" as the name of the page and cuts it off, so Show sees "player"
        // first.
        string[] arguments =
        [
            typeof(CloudPage).Assembly.Location, "cloud", Player, Path.Combine(Root, device), $"{levels}", "--content-server", server, "--cloud-server", server, "--account", "me",
        ];
        using var game = Process.Start(new ProcessStartInfo("dotnet", arguments) { RedirectStandardOutput = true })!;
        // Reads to the end before waiting: a child whose output pipe is full would block and not
        // exit.
        string found = game.StandardOutput.ReadToEnd().Trim();
        game.WaitForExit();
        return found;
    }

    /// <summary>Starts the game's services, wins levels, and sends the save to the cloud as the game does.</summary>
    private static void Play(string device, int levels)
    {
        Storage.Root = device;
        // Visit takes the whole standard output as the answer, so log lines must stay out of it.
        EngineLog.ConsoleLevel = null;
        using var game = new Game();
        var clock = Stopwatch.StartNew();
        using var services = GameServices.Start();
        double start = clock.Elapsed.TotalSeconds;
        int found = SaveFacade.Match3.CompletedLevelsCount;
        // Counts on from the levels found: with 3 found and 2 to win it adds "4" and "5", with 0
        // to win it adds nothing.
        for (int level = found + 1; level <= found + levels; level++)
            SaveFacade.Match3.AddCompletedLevel($"{level}");
        SaveFacade.Instance.Save();
        byte[]? save = SaveFacade.Instance.GetPackedBytes();
        // Nothing is sent unless loading from the cloud has succeeded, so "not sent" stands for a
        // failed load as well as a failed send.
        string sent = CloudController.SuccessLoadFromCloud && LocalServer.Run(new SendToCloudCommand(save)).Success ? "sent" : "not sent";
        Console.Write($"{found} levels found, {SaveFacade.Match3.CompletedLevelsCount} left, {sent}, start took {start:0.0} s");
        if (!AwsFacade.IsUsed)
            return;
        bool isCopied = LocalServer.Run(new SendProgressBytesToAwsS3Command(save)).Success;
        Console.Write($", copy for the support: {isCopied}, archive: {LocalServer.Run(new SendSaveToAwsS3Command(TypeSave.Support)).Success}");
    }
}
