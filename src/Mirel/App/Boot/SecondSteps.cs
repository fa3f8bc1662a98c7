using Chests;
using Kernova.Analytics;
using Kernova.MobileAttribution;
using KontagentCustomEvents;

namespace Mirel.App;

public sealed class InitLoadingScreenCommand : AbstractFakeProgressCommand
{
    protected override void ExecInternal()
    {
        LoadingScreen.Instance.Initialize();
        NotifySuccess();
    }
}

public sealed class InitAnalyticCommand : AbstractFakeProgressCommand
{
    protected override void ExecInternal()
    {
        AttributionFacade.Initialize();
        if (SaveFacade.IsFirstGameSession)
            AnalyticFacade.TrackAppAdded();
        if (AnalyticFacade.IsHeard)
            AnalyticFacade.TrackDeviceInfo(McpuInfo.GetDeviceInfo());
        AnalyticFacade.TrackOpenURL(NotificationManager.GetStartURL());
        if (AnalyticFacade.IsHeard || BuildSettings.CrashReportsKey.Length > 0)
        {
            CrashDetector.GetInstance();
            LowMemoryDetector.GetInstance();
        }
        NotifySuccess();
    }
}

public sealed class InitTemplatesCommand() : AbstractPhaseCommand(M3PhaseName.INIT_TEMPLATES)
{
    protected override void ExecInternal()
    {
        JConfigEventTemplates.Init();
        NotifySuccess();
    }
}

/// <summary>The player's story goes on.</summary>
public sealed class RunQuestLinesCommand() : AbstractPhaseCommand(M3PhaseName.RUN_QUESTLINES)
{
    protected override void ExecInternal()
    {
        var manager = GlobalQuestManager.Instance;
        Introductions.IntroduceQuests();
        NotificationManager.Sources = new NotificationSources();
        manager.InitAndRunQuestLines();
        NotifySuccess();
    }
}

/// <summary>What the player has, and what it is worth.</summary>
public sealed class InitEconomyCommand : AbstractFakeProgressCommand
{
    protected override void ExecInternal()
    {
        PortfolioManager.Instance.Init();
        ExperienceManager.Instance.Init();
        NotifySuccess();
    }
}

/// <summary>A new player gets something to begin with. It is saved at once: the next start is no first one.</summary>
public sealed class SetupFirstSessionInventoryCommand : AbstractFakeProgressCommand
{
    protected override void ExecInternal()
    {
        if (SaveFacade.IsFirstGameSession)
        {
            if (StartSettingsConfig.Instance.StartItems is { Count: > 0 } items)
            {
                PortfolioManager.Instance.AddItemsWithoutDrop(items, "resources_on_start", ItemTypeEnum.PRIZE);
                new TrackInventoryReceivePrizeListCommand<TokenReward>(items, PrizeSourceType.Server_Message_Reward, "resources_on_start").Execute();
            }
            SaveFacade.Instance.Save();
        }
        NotifySuccess();
    }
}

/// <summary>Brings the game's own rules to life, and waits for the scene in which places are shown.</summary>
public sealed class InitGameLogicCommand() : AbstractPhaseCommand(M3PhaseName.INIT_LOGIC)
{
    protected override void ExecInternal()
    {
        GameState.GetInstance();
        AbilitiesManager.Instance.Init();
        RecipesManager.Instance.Init();
        NotificationManager.DisableNotifications();
        M3LevelController.Instance.Init();
        ClustersLoadingManager.Instance.Init();
        RateAppManager.Instance.Init();
        TimePeriodsSheduler.Instance.Init();
        MiniEvents.Instance.Init();
        ChestsManager.Instance.Init();
        AnimationsModel.Instance.Init();
        Loom.QueueOnMainThread(WaitForScene());
    }

    private IEnumerator<Wait> WaitForScene()
    {
        while (ObjectScene.GetCurrentInstance() is null)
            yield return Wait.NextFrame;
        SceneEvent.StartLoad.AddListener(static _ => SaveLoop.Stop());
        SceneEvent.FinishLoad.AddListener(static _ => SaveLoop.Start());
        NotifySuccess();
    }
}

public sealed class InitInterfaceControllerCommand() : AbstractPhaseCommand(M3PhaseName.INIT_INTERFACE)
{
    protected override void ExecInternal()
    {
        GameInterface.RegisterPanels();
        NotifySuccess();
    }
}

public sealed class InitializeFeaturesCommand() : AbstractPhaseCommand(M3PhaseName.INIT_FEATURES)
{
    protected override void ExecInternal()
    {
        EnergyFeature.Instance.Init();
        CraftFeature.Instance.Init();
        UIFeatureManager.Instance.Init();
        NotifySuccess();
    }
}

public sealed class PreloadUIBundlesCommand() : AbstractPhaseCommand(M3PhaseName.PRELOAD_UI_BUNDLES)
{
    protected override void ExecInternal()
    {
        InterfaceController.Instance.PreloadWindows();
        NotifySuccess();
    }
}

/// <summary>The loading screen chooses its tips itself: the step only keeps its place in the report of the start.</summary>
public sealed class InitLoadingScreenTipsCommand() : AbstractPhaseCommand(M3PhaseName.INIT_LOADING_SCREEN_TIPS)
{
    protected override void ExecInternal() => NotifySuccess();
}

/// <summary>Films that the player can watch for a reward.</summary>
public sealed class InitAdsCommand : AbstractFakeProgressCommand
{
    protected override void ExecInternal()
    {
        AdsVideoManager.Instance.Init();
        NotifySuccess();
    }
}
