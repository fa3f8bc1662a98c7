namespace UI;

/// <summary>Keeps a counter on screen while something flies to it, whatever else hides the counters.</summary>
/// <param name="refresh">Shows or hides the counter.</param>
internal sealed class TimedShow(Action refresh)
{
    private int _shows;

    public bool IsOn { get; private set; }

    /// <summary>A later call counts anew.</summary>
    public void Start(float seconds)
    {
        IsOn = true;
        refresh();
        int show = ++_shows;
        Loom.DelayCall(() =>
        {
            if (show == _shows)
                End();
        }, seconds);
    }

    public void End()
    {
        IsOn = false;
        refresh();
    }
}
