/*
 * Measures how long config records and texts take to reach the game: by lookup, from a newly made
 * pack, as JSON against MessagePack, and as a parsed table of a language. Run starts the services
 * and marks the configs ready before the first lookup, and sets the language before it times a
 * single text. The readings that could fail unnoticed check their result and throw, so a missing
 * record or text ends the benchmark instead of making it look quick.
 */
using System.Text;
using Engine;
using Kernova.Configs;
using Kernova.Configs.Packed;
using Kernova.Localizations;
using Kernova.Services;
using Kernova.Utils;
using Match3;
using MessagePack;
using MessagePackSys.Resolvers;
using Microsoft.Extensions.DependencyInjection;
using Mirel.Config;
using Mirel.Economy;
using Mirel.Quests;
using Newtonsoft.Json;

namespace Benchmarks;

/// <summary>What it costs to ask for a config record and for a text, and to read a language.</summary>
internal static class RecordsBenchmark
{
    private const int TextCount = 10_000;

    public static void Run()
    {
        using var game = new Game();
        var services = new ServiceCollection();
        MessagePackInstaller.InstallBindings(services);
        KernovaBindInstaller.InstallBindings(services);
        using var provider = services.BuildServiceProvider();
        provider.StartServices();
        ConfigManager.SetReady();

        Measure.Print("records.cached", Measure.Nanoseconds(100_000, static steps =>
        {
            for (var i = 0; i < steps; i++)
                ConfigManager.GetConfig<StartSettingsConfig>("start_settings");
        }), "ns");
        Measure.Print("records.instance", Measure.Nanoseconds(100_000, static steps =>
        {
            for (var i = 0; i < steps; i++)
                _ = StartSettingsConfig.Instance;
        }), "ns");
        Measure.Print("records.cold", Measure.Median(21, static () =>
        {
            // A new pack for each run, so that nothing an instance keeps from one run can speed up
            // the next.
            var pack = new ResourcesPackedConfigs("Packs");
            if (!pack.TryLoadConfig("configs/start_settings", out _))
                throw new InvalidOperationException(pack.Error);
        }), "ms");

        CompareForms();

        var table = new StringBuilder();
        // The text stands in quotes because it has commas of its own. The key ends in i, which
        // makes it unique, while i % 40 spreads the keys over 40 groups: number 41 becomes
        // quests.line1.text41.
        for (var i = 0; i < TextCount; i++)
            table.Append($"\"A text, number {i}, as long as most of them are in the game\",quests.line{i % 40}.text{i}\n");
        var texts = table.ToString();
        Measure.Print("records.texts", Measure.Median(21, () =>
        {
            // With unique keys the count must come out exact. A row that is dropped, or merged
            // with another, shows here.
            if (LocalizationCSVParser.ParseToHashDictionary(texts).Count != TextCount)
                throw new InvalidOperationException("Texts were lost.");
        }), "ms");

        Localization.Instance.Init(LocaleSysConsts.Languages, LocaleSysConsts.EN_LANG);
        Measure.Print("records.text", Measure.Nanoseconds(100_000, static steps =>
        {
            for (var i = 0; i < steps; i++)
                Localization.String("levels_ended_header");
        }), "ns");
    }

    /// <summary>All levels and quests, each read from its bytes, in both forms: records.ratio is what the packed one takes of the other's time.</summary>
    private static void CompareForms()
    {
        var levels = new Forms<JConfigTiledLevel>("configs/" + JConfigTiledLevel.CONFIG_PATH, Enumerable.Range(1, 40).Select(static level => $"{level}"));
        var quests = new Forms<JConfigQuest>("configs/quests/grandfather/", Enumerable.Range(1, 8).Select(static quest => $"quest_{quest}"));
        // Each run reads all 48 records, 40 levels and 8 quests, and the 51st of the 101 sorted
        // times is taken. The packs were made above, outside the clock.
        double text = Measure.Median(101, () => { levels.ReadTexts(); quests.ReadTexts(); });
        double packed = Measure.Median(101, () => { levels.ReadPacked(); quests.ReadPacked(); });
        Measure.Print("records.json", text, "ms");
        Measure.Print("records.packed", packed, "ms");
        // Below 1 the packed form is the quicker one: 2 ms against 8 ms would print 0.25.
        Measure.Print("records.ratio", packed / text, "");
    }

    /// <summary>
    /// Holds one list of names for both packs, so the two methods read the same records into the
    /// same type and differ only in the form they read from.
    /// </summary>
    private sealed class Forms<T>(string folder, IEnumerable<string> names)
    {
        /// <summary>
        /// Copied into an array at once. The names come from a lazy query, which would otherwise
        /// build its strings again within each timed run.
        /// </summary>
        private readonly string[] _names = [.. names];
        private readonly ResourcesPackedConfigs _texts = new(ConfigsSysConsts.PACKED_CONFIGS_RESOURCE_FOLDER);
        private readonly ResourcesPackedConfigs _packed = new(ConfigsSysConsts.PACKED_BINARY_CONFIGS_RESOURCE_FOLDER);

        public void ReadTexts()
        {
            foreach (var name in _names)
                _ = JsonConvert.DeserializeObject<T>(_texts.TryLoadConfig(folder + name, out var text) ? text : throw new InvalidOperationException(name));
        }

        public void ReadPacked()
        {
            foreach (var name in _names)
                _ = MessagePackSerializer.Deserialize<T>(_packed.TryLoadConfigBytes(folder + name, out var bytes) ? bytes : throw new InvalidOperationException(name));
        }
    }
}
