namespace Mirel.Debuggers;

/// <summary>Frames in a second and the memory in use, at the lower edge.</summary>
public sealed class FrameCounter : GuiPanel
{
    private const double SecondsOfMeasure = 0.5;

    private static FrameCounter? _shown;

    private string _text = "";
    private double _since;
    private long _sinceFrame;

    public static bool IsShown => _shown.IsAlive();

    public override bool CatchesTouches => false;

    public override float Scale => DevSkin.Scale;

    public static void Toggle()
    {
        if (_shown.Alive() is { } shown)
        {
            shown.Owner.Destroy();
            return;
        }
        var owner = new SceneObject(nameof(FrameCounter));
        Game.Current.Scenes.Keep(owner);
        _shown = owner.Add<FrameCounter>();
    }

    protected override void OnFrame()
    {
        double seconds = Time.RealNow - _since;
        if (seconds < SecondsOfMeasure)
            return;
        _text = $"{(Time.Frame - _sinceFrame) / seconds:0.0} fps   {GC.GetTotalMemory(false) / 1048576f:0.0} MB";
        (_since, _sinceFrame) = (Time.RealNow, Time.Frame);
    }

    protected override void Draw(Gui gui)
    {
        var skin = DevSkin.Current;
        using (gui.Area(new Rect(gui.Screen.X / 2 - 90, gui.Screen.Y - 34, 180, 34), skin.Panel))
            gui.Label(_text, skin.Text, new GuiSize(Height: 14));
    }
}
