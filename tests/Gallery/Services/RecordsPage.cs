/*
 * Shows which of three sources wins when the same config is in an A/B test, in an installed update
 * and among the built-in resources. Show writes the first two, then damages one record and
 * switches the sources off through the flags of Player. After each change Tell drops the cache,
 * reads the config afresh, and works out from the texts where the value came from. The services
 * ask the one Player object both for tests and for the update, so a flag works without a restart.
 */
using Kernova.ABTests;
using Kernova.Configs;
using Kernova.Logger;
using Kernova.Services;
using MessagePackSys.Resolvers;
using Microsoft.Extensions.DependencyInjection;
using Mirel.Config;
using Mirel.Economy;

namespace Gallery;

/// <summary>One config stands in three sources; the page takes them away one by one and tells which one the game reads.</summary>
internal static class RecordsPage
{
    /// <summary>
    /// Hides System.IO.Path within this class, which is why Write spells that one out.
    /// </summary>
    private const string Path = "start_settings";

    public static void Show(string[] args)
    {
        using var game = new Game();
        PageFolder.Use("records");
        var player = new Player { IsTested = true, HasUpdate = true };
        using var services = StartServices(player);
        ConfigManager.SetReady();

        // The last part of the folder is the name of the test that Player gives out; the two have
        // to change together.
        Write("abtests/far-away", """{ "init_location": "location/lighthouse" }""");
        Write("content", """{ "init_location": "location/harbour" }""");
        Tell("The player takes part in an A/B test, and an update is installed:");

        // The value has lost its quotes, so this is no longer JSON, though the record is still
        // there.
        Write("abtests/far-away", """{ "init_location": location/lighthouse }""");
        Tell("The record of the A/B test is damaged:");

        player.IsTested = false;
        Tell("The test has ended:");

        player.HasUpdate = false;
        Tell("The update is taken back:");
        PageFolder.Clear();
    }

    private static void Tell(string situation)
    {
        // Otherwise the config read in the last situation would be returned again.
        ConfigManager.DropCache();
        string key = $"{ConfigsSysConsts.BASE_CONFIG_NAME}/{Path}";
        (string Name, string? Text)[] sources =
        [
            ("A/B test", ConfigManager.GetABConfigText(key)),
            ("update", ConfigManager.GetUpdatesConfigText(key)),
            ("built-in", ConfigManager.GetResourcesConfigText(key)),
        ];
        Console.WriteLine($"\n{situation}");
        // Runs of white space become one space, so that a record of many lines fits on one.
        foreach (var (name, text) in sources)
            Console.WriteLine($"  {name,-9} {(text is null ? "-" : string.Join(' ', text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries)))}");

        var record = ConfigManager.GetConfig<StartSettingsConfig>(Path)!;
        // Finds the source by its value in quotes, so the records must name different locations.
        // The damaged one can't match, as its value has no quotes. If no source matches, First
        // throws.
        var winner = sources.First(source => source.Text?.Contains($"\"{record.InitLocation}\"") == true);
        // The sources passed over. With the damaged test the update wins, and the reason is "the
        // A/B test cannot be read"; once the test has ended, it is "the A/B test has none".
        var above = sources.TakeWhile(source => source != winner).ToArray();
        string reason = above.Length == 0
            ? "it comes before all others"
            : string.Join(" and ", above.Select(source => $"the {source.Name} {(source.Text is null ? "has none" : "cannot be read")}"));
        Console.WriteLine($"  The game starts at {record.InitLocation}, from the {winner.Name} record: {reason}.");
    }

    private static void Write(string folder, string json) =>
        PackFolder.Write(System.IO.Path.Combine(Storage.DataFolder, folder), ($"{ConfigsSysConsts.BASE_CONFIG_NAME}/{Path}", json));

    private static ServiceProvider StartServices(Player player)
    {
        var services = new ServiceCollection();
        // The same object is registered for both interfaces, so Show can steer both through it.
        services.AddSingleton<IABTestsProvider>(player);
        services.AddSingleton<IConfigsUpdateNameProvider>(player);
        services.AddSingleton<ILoggerTarget, Print>();
        MessagePackInstaller.InstallBindings(services);
        KernovaBindInstaller.InstallBindings(services);
        var provider = services.BuildServiceProvider();
        provider.StartServices();
        return provider;
    }

    private sealed class Player : VirtualABTestsProvider, IConfigsUpdateNameProvider
    {
        public bool IsTested { get; set; }

        public bool HasUpdate { get; set; }

        public override bool HasActiveTests() => IsTested;

        public override IEnumerable<TokenABTest> GetTestsByIdDescending() => [TokenABTest.DevToken("far-away")];

        /// <summary>
        /// Null stands for no installed update.
        /// </summary>
        public string? GetCurrentConfigsUpdateName() => HasUpdate ? "summer" : null;
    }

    private sealed class Print : ILoggerTarget
    {
        public bool IsLogLevelSupported(LogLevel level) => level >= LogLevel.WARNING;

        /// <summary>
        /// Only the first two lines, joined without a space, so that a stack trace doesn't bury the
        /// page's own output.
        /// </summary>
        public void LogInternal(LogLevel level, string message) => Console.WriteLine("  log: " + string.Concat(message.Split('\n').Take(2)));
    }
}
