/*
 * Show builds and publishes two versions of a place, "old" and "new", serves them from one port
 * and sends a simulated phone there again and again under worsening conditions. Visit starts this
 * assembly as a separate process, which comes back into Show with the word "player" and runs Play;
 * being a process of its own, it can be killed like a real game. The two sides talk through
 * standard output: Play prints progress, the question to the player and the state of the place,
 * and Show acts on those very words. What a visit leaves in the device's folder is the starting
 * point of the next.
 */
using System.Diagnostics;
using System.Globalization;
using System.Net;
using System.Net.Sockets;
using Kernova;
using Kernova.Bundles;
using Kernova.Configs;
using Kernova.Connection;
using Kernova.Services;
using Kernova.Utils;
using Microsoft.Extensions.DependencyInjection;

namespace Gallery;

/// <summary>
/// Travels to a place that comes from a server, while bytes are damaged, the server dies and the game is killed:
/// <c>dotnet run --project tests/Gallery -- delivery 50</c>
/// </summary>
public static class DeliveryPage
{
    private const string Player = "player";
    /// <summary>
    /// Stands in the arguments where the address would be; Play turns it into no address at all.
    /// </summary>
    private const string Offline = "offline";
    /// <summary>
    /// 12 MiB. The content is random and hardly shrinks when packed, so the download and the
    /// unpacking take noticeable time.
    /// </summary>
    private const int PlaceSize = 12 << 20;

    private static readonly int Port = FindPort();
    private static readonly string Root = Path.Combine(Path.GetTempPath(), "mirel-delivery");

    public static void Show(string[] args)
    {
        if (args is [Player, var device, var address])
        {
            Play(device, address);
            return;
        }
        int kills = args.Length > 0 ? int.Parse(args[0], CultureInfo.InvariantCulture) : 10;
        if (Directory.Exists(Root))
            Directory.Delete(Root, recursive: true);
        Publish("old");
        Publish("new");
        string phone = Path.Combine(Root, "phone");

        var server = Serve("old");
        Tell("First visit", Visit(phone));
        // Relies on the first visit having stored the place here; without the file, Damage throws.
        Damage(Path.Combine(phone, "data", "locationsBundles", "mill"));
        Tell("A byte was damaged", Visit(phone));
        Tell("Without a connection", Visit(phone, Offline));

        string other = Path.Combine(Root, "other");
        // The callback runs while the game is still going. It stops the server at the first tenth
        // and starts it again when the game asks the player. Both sides share the variable, so a
        // later Stop reaches the server that is running now. "100 %" does not begin with "10 %"
        // and so does not match.
        Tell("The server dies on the way", Visit(other, onLine: line =>
        {
            if (line.StartsWith("10 %"))
                LocalServer.Stop(server);
            else if (line.StartsWith("The player"))
                server = Serve("old");
        }));

        int interrupted = 0;
        int opened = 0;
        for (int kill = 0; kill < kills; kill++)
        {
            LocalServer.Stop(server);
            // Changes the version on offer with every round: 0 serves "new", 1 serves "old", 2
            // "new" again.
            server = Serve(kill % 2 == 0 ? "new" : "old");
            string draft = Path.Combine(phone, "data", "clusterBundles", "mill~new");
            Visit(phone, killWhenExists: draft);
            // A draft folder that outlives the process shows that the kill came before the
            // unpacking was finished.
            interrupted += Directory.Exists(draft) ? 1 : 0;
            // The last line tells the state of the place. Visit returns at least one line, so the
            // index holds even for a game that printed nothing.
            string found = Visit(phone, Offline)[^1];
            // Either version will do, since a kill may strike before or after the change; what
            // counts is that the place opens.
            opened += found is "The mill is old" or "The mill is new" ? 1 : 0;
        }
        Console.WriteLine($"{kills} kills, {interrupted} of them while the place was unpacked. Then it opened {opened} times without a connection.");
        Tell("At last", Visit(phone));
        LocalServer.Stop(server);
        Directory.Delete(Root, recursive: true);
    }

    private static void Tell(string what, List<string> lines) => Console.WriteLine($"{what}: {string.Join(", ", lines)}");

    /// <summary>Has a place built and published as the tools do it.</summary>
    private static void Publish(string state)
    {
        // Both versions use the same source folder and overwrite it, while the results go into
        // folders named after the state. Each version must therefore be built before the next one
        // is written.
        string source = Path.Combine(Root, "source");
        string place = Path.Combine(source, "packages/locationsBundles/mill.package/files");
        string game = Path.Combine(Root, "game-" + state);
        foreach (string folder in (string[])[place, Path.Combine(source, "configs"), game])
            Directory.CreateDirectory(folder);
        File.WriteAllText(Path.Combine(source, "configs/clusters.json"), """{ "packs": { "builtInScenes": [], "mill": ["mill"] } }""");
        File.WriteAllText(Path.Combine(place, "state.txt"), state);
        byte[] stones = new byte[PlaceSize];
        Random.Shared.NextBytes(stones);
        File.WriteAllBytes(Path.Combine(place, "stones.bytes"), stones);
        // File.Copy refuses to overwrite, so this depends on Root having been cleared at the
        // start.
        File.Copy(typeof(BundlesModel).Assembly.Location, Path.Combine(game, "Mirel.dll"));
        RunTool("build", source, Path.Combine(game, "content"), Path.Combine(Root, "stamps-" + state));
        RunTool("publish", game, Path.Combine(Root, "web-" + state));
    }

    private static void RunTool(params string[] arguments)
    {
        using var tool = Process.Start("dotnet", ["run", "--project", SourceTree.Path("tools/ContentBuilder"), "--", .. arguments]);
        // The publishing step reads what the build has written, so the tool must be finished
        // before this returns.
        tool.WaitForExit();
    }

    private static Process Serve(string state) => LocalServer.Start(Path.Combine(Root, "web-" + state), Port);

    /// <summary>
    /// Port 0 lets the system pick a free one. The listener is closed on return, so that the server
    /// can take the port.
    /// </summary>
    private static int FindPort()
    {
        using var free = new TcpListener(IPAddress.Loopback, 0);
        free.Start();
        return ((IPEndPoint)free.LocalEndpoint).Port;
    }

    /// <summary>
    /// Changes a single bit in the middle and leaves the length alone, so the damage shows in the
    /// content and not in the size. An empty file has no middle byte and makes this throw.
    /// </summary>
    private static void Damage(string file)
    {
        byte[] bytes = File.ReadAllBytes(file);
        bytes[bytes.Length / 2] ^= 1;
        File.WriteAllBytes(file, bytes);
    }

    /// <summary>Starts the game on a device and goes to the place.</summary>
    /// <param name="killWhenExists">A folder; the game dies within moments after it appears.</param>
    private static List<string> Visit(string device, string? address = null, string? killWhenExists = null, Action<string>? onLine = null)
    {
        string[] arguments = [typeof(DeliveryPage).Assembly.Location, "delivery", Player, device, address ?? LocalServer.Address(Port)];
        using var game = Process.Start(new ProcessStartInfo("dotnet", arguments) { RedirectStandardOutput = true })!;
        var lines = new List<string>();
        if (killWhenExists is not null)
        {
            // Also ends when the game finishes without making the folder; otherwise the loop would
            // wait for ever.
            while (!Directory.Exists(killWhenExists) && !game.HasExited)
                Thread.Sleep(1);
            // A pause of 0 to 299 ms lets the kills fall on different moments of the work.
            Thread.Sleep(Random.Shared.Next(300));
            game.Kill();
        }
        // Lines written before a kill still wait in the pipe and are read here. ReadLine gives
        // null once the output is closed.
        while (game.StandardOutput.ReadLine() is { } line)
        {
            lines.Add(line);
            onLine?.Invoke(line);
        }
        game.WaitForExit();
        return lines.Count > 0 ? lines : ["nothing"];
    }

    private static void Play(string device, string address)
    {
        Storage.Root = device;
        // The game is shipped with the "old" content whichever version is served, so "new" can
        // reach it through the server alone.
        Storage.ContentFolder = Path.Combine(Root, "game-old", "content");
        Assets.UseFolder(Storage.ContentFolder);
        AssetsDebugger.UseLocalAssets.ShippedValue = false;
        EngineLog.ConsoleLevel = null;
        using var game = new Game();
        using var services = StartServices(address == Offline ? "" : address);
        LocalServer.Run(new CheckInternetCommand());
        LocalServer.Run(new InitBundlesModelCommand());
        ConfigManager.SetReady();

        var way = PreparePackContentCommand.GetForLocation("mill");
        float told = 0;
        way.AddProgressHandler(progress =>
        {
            // Prints a tenth once, even if progress falls back: 37.5 after 0 prints "30 %", and
            // the next line comes at 40 or more.
            if (progress.Progress < told + 10)
                return;
            told = float.Floor(progress.Progress / 10) * 10;
            Console.WriteLine($"{told} %");
            // Leaves others the time to do something about it.
            Thread.Sleep(100);
        });
        LocalServer.Run(way);
        AssetPackage? mill = null;
        if (way.Success)
            mill = AssetPackage.Open(Path.Combine(Storage.DataFolder, "locationsBundles", "mill"));
        // "shut" covers a failed preparation, a package that did not open and one without a state.
        // Show compares these sentences word for word, so change both together.
        Console.WriteLine("The mill is " + (mill.Alive()?.Get<string>("state") ?? "shut"));
    }

    private static ServiceProvider StartServices(string address) => LocalServer.StartServices(address, services =>
    {
        services.AddSingleton(new BundlesSettings { repositoryURL = address });
        // Nobody is there to press a button, so the answer is given after 1000 ms. The printed
        // line is the sign for Show to bring the server back, and its first words must stay as
        // they are there.
        services.BindSignal<NoticeDownloadErrorSignal>(static (_, signal) =>
        {
            Console.WriteLine("The player is asked to try again");
            Loom.DelayCall(signal.OnAccept, 1000L);
        });
    });
}
