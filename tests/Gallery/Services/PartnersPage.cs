/*
 * Starts the game again and again as a child process while a local server plays the content server
 * and the partner services, well or badly. Show publishes the content, changes the variants or the
 * server's options, and calls Tell after each change. Tell runs the child, whose Play starts the
 * services and reports in one line the purse, the tests, the achievement and the time. All
 * children share one device folder, so each start goes on from the save of the one before and the
 * order of the steps matters.
 */
using System.Diagnostics;
using System.Globalization;
using Events;
using Kernova.ABTests;
using Kernova.Google;
using Microsoft.Extensions.DependencyInjection;
using Mirel.App;
using Mirel.Config;
using Mirel.Economy;
using Mirel.Persistence;

namespace Gallery;

/// <summary>
/// A variant of the game comes and goes, an achievement is taken once, and the services are slow, silent, mad and dead:
/// <c>dotnet run --project tests/Gallery -- partners</c>
/// </summary>
public static class PartnersPage
{
    private const string Player = "player";

    private static readonly string Root = Path.Combine(Path.GetTempPath(), "mirel-partners");
    /// <summary>
    /// Must stand below Root, as static fields are set in the order of the text.
    /// </summary>
    private static readonly string Server = Path.Combine(Root, "server");
    /// <summary>
    /// Each process finds a port of its own when the class is loaded. The child doesn't use its
    /// one; it gets the parent's in the addresses on its command line.
    /// </summary>
    private static readonly int Port = LocalServer.FindPort();

    public static void Show(string[] args)
    {
        if (args is [Player, ..])
        {
            Play();
            return;
        }
        // The path is the same in every run, so an aborted one may have left a save that would
        // spoil the first line.
        if (Directory.Exists(Root))
            Directory.Delete(Root, recursive: true);
        Publish();
        string variants = Path.Combine(Server, "variants.json");

        var server = LocalServer.Start(Server, Port);
        Tell("No variants");
        // The file lies in the served folder, so it can be changed while the server runs.
        File.WriteAllText(variants, """[{ "test_id": 7, "name": "purse", "group": "full", "group_id": 2, "url": "ab_purse" }]""");
        Tell("A variant with a fuller purse");
        Tell("The same once more");
        (string Trouble, string[] Options)[] troubles =
        [
            ("All services take 2 seconds", ["--partner-delay", "2"]),
            ("They take a minute", ["--partner-delay", "60"]),
            ("They talk nonsense", ["--partner-answer", "<html>[{"]),
            ("They say nothing at all", ["--partner-answer", " "]),
        ];
        foreach (var (trouble, options) in troubles)
        {
            // The old server has to go first, since the new one takes the same port.
            LocalServer.Stop(server);
            server = LocalServer.Start(Server, Port, more: options);
            Tell(trouble);
        }
        LocalServer.Stop(server);
        // No server listens here, yet the addresses are still given to the child.
        Tell("They are gone");
        server = LocalServer.Start(Server, Port);
        File.WriteAllText(variants, "[]");
        Tell("The variant has ended");
        LocalServer.Stop(server);
        Directory.Delete(Root, recursive: true);
    }

    private static void Publish()
    {
        string variant = Path.Combine(Root, "variant");
        Directory.CreateDirectory(Path.Combine(variant, "configs"));
        // The value 555 is the mark of the variant: Play prints the purse, so a line with "555
        // crystals" shows that it is in force.
        File.WriteAllText(Path.Combine(variant, "configs", "start_settings.json"), """{ "start_items": [{ "item": "resources/real", "value": 555 }] }""");
        string game = AppContext.BaseDirectory;
        // Publishes twice into the same folder, first the game itself, then the variant from its
        // own folder. The ContentBuilder must have been built in Debug before.
        foreach (string[] more in (string[][])[[], ["--variant", "purse", variant]])
            Run([SourceTree.Path("tools/ContentBuilder/bin/Debug/net10.0/ContentBuilder.dll"), "publish", game, Server, .. more]);
    }

    private static void Tell(string what)
    {
        string address = $"http://127.0.0.1:{Port}/";
        Console.WriteLine($"{what}: " + Run(
        [
            typeof(PartnersPage).Assembly.Location, "partners", Player, "--data", Path.Combine(Root, "device"),
            "--content-server", address, "--partner-server", address, "--account", "me",
        ]));
    }

    private static string Run(string[] arguments)
    {
        using var program = Process.Start(new ProcessStartInfo("dotnet", arguments) { RedirectStandardOutput = true })!;
        // Read before waiting: a child that fills the pipe would block, and waiting for its exit
        // first would never end.
        string said = program.StandardOutput.ReadToEnd().Trim();
        program.WaitForExit();
        return said;
    }

    /// <summary>Starts the game's services and achieves something.</summary>
    private static void Play()
    {
        // Before the game and its services start, so that they find the save of the last child.
        Storage.Root = Path.Combine(Root, "device");
        EngineLog.ConsoleLevel = null;
        using var game = new Game();
        var clock = Stopwatch.StartNew();
        using var services = GameServices.Start();
        double start = clock.Elapsed.TotalSeconds;
        new UnlockGooglePlayAchivementStrategy().HandleEvent("first_light");
        // Runs frames for about a second, so that answers of the services can still arrive before
        // the save and the report. The pause keeps the loop from taking a whole core.
        for (clock.Restart(); clock.Elapsed.TotalSeconds < 1;)
        {
            game.Step();
            Thread.Sleep(1);
        }
        SaveFacade.Instance.Save();
        string purse = StartSettingsConfig.Instance.StartItems!.First(static item => item.Item == "resources/real").Value
            .ToString(CultureInfo.InvariantCulture);
        string waiting = SaveFacade.UserInfo.UnaccountedAchievements is null ? "taken" : "waits";
        Console.Write($"{purse} crystals, tests \"{ABTestsFacade.GetAllTestsNames().Trim()}\", came {SaveFacade.UserInfo.InstallSource ?? "from nowhere"}, "
            + $"{services.GetRequiredService<GamesAccount>().Player}'s achievement {waiting}, start took {start:0.0} s");
    }
}
