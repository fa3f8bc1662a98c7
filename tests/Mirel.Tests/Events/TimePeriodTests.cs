/*
 * Checks TimePeriodsSheduler: whether a period is running, when it ends, and that its opening is
 * announced as a TimePeriod event. The constructor loads three sample periods and listens on that
 * event's signal, and World.SetClock then moves time and lets due timers fire at once. Periods and
 * the signal are static, so Dispose undoes both before the World goes.
 */
namespace Mirel.Tests;

/// <summary>Weekly periods by the player's own clock.</summary>
public sealed class TimePeriodTests : IDisposable
{
    /// <summary>
    /// A Monday at midnight, so that day N of the config is this date plus N - 1 days.
    /// </summary>
    private static readonly DateTime Monday = new(2026, 6, 1, 0, 0, 0, DateTimeKind.Local);

    private readonly World _world = new();
    private readonly List<string> _heard = [];

    public TimePeriodTests()
    {
        JConfigTimePeriods.Instance.Periods = World.Read<JConfigTimePeriods>("""
            {"periods": {
              "fair":   [{"day": 6, "start_time": "10:00", "end_time": "12:00"}, {"day": 6, "start_time": "20:00", "end_time": "22:00"}],
              "sunday": [{"day": 7}],
              "work":   [{"day": 1, "start_time": "8h", "end_time": "16h"}, {"day": 5, "start_time": "8h", "end_time": "14h"}]
            }}
            """).Periods;
        Signal.AddListener(Hear);
    }

    private static EventSignal Signal => SignalsContext.GetEventSignalByEvent(nameof(EventEnum.TimePeriod));

    public void Dispose()
    {
        Signal.RemoveListener(Hear);
        JConfigTimePeriods.Reset();
        _world.Dispose();
    }

    /// <summary>
    /// A window includes its start and excludes its end: 10:00:00 is inside, 12:00:00 is not. An
    /// entry without times covers the whole day, and an unknown period is never open.
    /// </summary>
    [Theory]
    [InlineData("fair", 6, "09:59:59", false)]
    [InlineData("fair", 6, "10:00:00", true)]
    [InlineData("fair", 6, "11:59:59", true)]
    [InlineData("fair", 6, "12:00:00", false)]
    [InlineData("fair", 6, "21:00:00", true)]
    [InlineData("fair", 7, "11:00:00", false)]
    [InlineData("sunday", 7, "23:59:59", true)]
    [InlineData("unknown", 7, "12:00:00", false)]
    public void A_period_runs_while_any_of_its_windows_is_open(string period, int day, string time, bool isInside)
    {
        World.SetClock(Monday.AddDays(day - 1) + TimeSpan.Parse(time));
        Assert.Equal(isInside, TimePeriodsSheduler.Instance.IsInsideTimePeriod(period));
    }

    [Fact]
    public void The_end_is_that_of_the_last_window_this_week()
    {
        World.SetClock(Monday.AddHours(9));
        // The last window closes on day 5 at 14h, four days after Monday, and the reported end is
        // one second later. The whole-day period below ends exactly at the next midnight, and an
        // unknown one gives 0.
        Assert.Equal(Monday.AddDays(4).AddHours(14).AddSeconds(1).ToUnixUtcTimeStamp(), TimePeriodsSheduler.Instance.GetPeriodEndTime("work"));
        World.SetClock(Monday.AddDays(6).AddHours(9));
        Assert.Equal(Monday.AddDays(7).ToUnixUtcTimeStamp(), TimePeriodsSheduler.Instance.GetPeriodEndTime("sunday"));
        Assert.Equal(0, TimePeriodsSheduler.Instance.GetPeriodEndTime("unknown"));
    }

    [Fact]
    public void The_game_hears_when_a_window_opens()
    {
        World.SetClock(Monday.AddDays(5).AddHours(11));
        TimePeriodsSheduler.Instance.Init();
        // The fair is already open at Init, and that is not announced; only a window that opens
        // later is.
        Assert.Empty(_heard);
        World.SetClock(Monday.AddDays(5).AddHours(20).AddSeconds(1));
        Assert.Equal(["fair"], _heard);
        World.SetClock(Monday.AddDays(6).AddSeconds(1));
        Assert.Equal(["fair", "sunday"], _heard);
        World.SetClock(Monday.AddDays(7).AddHours(8).AddSeconds(1));
        // One second later the same window is still open and must not be announced again.
        World.SetClock(Monday.AddDays(7).AddHours(8).AddSeconds(2));
        Assert.Equal(["fair", "sunday", "work"], _heard);
    }

    private void Hear(string evt, string? item, string? location, int value) => _heard.Add(item!);
}
