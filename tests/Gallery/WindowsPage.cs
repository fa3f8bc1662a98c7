using Engine;
using Kernova.UI;
using Mirel.App;
using UI.Setup.Choice;
using UI.Setup.Error;
using UI.Setup.Message;

namespace Gallery;

/// <summary>
/// The main bar over a little world. Escape asks whether to quit, the wheel opens the settings, and Windows opens three at
/// once: each lies over the last, and the world stands still until all are closed.
/// </summary>
internal sealed class WindowsPage : Component
{
    public static void Fill(Game game)
    {
        GameServices.Start();
        var world = Assets.Get<SceneObject>("gallery/world")!.Copy();
        world.Add<WindowsPage>();
        GameInterface.Start();
        var more = Assets.Get<SceneObject>("gallery/more-windows")!.Copy(game.Scenes.Find("MainBar"));
        more.Get<Button>()!.Click.Add(OpenThree);
        PanelsVisiblityManager.Instance.OnActivityChange += isActive => more.Active = isActive;
    }

    protected override void OnFrame()
    {
        if (Input.WasPressed(Key.Space))
            InterfaceController.Instance.ShowMainUI(!InterfaceController.Instance.IsMainUIActive, force: true);
    }

    private static void OpenThree()
    {
        var windows = InterfaceController.Instance;
        windows.ShowWindow(StateMessage.Create("buy", "mobile.reallywanttobuyitem", null));
        windows.ShowWindow(NotEnoughCrystals.Create(null));
        windows.ShowWindow(ConfirmPurchase.Create(null));
    }
}
