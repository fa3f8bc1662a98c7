using Match3.Windows;
using Mirel.Debuggers;
using Mirel.Quests.Ui;
using ServerMessages;
using UI;

namespace Mirel.App;

/// <summary>Brings the interface up: canvases for the whole run, the main bar, and the panels that features have on it.</summary>
public static class GameInterface
{
    /// <summary>The canvases. From here on windows can open.</summary>
    public static void Open()
    {
        Game.Current.Scenes.Keep(Assets.Get<SceneObject>("interface")!.Copy());
        Introductions.IntroduceWindows();
        GameTestWindows.Add();
    }

    /// <summary>Where a server delivers content it can replace windows: from the end of this command on they come from packages there.</summary>
    public static ExtractUIBundlesCommand PrepareWindows() => new(isUsed: !AssetsDebugger.UseLocalAssets);

    /// <summary>The main bar.</summary>
    public static void RegisterPanels()
    {
        InterfaceController.Instance.InitInterface();
        var panels = PanelsVisiblityManager.Instance;
        panels.RegisterPanel(UICauldronController.Instance);
        panels.RegisterPanel(UITipBubblesController.Instance);
        panels.RegisterPanel(UIBankPanelController.Instance);
        panels.RegisterPanel(UIEnergyButtonController.Instance);
        panels.RegisterPanel(UILivesPanelController.Instance);
        panels.RegisterPanel(UILevelController.Instance);
        panels.RegisterPanel(UISettingsController.Instance);
        panels.RegisterPanel(UIMatch3StartButtonController.Instance);
        panels.RegisterPanel(UIPiggyBankPanelController.Instance);
        panels.RegisterPanel(UIQuestlineController.Instance);
        panels.RegisterPanel(UICentralNavigatorController.Instance);
        panels.RegisterPanel(UIMainLineProgressController.Instance);
        panels.RegisterPanel(UIOffersController.Instance);
        DailyThings.RegisterPanels(panels);
        FriendsInterface.RegisterPanels(panels);
        LiveEvents.RegisterPanels(panels);
        WindowButtonPanels.Register(panels);
        panels.Init(ConfigManager.GetConfig<JConfigPanelsVisiblity>(JConfigPanelsVisiblity.CONFIG_PATH));
        Introductions.IntroduceInterface();
        UIAutoShowWindowsController.Instance.Init();
        QuestNews.Register();
        ServerGifts.RegisterSteps();
        ShopInterface.Register();
        DailyThings.RegisterSteps();
        FriendsInterface.RegisterSteps();
        LiveEvents.RegisterSteps();
        PartnerTestWindows.Add();
    }

    /// <summary>For pages and tests: all of it, at once and visible.</summary>
    public static void Start()
    {
        Open();
        var windows = PrepareWindows();
        windows.Execute();
        while (!windows.Complete && !Game.Current.HasQuit)
            Game.Current.Step(0);
        RegisterPanels();
        new InitializeFeaturesCommand().Execute();
        InterfaceController.Instance.ShowMainUI(isShow: true, force: false);
    }
}
