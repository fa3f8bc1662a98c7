using UI.Setup.Error;

namespace Mirel.App;

/// <summary>Pages that the player sees outside the game.</summary>
public static class WebPage
{
    public static void Open(string address)
    {
        if (!Window.OpenPage(address))
            InterfaceController.Instance.ShowWindow(PageNotOpened.Create(address));
    }
}
