using Engine;
using Kernova.UI;

namespace Gallery;

/// <summary>A button for each thing that a page can open. They show as long as no window is open.</summary>
internal static class WindowButtons
{
    public static void Show(Game game, Dictionary<string, Action> kinds)
    {
        var more = Assets.Get<SceneObject>("gallery/more-windows")!.Copy(game.Scenes.Find("MainBar"));
        foreach (var (name, open) in kinds)
        {
            var button = Assets.Get<SceneObject>("ui/text-button-cream")!.Copy(more.Find("Kinds")).Get<UIAbstractButton>()!;
            button.InitWith(open, name);
            button.SetMaxFontSize(21);
        }
        PanelsVisiblityManager.Instance.OnActivityChange += isActive => more.Active = isActive;
    }
}
