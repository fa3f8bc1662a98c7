using Engine;
using Kernova.UI;

namespace Mirel.App;

/// <summary>Brings the interface up: canvases for the whole run, the main bar, and the panels that features have on it.</summary>
public static class GameInterface
{
    public static void Start()
    {
        Game.Current.Scenes.Keep(Assets.Get<SceneObject>("interface")!.Copy());
        InterfaceController.Instance.InitInterface();
        var panels = PanelsVisiblityManager.Instance;
        panels.RegisterPanel(UISettingsController.Instance);
        panels.Init(ConfigManager.GetConfig<JConfigPanelsVisiblity>(JConfigPanelsVisiblity.CONFIG_PATH));
        EnergyFeature.Instance.Init();
        CraftFeature.Instance.Init();
        UIFeatureManager.Instance.Init();
        InterfaceController.Instance.ShowMainUI(isShow: true, force: false);
    }
}
