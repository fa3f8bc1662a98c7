namespace Events;

/// <summary>Knows which weekly time periods are running, by the device's local time, and tells the game when one begins.</summary>
public sealed class TimePeriodsSheduler : Singleton<TimePeriodsSheduler>
{
    private const int LastSecondOfDay = 86399;

    /// <summary>Those that run already are not announced: whoever starts to wait for one asks first.</summary>
    public void Init() => ScheduleTimers(dispatchTimeEvents: false);

    public bool IsInsideTimePeriod(string? period)
    {
        var now = GetLocalNow();
        return JConfigTimePeriods.Instance.GetPeriod(period)?.Exists(window => IsInside(window, now)) == true;
    }

    /// <summary>When the last window of this week closes.</summary>
    /// <returns>Unix seconds; 0 without such a period.</returns>
    public int GetPeriodEndTime(string? period)
    {
        if (JConfigTimePeriods.Instance.GetPeriod(period)?.MaxBy(static window => window.Day) is not { } last)
            return 0;
        var now = GetLocalNow();
        return now.Date.AddDays(last.Day - GetDayOfWeek(now)).AddSeconds(GetLastSecond(last) + 1).ToUnixUtcTimeStamp();
    }

    private static DateTime GetLocalNow() => SynchronousDateTime.UtcNow.ToLocalTime();

    private static int GetDayOfWeek(DateTime time) => time.DayOfWeek == DayOfWeek.Sunday ? 7 : (int)time.DayOfWeek;

    private static int GetLastSecond(TokenTimePeriod window) => window.EndTime > 0 ? window.EndTime : LastSecondOfDay;

    private static bool IsInside(TokenTimePeriod window, DateTime now)
    {
        int second = (int)now.TimeOfDay.TotalSeconds;
        return window.Day == GetDayOfWeek(now) && window.StartTime <= second && (window.EndTime <= 0 || second < window.EndTime);
    }

    private void ScheduleTimers(bool dispatchTimeEvents)
    {
        var now = GetLocalNow();
        foreach (string period in JConfigTimePeriods.Instance.GetAllPeriodNames())
        {
            StartTimersForToday(period, now);
            if (dispatchTimeEvents && IsInsideTimePeriod(period))
                SignalsContext.Dispatch(EventEnum.TimePeriod, period);
        }
        new Timer(() => ScheduleTimers(dispatchTimeEvents: true)).SetFireDate(now.Date.AddDays(1).AddSeconds(1));
    }

    /// <summary>A second late, so that the window surely counts as open.</summary>
    private static void StartTimersForToday(string period, DateTime now)
    {
        foreach (var window in JConfigTimePeriods.Instance.GetPeriod(period) ?? [])
        {
            if (window.Day == GetDayOfWeek(now) && window.StartTime > (int)now.TimeOfDay.TotalSeconds)
                new Timer(() => SignalsContext.Dispatch(EventEnum.TimePeriod, period)).SetFireDate(now.Date.AddSeconds(window.StartTime + 1));
        }
    }
}
