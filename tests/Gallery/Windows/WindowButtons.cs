using Kernova.UI;
using Mirel.Debuggers;

namespace Gallery;

/// <summary>A button for each thing that a page can open. They show as long as no window is open.</summary>
internal sealed class WindowButtons : GuiPanel
{
    private const int PerLine = 4;

    private static readonly Rect Place = new(190, 480, 900, 230);

    private KeyValuePair<string, Action>[] _kinds = [];

    public override bool CatchesTouches => false;

    public override float Scale => DevSkin.Scale;

    public static void Show(Dictionary<string, Action> kinds) => new SceneObject("Kinds").Add<WindowButtons>()._kinds = [.. kinds];

    protected override void Draw(Gui gui)
    {
        if (InterfaceController.Instance.HasActiveWindows)
            return;
        using (gui.Area(Place))
        {
            for (int start = 0; start < _kinds.Length; start += PerLine)
            {
                using (gui.Row())
                {
                    foreach (var (name, open) in _kinds.AsSpan(start, Math.Min(PerLine, _kinds.Length - start)))
                    {
                        if (gui.Button(name, DevSkin.Current.Button, new GuiSize(1, 44, Stretch: true)))
                            open();
                    }
                }
            }
        }
    }
}
