using Engine;
using Initialization;
using Kernova.Analytics;
using Kernova.Bundles;
using Kernova.Connection;
using Kernova.Services;
using Microsoft.Extensions.DependencyInjection;
using Mirel.Config;
using Mirel.Content;
using Mirel.Economy;
using Mirel.Persistence;
using Mirel.Statistics;

namespace Mirel.App;

/// <summary>The services of a running game.</summary>
public static class GameServices
{
    /// <summary>Depth of the picture, from the back to the front.</summary>
    private static readonly string[] Layers = ["Sky", "Board", "Masks", "Default", "FrontItems", "Effect"];

    /// <summary>In milliseconds.</summary>
    private const uint MostUpdateTime = 30_000;

    /// <summary>
    /// Everything is ready when this returns. What a feature binds stands in <see cref="GameBindInstaller"/>; what it does
    /// once records and save are there is a line at the end of this list.
    /// </summary>
    public static ServiceProvider Start()
    {
        SortingLayers.Set(Layers);
        var services = new ServiceCollection();
        GameBindInstaller.InstallBindings(services);
        var provider = services.BuildServiceProvider();
        provider.StartServices();
        SynchronousDateTime.Synchronize();
        UpdateContent();
        ConfigManager.SetReady();
        ClustersLoadingManager.Instance.Init();
        LoadSave();
        ChooseLanguage();
        JConfigEventTemplates.Init();
        TimePeriodsSheduler.Instance.Init();
        new LoadSoundBanks().Execute();
        new InitAudioManagerCommand().Execute();
        new InitStatsCommand(provider.GetRequiredService<IReceivedStatistics>()).Execute();
        StartEconomy();
        StartReports(provider.GetRequiredService<AnalyticsSettings>());
        return provider;
    }

    /// <summary>Once the save and the statistics are there.</summary>
    public static void StartEconomy()
    {
        PortfolioManager.Instance.Init();
        ExperienceManager.Instance.Init();
        AbilitiesManager.Instance.Init();
        NotificationManager.DisableNotifications();
        if (SaveFacade.IsFirstGameSession)
            GiveStartItems();
    }

    /// <summary>Configs and texts that the server has for this version come in before the first one is read. Without a connection the game goes on with what it has.</summary>
    private static void UpdateContent()
    {
        var steps = new QueueCommand("Content Queue") { TimeOut = MostUpdateTime };
        steps.AddList([new CheckInternetCommand(), new RemoveOldWebContentCommand(), new InitBundlesModelCommand(), new ActualizeConfigsUpdatesCommand()]);
        steps.Execute();
        while (!steps.Complete && !Game.Current.HasQuit)
        {
            Game.Current.Step();
            Thread.Sleep(1);
        }
    }

    /// <summary>Without a server nothing is reported, and nothing kept for later.</summary>
    private static void StartReports(AnalyticsSettings settings)
    {
        AnalyticFacade.SkipAnalytics = !settings.HasAddress;
        if (AnalyticFacade.SkipAnalytics)
            return;
        AnalyticFacade.Init(BuildSettings.GetApiKey(SaveFacade.UserInfo.TestUser), SaveFacade.UserInfo.PersonId ?? NativeHelper.GetDeviceId(), null);
        if (SaveFacade.IsFirstGameSession)
            AnalyticFacade.TrackAppAdded();
    }

    private static void LoadSave()
    {
        if (SaveFacade.Instance.LoadSave())
            SaveFacade.Instance.LoadEntries();
        else
            SaveFacade.Instance.CreateEmptySave();
    }

    /// <summary>What a new player has. It is saved at once: the next start is no first one.</summary>
    private static void GiveStartItems()
    {
        if (StartSettingsConfig.Instance.StartItems is { Count: > 0 } items)
            PortfolioManager.Instance.AddItemsWithoutDrop(items, "resources_on_start", ItemTypeEnum.PRIZE);
        SaveFacade.Instance.Save();
    }

    /// <summary>The one that the player has chosen, else that of the system.</summary>
    private static void ChooseLanguage()
    {
        string? chosen = SaveFacade.MiscInfo.Settings?.Localization ?? Preferences.GetText(Localization.PRELOAD_LANGUAGE_KEY);
        Localization.Instance.Init(LocaleSysConsts.Languages, LocaleSysConsts.EN_LANG);
        Localization.Instance.SetLanguage(string.IsNullOrEmpty(chosen) ? null : chosen);
    }
}
