using Engine;
using Kernova.UI;
using Mirel.Economy;
using UI;

namespace Mirel.App;

/// <summary>Brings the interface up: canvases for the whole run, the main bar, and the panels that features have on it.</summary>
public static class GameInterface
{
    public static void Start()
    {
        Game.Current.Scenes.Keep(Assets.Get<SceneObject>("interface")!.Copy());
        PrepareWindows();
        InterfaceController.Instance.InitInterface();
        var panels = PanelsVisiblityManager.Instance;
        panels.RegisterPanel(UITipBubblesController.Instance);
        panels.RegisterPanel(UIBankPanelController.Instance);
        panels.RegisterPanel(UIEnergyButtonController.Instance);
        panels.RegisterPanel(UILivesPanelController.Instance);
        panels.RegisterPanel(UILevelController.Instance);
        panels.RegisterPanel(UISettingsController.Instance);
        panels.Init(ConfigManager.GetConfig<JConfigPanelsVisiblity>(JConfigPanelsVisiblity.CONFIG_PATH));
        UIAutoShowWindowsController.Instance.Init();
        EconomyNeighbours.Purchases = new PurchaseNotice();
        EnergyFeature.Instance.Init();
        CraftFeature.Instance.Init();
        UIFeatureManager.Instance.Init();
        InterfaceController.Instance.ShowMainUI(isShow: true, force: false);
    }

    /// <summary>Where a server delivers content it can replace windows, so they come from packages there.</summary>
    private static void PrepareWindows()
    {
        if (!AssetsDebugger.UseLocalAssets)
            UILoader.Instance.Source = UILoader.LoadType.AssetBundles;
        var unpacking = new ExtractUIBundlesCommand();
        unpacking.Execute();
        while (!unpacking.Complete && !Game.Current.HasQuit)
        {
            Game.Current.Step();
            Thread.Sleep(1);
        }
    }
}
