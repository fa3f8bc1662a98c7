/*
 * Sorts running components into one list per round callback, by the Moments flags of their kind,
 * and runs a whole list on request. Component.Refresh adds a component when it begins to run, and
 * its withdrawal removes it. Frame, LateFrame and FixedStep do not look at IsStarted, so Start has
 * to run before them for OnStart to come first.
 */
namespace Engine;

/// <summary>Running components by the callbacks they override, each list in order of run order and creation.</summary>
internal sealed class Callbacks
{
    private readonly CallbackList _starts = new(Moments.Start);
    private readonly CallbackList _frames = new(Moments.Frame);
    private readonly CallbackList _lateFrames = new(Moments.LateFrame);
    private readonly CallbackList _fixedSteps = new(Moments.FixedStep);
    private readonly CallbackList _pauses = new(Moments.Pause);
    private readonly CallbackList _focuses = new(Moments.Focus);
    private readonly CallbackList _lowMemories = new(Moments.LowMemory);
    private readonly CallbackList _quits = new(Moments.Quit);
    private readonly CallbackList[] _all;

    public Callbacks() => _all = [_starts, _frames, _lateFrames, _fixedSteps, _pauses, _focuses, _lowMemories, _quits];

    public void Add(Component component)
    {
        // A kind with only Created and Enabled has 768, and 768 & 255 is 0, so it enters no list.
        if ((component.Kind.Moments & Moments.Rounds) == 0)
            return;
        foreach (var list in _all)
        {
            if ((component.Kind.Moments & list.Moment) != 0 && !(list == _starts && component.IsStarted))
                list.Add(component);
        }
    }

    public void Remove(Component component)
    {
        if ((component.Kind.Moments & Moments.Rounds) == 0)
            return;
        foreach (var list in _all)
        {
            if ((component.Kind.Moments & list.Moment) != 0)
                list.Remove(component);
        }
    }

    /// <summary>Also starts what the started components bring to life.</summary>
    public void Start()
    {
        // Components added during OnStart wait as arrivals, so rounds go on until none are left.
        while (_starts.HasAny)
        {
            _starts.RunOnce(static c =>
            {
                // Set before the call, so that a component switched off and on within OnStart is
                // not queued again.
                c.IsStarted = true;
                c.OnStart();
            });
        }
    }

    public void Frame() => _frames.Run(static c => c.OnFrame());

    public void LateFrame() => _lateFrames.Run(static c => c.OnLateFrame());

    public void FixedStep() => _fixedSteps.Run(static c => c.OnFixedStep());

    public void Pause(bool paused) => _pauses.Run(paused ? static c => c.OnPause(true) : static c => c.OnPause(false));

    public void Focus(bool focused) => _focuses.Run(focused ? static c => c.OnFocus(true) : static c => c.OnFocus(false));

    public void LowMemory() => _lowMemories.Run(static c => c.OnLowMemory());

    public void Quit() => _quits.Run(static c => c.OnQuit());
}
