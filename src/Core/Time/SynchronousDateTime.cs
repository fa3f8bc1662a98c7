using Initialization;

namespace Kernova.Utils;

/// <summary>
/// The game clock: set once, from the server's time if there is a connection, and then moved on by the time that
/// really passes. Changing the device's clock does not change it.
/// </summary>
public static class SynchronousDateTime
{
    /// <summary>Time stamps end a year later. A clock that shows more is wrong.</summary>
    private static readonly DateTime LatestStart = new(2037, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    private static double _realTimeAtStart;

    /// <summary>Seconds by which developers shift the game's time.</summary>
    public static int DebugTimeShift { get; set; }

    public static DateTime NetworkTime { get; private set; }

    public static bool IsSynchronized { get; private set; }

    /// <summary>Without <see cref="DebugTimeShift"/>.</summary>
    public static DateTime NetworkNow => NetworkTime.AddSeconds(RealTime - _realTimeAtStart);

    public static DateTime UtcNow => IsSynchronized
        ? NetworkNow.AddSeconds(DebugTimeShift)
        : throw new InitializationException("NetworkTime not initialize. Must call Synchronize method at first.");

    public static int UtcNowTimeStamp => UtcNow.ToUnixUtcTimeStamp();

    public static int LocalNowTimeStamp => UtcNow.ToLocalTime().ToUnixLocalTimeStamp();

    /// <summary>Seconds since the game started, those that the computer slept included.</summary>
    public static double RealTime => Time.RealNow + SleepClock.SecondsSlept;

    /// <param name="networkTime">The server's time; the device's when there is none.</param>
    public static void Synchronize(DateTime? networkTime = null)
    {
        var now = networkTime?.ToUniversalTime() ?? DateTime.UtcNow;
        NetworkTime = now < LatestStart ? now : LatestStart;
        _realTimeAtStart = RealTime;
        IsSynchronized = true;
    }

    public static int GetUtcNowTimeStampWithOffset(double addSeconds) => UtcNow.AddSeconds(addSeconds).ToUnixUtcTimeStamp();

    /// <summary>Ticks since the year 1 as a time stamp.</summary>
    public static int GetSecondsTsFromTiksTs(long ticksTs)
    {
        var now = UtcNow;
        return now.AddSeconds((ticksTs - now.Ticks) / TimeSpan.TicksPerSecond).ToUnixUtcTimeStamp();
    }
}
