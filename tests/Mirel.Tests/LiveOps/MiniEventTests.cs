using Mirel.Tests.Economy;

namespace Mirel.Tests.LiveOps;

/// <summary>Events begin, go on after a restart and end by the rules of their config.</summary>
public sealed class MiniEventTests : Purse, IGameCourse
{
    private const string Always = """{ "event": "GameIsReady" }""";

    private readonly List<string> _told = [];
    private int _completed;

    public event Action? Ready;

    [Fact]
    public void A_run_survives_restarts_and_ends_with_its_time()
    {
        string events = Events(Event("tree", duration: "1h"));
        using (Play(events))
            Assert.Equal(["+tree"], _told);
        _told.Clear();
        using (var run = Play(events, pass: 3000))
        {
            Assert.Equal(["tree"], _told);
            MiniEvents.Instance.ProcessMiniEventProgress("tree", 1);
            MiniEvents.Instance.ProcessMiniEventProgress("tree", 5);
            Assert.Equal((2, 600), (SaveFacade.MiniEvents.Progress("tree"), MiniEvents.Instance.TimeLeftInTimer("tree")));
            MiniEvents.Instance.ProcessMiniEventProgress("tree", -1);
            Assert.Equal(0, SaveFacade.MiniEvents.Progress("tree"));
            _told.Clear();
            run.Pass(601);
            // The next run follows, and has a timer of its own.
            Assert.Equal(["-tree", "+tree"], _told);
            run.Pass(3601);
            Assert.Equal(["-tree", "+tree", "-tree", "+tree"], _told);
            SaveFacade.Instance.Save();
        }
        _told.Clear();
        using (Play(events, pass: 5000))
            Assert.Equal(["-tree", "+tree"], _told);
        Assert.Equal(3, _completed);
    }

    /// <summary>In days, at each start between two with the right time.</summary>
    [Theory]
    [InlineData(-5), InlineData(5), InlineData(-5, -5), InlineData(5, 5), InlineData(5, -5), InlineData(-5, 5)]
    public void A_start_with_a_wrong_clock_neither_ends_nor_prolongs_a_run(params int[] daysWrong)
    {
        const int Day = 24 * 60 * 60;
        string weekly = """ "regular_start_conditions": { "event": "TimePeriod", "item": "today" } """;
        string events = Events(Event("tree", duration: "2d", more: weekly));
        string periods = $$"""{ "periods": { "today": [{ "day": {{(int)EconomyRun.Beginning.DayOfWeek}} }] } }""";
        using (Play(events, periods: periods))
        {
            MiniEvents.Instance.ProcessMiniEventProgress("tree", 1);
            SaveFacade.Instance.Save();
        }
        int former = 0;
        foreach (int days in daysWrong)
        {
            using (Play(events, pass: (days - former) * Day, periods: periods))
                former = days;
        }
        using (Play(events, pass: Day - (former * Day), periods: periods))
            Assert.Equal((1, Day), (SaveFacade.MiniEvents.Progress("tree"), MiniEvents.Instance.TimeLeftInTimer("tree")));
        _told.Clear();
        using (Play(events, pass: Day, periods: periods))
            Assert.Equal(["-tree"], _told);
        using (Play(events, pass: 5 * Day, periods: periods))
            Assert.Equal(["-tree", "+tree"], _told);
    }

    /// <summary>Just after a run has followed another one, a clock that is behind seems to say that the former goes on.</summary>
    [Fact]
    public void A_start_with_a_clock_that_is_behind_takes_nothing_of_a_new_run()
    {
        string events = Events(Event("tree", duration: "36h"));
        int former = 0;
        foreach (int hour in (int[])[0, 30, 37, 40, 35, 41])
        {
            using var run = Play(events, pass: (hour - former) * 60 * 60);
            former = hour;
            if (hour == 37)
                MiniEvents.Instance.ProcessMiniEventProgress("tree", 1);
            SaveFacade.Instance.Save();
            Assert.Equal(hour is 37 or 40 or 41 ? 1 : 0, SaveFacade.MiniEvents.Progress("tree"));
        }
    }

    [Theory]
    [InlineData(false), InlineData(true)]
    public void A_start_with_a_clock_that_is_behind_ends_no_event_twice(bool isPlayedOn)
    {
        const int Hour = 60 * 60;
        string events = Events(Event("tree", duration: "36h", more: """ "regular_start_conditions": { "event": "TimePeriod", "item": "today" } """));
        string periods = $$"""{ "periods": { "today": [{ "day": {{(int)EconomyRun.Beginning.DayOfWeek}} }] } }""";
        foreach (int hours in (int[])[0, 30, 10, -24])
        {
            using (Play(events, pass: hours * Hour, periods: periods))
            {
                if (isPlayedOn && hours < 0)
                    MiniEvents.Instance.ProcessMiniEventProgress("tree", 1);
                SaveFacade.Instance.Save();
            }
        }
        Assert.Equal(["+tree", "tree", "-tree", "tree"], _told);
        _told.Clear();
        using (Play(events, pass: 25 * Hour, periods: periods))
            Assert.Equal(isPlayedOn ? ["-tree"] : [], _told);
    }

    [Fact]
    public void What_follows_an_event_that_ended_while_the_game_was_closed_begins_once()
    {
        string events = Events(Event("scroll", type: "BuffAccumulator"), Event("tree", duration: "1h"));
        using (Play(events))
            Assert.Equal(["+tree"], _told);
        _told.Clear();
        using (Play(events, pass: 5000))
            Assert.Equal(["-tree", "+scroll"], _told);
        Assert.Equal(1, _completed);
    }

    [Theory]
    // Without gifts it would end and begin for ever.
    [InlineData(""" "structure": null """), InlineData(""" "regular_start_conditions": [] """), InlineData(""" "closure_events": [] """)]
    public void What_could_only_end_at_once_never_begins(string flaw)
    {
        using var run = Play(Events(Event("tree", more: flaw)));
        Assert.Empty(_told);
        Assert.False(MiniEvents.Instance.HasActiveEvents);
    }

    /// <summary>The end of either would finish the other one.</summary>
    [Fact]
    public void A_first_start_waits_until_its_type_is_idle_but_not_for_others()
    {
        string first = """ "first_start_events": { "event": "Match3LevelCompleted", "item": "5" } """;
        using var run = Play(Events(Event("tree", duration: "1h"), Event("teapot", more: first), Event("scroll", type: "BuffAccumulator", more: first)));
        Assert.Equal(["+tree"], _told);
        SaveFacade.Match3.AddCompletedLevel("5");
        SignalsContext.Dispatch(EventEnum.Match3LevelCompleted, "5");
        Assert.Equal(["+tree", "+scroll"], _told);
        run.Pass(3601);
        Assert.Equal(["+tree", "+scroll", "-tree", "+teapot"], _told);
    }

    [Fact]
    public void Whoever_never_leaves_the_game_gets_the_event_each_week()
    {
        string tuesdays = """ "regular_start_conditions": { "event": "TimePeriod", "item": "tuesday" } """;
        using var run = Play(Events(Event("tree", duration: "1h", more: tuesdays)), periods: """{ "periods": { "tuesday": [{ "day": 2 }] } }""");
        TimePeriodsSheduler.Instance.Init();
        Assert.Equal(["+tree"], _told);
        run.Pass(3601);
        for (int day = 1; day <= 14; day++)
            run.Pass(24 * 60 * 60);
        Assert.Equal(["+tree", "-tree", "+tree", "-tree", "+tree"], _told);
    }

    [Fact]
    public void A_run_that_the_config_no_longer_has_blocks_nobody()
    {
        using (Play(Events(Event("tree"))))
            SaveFacade.Instance.Save();
        using (Play(Events(Event("bush"))))
        {
            Assert.Null(SaveFacade.MiniEvents.GetCachedEvent("tree"));
            SaveFacade.Instance.Save();
        }
        _told.Clear();
        using (Play(Events(Event("bush"))))
            Assert.Equal(["+bush"], _told);
    }

    public override void Dispose()
    {
        JConfigTimePeriods.Reset();
        InterfaceNeighbours.Reset();
        base.Dispose();
    }

    private static string Events(params string[] events) => $$"""{ "segments": { "default": { "events": [{{string.Join(",", events)}}] } } }""";

    private static string Event(string name, string type = "ProgressStair", string duration = "0", string? more = null) => $$"""
        { "event_type": "{{type}}", "event_name": "{{name}}", "regular_start_conditions": {{Always}}, "duration": "{{duration}}",
          "structure": { "gifts": [{ "milestone": 3, "reward": { "item": "resources/coin", "value": 1 } }] }{{(more is null ? "" : "," + more)}} }
        """;

    /// <summary>Everything that begins or ends is told by name, and finished at once.</summary>
    private EconomyRunWithEvents Play(string events, int pass = 0, string periods = "{}")
    {
        SynchronousDateTime.DebugTimeShift += pass;
        InterfaceNeighbours.Course = this;
        Ready = null;
        JConfigTimePeriods.Reset();
        var run = Start((JConfigMiniEvents.CONFIG_PATH, events), (JConfigTimePeriods.CONFIG_PATH, periods));
        var manager = MiniEvents.Instance;
        manager.EventStarted += (evt, isNew) => _told.Add((isNew ? "+" : "") + evt.Name);
        manager.EventComplete += evt =>
        {
            _told.Add("-" + evt.Name);
            _completed++;
            manager.FinishEvent(evt, isSucceed: false);
        };
        manager.Init();
        manager.RegisterMinievent(MiniEvents.EventType.ProgressStair);
        manager.RegisterMinievent(MiniEvents.EventType.BuffAccumulator);
        Ready?.Invoke();
        SaveFacade.Instance.Save();
        return new EconomyRunWithEvents(run);
    }

    private sealed record EconomyRunWithEvents(EconomyRun Run) : IDisposable
    {
        public void Pass(int seconds)
        {
            Run.Pass(seconds);
            Run.Pass(0);
        }

        public void Dispose() => Run.Dispose();
    }
}
