using Mirel.Tests.Economy;

namespace Mirel.Tests.LiveOps;

/// <summary>A gift for each day, by the player's own clock.</summary>
public sealed class DailyBonusTests : Purse
{
    private const int Day = 24 * 60 * 60;
    private const int Hour = 60 * 60;

    private const string Gifts = """
        { "days": [
          { "id": "one", "reward": { "item": "resources/coin", "value": 1 } },
          { "id": "two", "reward": [{ "item": "resources/coin", "value": 4 }, { "item": "resources/coin", "value": 6 }], "restore_price": 30 },
          { "id": "three", "reward": { "item": "resources/coin", "value": 100 } }
        ] }
        """;

    private static DailyBonusForRetentionManager Manager => DailyBonusForRetentionManager.Instance;

    private static int Coins => PortfolioManager.Instance.ItemsCount("resources/coin");

    private static string Marks => string.Concat(Manager.Days.Select(static day => day.IsClaimReady ? '!' : day.IsClaimed ? 'x' : '-'));

    [Fact]
    public void Each_day_brings_the_next_gift_once_and_after_the_last_comes_the_first()
    {
        using var run = Start((JConfigDailyBonusForRetention.CONFIG_NAME, Gifts));
        Manager.SetupVars();
        foreach (var (before, coins, after) in (ReadOnlySpan<(string, int, string)>)[("!--", 1, "x--"), ("x!-", 11, "xx-"), ("xx!", 111, "-xx"), ("!--", 112, "x--")])
        {
            Assert.Equal(before, Marks);
            var ready = Manager.Days.Find(static day => day.IsClaimReady)!;
            Assert.Single(Manager.Claim(ready));
            Assert.Empty(Manager.Claim(ready));
            Assert.Equal((coins, after), (Coins, Marks));
            run.Pass(DailyBonusForRetentionManager.TimeLeftForNextReward - 1);
            Assert.False(Manager.IsClaimReady);
            run.Pass(1);
        }
    }

    [Fact]
    public void Whoever_stays_away_for_a_day_begins_again_or_wins_the_day_back()
    {
        using (Start((JConfigDailyBonusForRetention.CONFIG_NAME, Gifts)))
        {
            Manager.SetupVars();
            Manager.Claim(Manager.FirstDay);
            SaveFacade.Instance.Save();
        }
        foreach (bool isWonBack in (ReadOnlySpan<bool>)[false, true])
        {
            // A kill before the player has decided changes nothing.
            using var run = Start((JConfigDailyBonusForRetention.CONFIG_NAME, Gifts));
            run.Pass(3 * Day);
            int crystals = PortfolioManager.Instance.CrystalsCount;
            Manager.SetupVars();
            Assert.Equal(("!--", "two"), (Marks, Manager.MissedDay?.ID));
            if (!isWonBack)
            {
                Manager.DeclineRestore();
                Assert.Equal(("!--", null, crystals), (Marks, Manager.MissedDay, PortfolioManager.Instance.CrystalsCount));
                continue;
            }
            Manager.Restore(Manager.MissedDay!, static isBought => Assert.True(isBought));
            Assert.Equal(("x!-", crystals - 30), (Marks, PortfolioManager.Instance.CrystalsCount));
            Assert.Equal(10, Manager.Claim(Manager.Days[1])[0].Value);
        }
    }

    /// <summary>In this zone the clocks go forward on 31 March 2030 and back on 27 October, both at one o'clock UTC.</summary>
    [Theory]
    [InlineData("2030-06-01 21:59:59", 0, 1)]
    [InlineData("2030-06-01 22:00:00", 0, Day)]
    [InlineData("2030-06-01 01:00:00", 5, 2 * Hour)]
    [InlineData("2030-03-30 23:00:00", 0, 23 * Hour)]
    [InlineData("2030-10-26 22:00:00", 0, 25 * Hour)]
    [InlineData("2030-10-27 00:30:00", 2, Hour / 2)]
    [InlineData("2030-10-27 01:00:00", 2, Day)]
    public void A_day_begins_at_its_hour_also_when_the_clocks_change(string moment, int hour, int seconds)
    {
        var day = new LocalDay(Berlin(), hour);
        int now = DateTime.SpecifyKind(DateTime.Parse(moment), DateTimeKind.Utc).ToUnixUtcTimeStamp();
        Assert.Equal(now + seconds, day.NextStart(now));
    }

    [Fact]
    public void A_day_of_25_hours_can_be_used_to_its_end()
    {
        int start = new DateTime(2030, 10, 26, 22, 0, 0, DateTimeKind.Utc).ToUnixUtcTimeStamp();
        Assert.Equal(start + 25 * Hour, new LocalDay(Berlin(), 0).EndOf(start));
    }

    /// <summary>In days, at each start between two with the right time.</summary>
    [Theory]
    [InlineData(-5), InlineData(5), InlineData(-5, -5), InlineData(5, 5), InlineData(5, -5), InlineData(-5, 5)]
    public void A_start_with_a_wrong_clock_breaks_no_row_of_gifts(params int[] daysWrong)
    {
        Play(days: 0, isTaken: true);
        int former = 0;
        foreach (int days in daysWrong)
        {
            Play(days - former);
            former = days;
        }
        Assert.Equal(("x--", null), Play(-former));
        Assert.Equal(("x!-", null), Play(days: 1));

        (string, TokenDailyBonusForRetentionDay?) Play(int days, bool isTaken = false)
        {
            SynchronousDateTime.DebugTimeShift += days * Day;
            using var run = Start((JConfigDailyBonusForRetention.CONFIG_NAME, Gifts));
            Manager.SetupVars();
            if (isTaken)
                Manager.Claim(Manager.FirstDay);
            SaveFacade.Instance.Save();
            return (Marks, Manager.MissedDay);
        }
    }

    /// <summary>The gift of the day after is taken before the moment that the wrong clock had shown.</summary>
    [Fact]
    public void A_start_with_a_clock_that_was_a_day_ahead_delays_no_later_gift()
    {
        foreach (var (hour, marks) in new[] { (0, "!--"), (2 + 24, "x!-"), (3, "x--"), (24, "x!-"), (48, "xx!") })
        {
            SynchronousDateTime.DebugTimeShift = hour * Hour;
            using var run = Start((JConfigDailyBonusForRetention.CONFIG_NAME, Gifts));
            Manager.SetupVars();
            Assert.Equal(marks, Marks);
            if (hour is 0 or 24)
                Manager.Claim(Manager.NextReward!);
            SaveFacade.Instance.Save();
        }
    }

    /// <summary>One game a day. The clock is wrong by so many days in those between the first and the last.</summary>
    [Theory]
    [InlineData("two", -5), InlineData("two", 5), InlineData("three", -5, -5)]
    public void Whoever_plays_each_day_keeps_the_row_of_gifts_also_with_a_wrong_clock(string last, params int[] daysWrong)
    {
        int[] games = [0, .. daysWrong, 0];
        for (int day = 0; day < games.Length; day++)
        {
            SynchronousDateTime.DebugTimeShift = (day + games[day]) * Day;
            using var run = Start((JConfigDailyBonusForRetention.CONFIG_NAME, Gifts));
            Manager.SetupVars();
            if (day == games.Length - 1)
                Assert.Equal((last, null), (Manager.Days.Find(static gift => gift.IsClaimReady)?.ID, Manager.MissedDay));
            if (Manager.MissedDay is null)
                Manager.Claim(Manager.NextReward!);
            SaveFacade.Instance.Save();
        }
    }

    [Fact]
    public void A_clock_that_was_set_back_keeps_nobody_waiting()
    {
        using (var run = Start((JConfigDailyBonusForRetention.CONFIG_NAME, Gifts)))
        {
            run.Pass(30 * Day);
            SaveFacade.DailyBonus.SetTotalDayData(1, "two", EconomyRun.Now + Hour);
            SaveFacade.LuckyWheel.FreeSpinCountdown = EconomyRun.Now + Hour;
            SaveFacade.Instance.Save();
        }
        SynchronousDateTime.DebugTimeShift = 0;
        using var later = Start((JConfigDailyBonusForRetention.CONFIG_NAME, Gifts));
        LuckyWheel.Init();
        Assert.InRange(LuckyWheel.TimeToFreeSpin, Hour - 2, Hour);
        Assert.InRange(DailyBonusForRetentionManager.TimeLeftForNextReward, Hour - 2, Hour);
    }

    private static TimeZoneInfo Berlin()
    {
        var spring = TimeZoneInfo.TransitionTime.CreateFloatingDateRule(new DateTime(1, 1, 1, 2, 0, 0), 3, 5, DayOfWeek.Sunday);
        var autumn = TimeZoneInfo.TransitionTime.CreateFloatingDateRule(new DateTime(1, 1, 1, 3, 0, 0), 10, 5, DayOfWeek.Sunday);
        var rule = TimeZoneInfo.AdjustmentRule.CreateAdjustmentRule(DateTime.MinValue.Date, DateTime.MaxValue.Date, TimeSpan.FromHours(1), spring, autumn);
        return TimeZoneInfo.CreateCustomTimeZone("Test", TimeSpan.FromHours(1), "Test", "Test", "Test", [rule]);
    }
}
