namespace Kernova.Utils;

/// <summary>Time as it passes outside the game, for delays, time-outs and measurements.</summary>
public static class RealClock
{
    private static long _start = TimeProvider.System.GetTimestamp();

    /// <summary>Tests put in a source that they advance themselves.</summary>
    public static TimeProvider Source
    {
        get;
        set
        {
            field = value;
            _start = value.GetTimestamp();
        }
    } = TimeProvider.System;

    public static double SecondsSinceStart => Source.GetElapsedTime(_start).TotalSeconds;

    /// <summary>Calls once, on a pool thread. Disposing the timer before calls it off.</summary>
    public static ITimer CallAfter(TimeSpan delay, Action call)
    {
        ITimer? timer = null;
        timer = Source.CreateTimer(
            _ =>
            {
                call();
                timer?.Dispose();
            },
            null, Timeout.InfiniteTimeSpan, Timeout.InfiniteTimeSpan);
        timer.Change(delay, Timeout.InfiniteTimeSpan);
        return timer;
    }
}
