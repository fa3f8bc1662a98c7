namespace Kernova.TimerSystem;

/// <summary>Looks at all timers once a frame. Those due at once are called in the order in which they were set.</summary>
public sealed class TimerContext : MBSingleton<TimerContext>
{
    private readonly List<Timer> _timers = [];
    private readonly List<Timer> _due = [];
    private readonly List<Timer> _setMeanwhile = [];
    private bool _isChecking;

    /// <summary>A timer that is set during the check waits for the next frame.</summary>
    public void ScheduleTimer(Timer timer)
    {
        DismissTimer(timer);
        (_isChecking ? _setMeanwhile : _timers).Add(timer);
    }

    public void DismissTimer(Timer timer)
    {
        _timers.Remove(timer);
        _setMeanwhile.Remove(timer);
    }

    public void Check()
    {
        if (_timers.Count == 0)
            return;
        int now = SynchronousDateTime.UtcNowTimeStamp;
        foreach (var timer in _timers)
        {
            if (timer.FireTime <= now)
                _due.Add(timer);
        }
        if (_due.Count == 0)
            return;

        _isChecking = true;
        foreach (var timer in _due)
        {
            if (_timers.Contains(timer))
                EngineLog.Guard((timer, now), static due => due.timer.Fire(due.now));
        }
        _isChecking = false;
        _due.Clear();
        _timers.AddRange(_setMeanwhile);
        _setMeanwhile.Clear();
    }

    protected override void OnFrame() => Check();
}
