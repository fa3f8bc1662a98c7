using Initialization;

namespace Mirel.Tests.Services;

public sealed class StatisticsTests : IDisposable
{
    private const int Day = 24 * 60 * 60;

    /// <summary>Whoever was here before may have left a save.</summary>
    public StatisticsTests()
    {
        if (Directory.Exists(Storage.DataFolder))
            Directory.Delete(Storage.DataFolder, recursive: true);
    }

    public void Dispose()
    {
        SynchronousDateTime.DebugTimeShift = 0;
        Directory.Delete(Storage.DataFolder, recursive: true);
    }

    [Fact]
    public void Every_change_is_told_with_what_is_calculated_from_it()
    {
        using var run = new RunningGame();
        var told = new List<string>();
        foreach (string name in new[] { "GameParam_payments", "GameParam_payment_count", "GameParam_avg_payment", "GameTimeSinceParam_last_buy_time", "GameParam_last_buy_time" })
            SignalsContext.GetEventSignalByEvent(name).AddListener((evt, item, _, value) => told.Add($"{evt} {item} {value}"));

        Stats.Increment(StatParam.payments, 499);
        Stats.Increment(StatParam.payments, 501);
        Stats.SetParam(StatParam.payment_count, 3);
        Assert.Equal(["GameParam payments 499", "GameParam avg_payment 1", "GameParam payments 501", "GameParam avg_payment 1", "GameParam payment_count 3", "GameParam avg_payment 1"], told);
        Assert.Equal((1000, 333), (Stats.GetIntParam("payments"), Stats.GetIntParam("avg_payment")));

        told.Clear();
        Stats.SetParamToCurrentTime(StatParam.last_buy_time);
        Assert.StartsWith("GameTimeSinceParam last_buy_time", Assert.Single(told));
        Assert.Empty(run.Faults);
    }

    [Fact]
    public void What_is_no_number_counts_as_zero_and_is_reported()
    {
        using var run = new RunningGame();
        Assert.Equal(int.MaxValue, Stats.GetIntParam(StatParam.s_finishes_per_start_percent));
        foreach (object broken in new object[] { "many", long.MaxValue, new Version() })
        {
            Stats.SetParam(StatParam.ad_views, broken);
            Stats.Increment(StatParam.ad_views, 1);
            Assert.Equal(0, Stats.GetIntParam(StatParam.ad_views));
        }
        Assert.Equal([null, null, null, null], new[] { "", "Payments", "10", "payments, ad_views" }.Select(Stats.GetParam));
        Assert.Equal(13, run.Faults.Count);
    }

    [Fact]
    public void Days_and_sessions_are_counted_from_start_to_start()
    {
        int registered;
        using (var run = new RunningGame())
        {
            GameState.Instance.SetGameIsReady();
            registered = Stats.GetIntParam(StatParam.reg_time);
            Assert.InRange(SynchronousDateTime.UtcNowTimeStamp - registered, 0, 60);
            Assert.Equal((1, 0), (Stats.GetIntParam(StatParam.unique_active_days), Stats.GetIntParam(StatParam.session_count)));
        }
        foreach (var (daysLater, days, sessions) in new[] { (0, 1, 1), (1, 2, 2), (1, 2, 3) })
        {
            SynchronousDateTime.DebugTimeShift = daysLater * Day;
            using var run = new RunningGame();
            GameState.Instance.SetGameIsReady();
            Assert.Equal((days, sessions), (Stats.GetIntParam(StatParam.unique_active_days), Stats.GetIntParam(StatParam.session_count)));
            Assert.Equal(registered, Stats.GetIntParam(StatParam.reg_time));
            Assert.Equal(SaveFacade.Instance.LoadedTimeStamp, Stats.GetIntParam(StatParam.last_session_finish_time));
            Assert.Empty(run.Faults);
        }
    }

    [Fact]
    public void A_day_counts_once_even_if_the_game_was_never_left_properly()
    {
        for (int start = 0; start < 3; start++)
        {
            using var run = new RunningGame();
            SaveFacade.Instance.Flush();
            Assert.Equal(1, Stats.GetIntParam(StatParam.unique_active_days));
        }
    }

    [Fact]
    public void No_time_lies_ahead_when_the_clock_was_set_back()
    {
        SynchronousDateTime.DebugTimeShift = 365 * Day;
        using (new RunningGame())
        {
            GameState.Instance.SetGameIsReady();
            Stats.SetParamToCurrentTime(StatParam.last_buy_time);
        }
        SynchronousDateTime.DebugTimeShift = 0;
        using var run = new RunningGame();
        Assert.InRange(SynchronousDateTime.UtcNowTimeStamp - Stats.GetIntParam(StatParam.last_buy_time), 0, 60);
    }

    [Fact]
    public void A_save_from_before_gets_its_statistics_once()
    {
        using (new RunningGame())
        {
            GameState.Instance.SetGameIsReady();
            SaveFacade.UserInfo.Real.Grind = 70;
            SaveFacade.Quests.SaveQuestLine(StartSettingsConfig.Instance.InitQuestLine!, new TokenCachedQuestLine { TimeStarted = 1000 });
            SaveFacade.Quests.SaveQuestLine("side_1", new TokenCachedQuestLine { Completed = true, LastProlong = 5, Quests = { ["counted"] = new() { Completed = true }, ["other"] = new() { Completed = true } } });
            SaveFacade.Quests.SaveQuestLine("side_2", new TokenCachedQuestLine { Expired = true, Quests = { ["counted"] = new() } });
        }
        using var run = new RunningGame();
        Stats.Reset();
        Assert.Throws<InitializationException>(() => Stats.Increment(StatParam.payments, 1));
        SaveFacade.Instance.DeleteEntry("stat.sav");
        JConfigGlobalQuestsInfo.Instance.SideLines.AddRange([new() { Item = "side_1" }, new() { Item = "side_2" }, new() { Item = "side_3" }]);
        new InitStatsCommand(new FromServer()).Execute();
        JConfigGlobalQuestsInfo.Instance.SideLines.Clear();

        var expected = new Dictionary<StatParam, int>
        {
            [StatParam.payments] = 1500,
            [StatParam.hard_balance] = 170,
            [StatParam.reg_time] = 1000,
            [StatParam.s_starts] = 2,
            [StatParam.s_finishes] = 1,
            [StatParam.s_timeouts] = 1,
            [StatParam.s_prolongs] = 1,
        };
        Assert.Equal(expected, expected.ToDictionary(static pair => pair.Key, static pair => Stats.GetIntParam(pair.Key)));
        Assert.Contains("unknown", Assert.Single(run.Faults));
        SaveFacade.Instance.Flush();
        Assert.True(SaveFacade.Stats.Exists);
    }

    private sealed class FromServer : IReceivedStatistics
    {
        public IReadOnlyDictionary<string, object> Take() => new Dictionary<string, object> { ["payments"] = 1500L, ["hard_balance"] = 1L, ["unknown"] = 2L };
    }
}
