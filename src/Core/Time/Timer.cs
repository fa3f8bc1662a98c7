namespace Kernova.TimerSystem;

/// <summary>Calls back at a second of the game clock. It can be set again at any time, also from its own callback.</summary>
public sealed class Timer
{
    private readonly Action _callback;
    private int _interval;
    private bool _repeatable;

    public Timer(Action callback) => _callback = callback ?? throw new NullReferenceException("[Timer] callback is null!");

    /// <summary>It has called for good.</summary>
    public bool IsExpired { get; set; }

    /// <summary>In Unix seconds.</summary>
    public int FireTime { get; set; }

    /// <summary>Negative once due.</summary>
    public int TimeLeft => FireTime - SynchronousDateTime.UtcNowTimeStamp;

    public void SetFireDate(int timestamp) => Schedule(timestamp - SynchronousDateTime.UtcNowTimeStamp, repeatable: false);

    public void SetFireDate(DateTime date) => SetFireDate(date.ToUnixUtcTimeStamp());

    public void FireAfter(int seconds, bool repeatable) => Schedule(seconds, repeatable);

    public void Terminate() => TimerContext.Instance?.DismissTimer(this);

    /// <summary>Moves on, or off the list, before the callback may fail or set it again.</summary>
    internal void Fire(int now)
    {
        if (_repeatable)
        {
            FireTime = now + _interval;
        }
        else
        {
            IsExpired = true;
            TimerContext.Instance.DismissTimer(this);
        }
        _callback();
    }

    private void Schedule(int seconds, bool repeatable)
    {
        _interval = seconds;
        _repeatable = repeatable;
        FireTime = SynchronousDateTime.UtcNowTimeStamp + seconds;
        IsExpired = false;
        TimerContext.Instance?.ScheduleTimer(this);
    }
}
