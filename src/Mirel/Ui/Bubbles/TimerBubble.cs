namespace Kernova.UI;

/// <summary>Counts down over something that is busy.</summary>
public sealed class TimerBubble : AbstractBubble<global::UI.Setup.Bubbles.TimerBubble>
{
    private int _shown = -1;

    protected override void SetText()
    {
        int left = Math.Max(0, (Setup?.EndTime ?? 0) - SynchronousDateTime.UtcNowTimeStamp);
        if (left == _shown)
            return;
        _shown = left;
        SetLabel(StringFormatter.GetFormattedTime(left, StringFormatter.TimeFormat.VeryCompactLocalizedTimeTwoDays));
    }

    protected override void OnFrame()
    {
        if (Setup is not null)
            SetText();
    }
}
