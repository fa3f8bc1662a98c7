using System.Text;
using Engine;
using Kernova.Configs;
using Kernova.Configs.Packed;
using Kernova.Localizations;
using Kernova.Services;
using Kernova.Utils;
using MessagePackSys.Resolvers;
using Microsoft.Extensions.DependencyInjection;
using Mirel.Config;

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
            var pack = new ResourcesPackedConfigs("Packs");
            if (!pack.TryLoadConfig("configs/start_settings", out _))
                throw new InvalidOperationException(pack.Error);
        }), "ms");

        var table = new StringBuilder();
        for (var i = 0; i < TextCount; i++)
            table.Append($"\"A text, number {i}, as long as most of them are in the game\",quests.line{i % 40}.text{i}\n");
        var texts = table.ToString();
        Measure.Print("records.texts", Measure.Median(21, () =>
        {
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
}
