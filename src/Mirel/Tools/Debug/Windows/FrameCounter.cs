/*
 * Shows the frame rate and managed memory in a small panel that Toggle opens and closes. OnFrame
 * rebuilds the text about twice a second from its own count, while SimpleFPSCounter's event
 * supplies the part in brackets.
 */
namespace Mirel.Debuggers;

/// <summary>Frames in a second and the memory in use, at the lower edge; after half a minute also the rate that three quarters of the time stay below.</summary>
public sealed class FrameCounter : GuiPanel
{
    private const double SecondsOfMeasure = 0.5;

    private static FrameCounter? _shown;

    private string _text = "";
    private string _most = "";
    private double _since;
    private long _sinceFrame;

    public static bool IsShown => _shown.IsAlive();

    public override bool CatchesTouches => false;

    public override float Scale => DevSkin.Scale;

    public static void Toggle()
    {
        if (_shown.Alive() is { } shown)
            shown.Owner.Destroy();
        else
            _shown = Game.Current.Scenes.Keep<FrameCounter>(nameof(FrameCounter));
    }

    protected override void OnStart() => SimpleFPSCounter.Instance.MeasureEvent += OnMeasured;

    protected override void OnDestroyed()
    {
        // Asks first whether the counter exists, as it may be gone before this panel.
        if (SimpleFPSCounter.HasInstance())
            SimpleFPSCounter.Instance.MeasureEvent -= OnMeasured;
    }

    protected override void OnFrame()
    {
        double seconds = Time.RealNow - _since;
        if (seconds < SecondsOfMeasure)
            return;
        // The rate is an average since the last refresh: 30 frames in 0.5 seconds give 60.0. The
        // marks are moved only afterwards, as the sum needs the old ones.
        _text = $"{(Time.Frame - _sinceFrame) / seconds:0.0} fps{_most}   {GC.GetTotalMemory(false) / 1048576f:0.0} MB";
        (_since, _sinceFrame) = (Time.RealNow, Time.Frame);
    }

    protected override void Draw(Gui gui)
    {
        var skin = DevSkin.Current;
        using (gui.Area(new Rect(gui.Screen.X / 2 - 130, gui.Screen.Y - 34, 260, 34), skin.Panel))
            gui.Label(_text, skin.Text, new GuiSize(Height: 18));
    }

    /// <summary>
    /// A part of 0.75 and a rate of 60 give "(75% ≤ 60)", seen from the next refresh on.
    /// </summary>
    private void OnMeasured(float part, int rate) => _most = $" ({part:0%} ≤ {rate})";
}
