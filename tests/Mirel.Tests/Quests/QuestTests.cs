using Gallery;
using Kernova.Configs;
using Mirel.Tests.Economy;
using Newtonsoft.Json;

namespace Mirel.Tests.Quests;

public sealed class QuestTests : Purse
{
    private const int Day = 24 * 60 * 60;
    private const string Coin = "resources/coin";

    private static GlobalQuestManager Manager => QuestRun.Manager;

    [Theory]
    [InlineData(1), InlineData(2), InlineData(3)]
    public void The_whole_story_is_completed_once_and_pays_once_in_any_order(int seed) =>
        Assert.Null(QuestsPage.Play(new Random(seed), static _ => { }));

    [Fact]
    public void Tasks_go_on_after_a_restart_where_they_were()
    {
        (string, string)[] story =
        [
            ("rules/quest_lines", """{ "main": [{ "item": "quest_lines/test" }] }"""),
            ("quest_lines/test", """{ "born": ["quests/test/one"], "location": "location/grandfather" }"""),
            ("quests/test/one", """
                {
                  "tasks": [
                    { "events": [{ "event": "ItemUsed", "item": "spoon", "value": 3 }, { "event": "ItemUsed", "item": "fork" }] },
                    { "events": [{ "event": "ItemUsed", "item": "knife" }] }
                  ],
                  "reward": [{ "item": "resources/coin", "value": 7 }], "finishes_quest_line": true
                }
                """),
        ];
        Assert.Equal("Active, 0 done", Use("fork", "spoon"));
        Assert.Equal("Active, 0 done", Use("spoon"));
        Assert.Equal("Active, 1 done", Use("spoon"));
        Assert.Equal("Active, 1 done", Use("spoon", "fork"));
        using (var run = new QuestRun(Start(story)))
        {
            Manager.FindQuest("quests/test/one")!.GetTask(2)!.IncrementScriptCount();
            SaveFacade.Instance.Save();
        }
        using (var run = new QuestRun(Start(story)))
        {
            int coins = PortfolioManager.Instance.ItemsCount(Coin);
            var quest = Manager.FindQuest("quests/test/one")!;
            var task = quest.GetTask(2)!;
            Assert.Equal(1, task.GetScriptCount());
            quest.Finish();
            quest.Finish();
            task.IncrementScriptCount();
            Assert.Equal((coins + 7, QuestLineStateEnum.Complete), (PortfolioManager.Instance.ItemsCount(Coin), Manager.QuestLines[0].CurrentState));
        }

        string Use(params string[] items)
        {
            using var run = new QuestRun(Start(story));
            Array.ForEach(items, static item => SignalsContext.Dispatch(EventEnum.ItemUsed, item));
            SaveFacade.Instance.Save();
            return $"{Manager.QuestLines[0].CurrentState}, {Manager.FindQuest("quests/test/one")?.TaskList!.CompletedCount} done";
        }
    }

    [Fact]
    public void What_was_made_for_a_task_counts_there_even_once_it_is_used()
    {
        const string Plank = "craft_items/grandfather/plank";
        using var run = new QuestRun(Start(
            ("rules/quest_lines", """{ "main": [{ "item": "quest_lines/test" }] }"""),
            ("quest_lines/test", """{ "born": ["quests/test/one"], "location": "location/grandfather" }"""),
            ("quests/test/one", $$"""
                { "tasks": [{ "events": [{ "or": [{ "event": "HasResource", "item": "{{Plank}}", "value": 2 }, { "event": "CraftingFinished", "item": "{{Plank}}", "value": 2 }] }] }] }
                """)));
        var task = Manager.FindQuest("quests/test/one")!.TaskList!.First();
        Make();
        PortfolioManager.Instance.RemoveItemFromInventory(Plank, 1);
        Manager.CheckActiveQuestsForComplete();
        Assert.Equal((2, 1), task.Config.Count());
        Make();
        Assert.True(task.IsComplete);

        static void Make()
        {
            PortfolioManager.Instance.AddItemWithoutDrop(Plank, 1, ItemTypeEnum.GRIND);
            SignalsContext.Dispatch(EventEnum.CraftingFinished, Plank);
        }
    }

    [Fact]
    public void A_side_questline_waits_for_its_time_runs_out_of_it_and_can_be_prolonged()
    {
        int now = EconomyRun.Beginning.ToUnixUtcTimeStamp();
        using var run = new QuestRun(Start(
            ("rules/quest_lines", $$"""
                { "side": [{ "item": "quest_lines/test", "show_start_time": {{now + Day}}, "duration": 2, "prolong": { "duration": 1, "Price": 5 }, "ready_for_release": true,
                  "activation_events": [{ "event": "ItemUsed", "item": "key" }] }] }
                """),
            ("quest_lines/test", """{ "born": ["quests/test/one"], "location": "location/grandfather" }"""),
            ("quests/test/one", """{ "tasks": [{ "events": [{ "event": "ItemUsed", "item": "spoon", "value": 2 }] }], "finishes_quest_line": true }""")));
        var line = Manager.QuestLines[0];
        SignalsContext.Dispatch(EventEnum.ItemUsed, "key");
        Assert.Equal(QuestLineStateEnum.Locked, line.CurrentState);
        run.Pass(Day);
        Assert.Equal((QuestLineStateEnum.Available, true), (line.CurrentState, NotificationManager.Sources.IsFirstSideQuestLineWaiting));

        line.Accept();
        Assert.False(NotificationManager.Sources.IsFirstSideQuestLineWaiting);
        SignalsContext.Dispatch(EventEnum.ItemUsed, "spoon");
        run.Pass(2 * Day - 1);
        Assert.Equal((QuestLineStateEnum.Active, 1), (line.CurrentState, line.TimeLeft));
        run.Pass(1);
        Assert.Equal(QuestLineStateEnum.Expired, line.CurrentState);
        SignalsContext.Dispatch(EventEnum.ItemUsed, "spoon");
        run.Pass(5 * Day);

        Manager.ProlongQuestline(line);
        Assert.Equal((QuestLineStateEnum.Active, Day), (line.CurrentState, line.TimeLeft));
        SignalsContext.Dispatch(EventEnum.ItemUsed, "spoon");
        Assert.Equal(QuestLineStateEnum.Complete, line.CurrentState);
        Assert.Equal(["expired test", "finish test"], run.Opened);
    }

    [Fact]
    public void The_support_can_give_days_and_end_a_questline()
    {
        using var run = new QuestRun(Start(
            ("rules/quest_lines", """{ "side": [{ "item": "quest_lines/test", "duration": 2, "ready_for_release": true }] }"""),
            ("quest_lines/test", """{ "born": ["quests/test/one"], "quantity": 1, "location": "location/grandfather" }"""),
            ("quests/test/one", """{ "tasks": [{ "events": [{ "event": "ItemUsed", "item": "spoon" }] }] }""")));
        var line = Manager.QuestLines[0];
        line.Accept();
        Prolong(1);
        run.Pass(2 * Day);
        Assert.Equal((QuestLineStateEnum.Active, Day), (line.CurrentState, line.TimeLeft));
        run.Pass(Day);
        Assert.Equal(QuestLineStateEnum.Expired, line.CurrentState);
        Prolong(3);
        Assert.Equal((QuestLineStateEnum.Active, 3 * Day, false), (line.CurrentState, line.TimeLeft, line.CheckMaxQuestQuantity()));
        SignalsContext.Dispatch(EventEnum.ItemUsed, "spoon");
        Assert.True(line.CheckMaxQuestQuantity());
        new ForceCompleteQuestlineCommand(line.Name).Execute();
        Assert.Equal(QuestLineStateEnum.Complete, line.CurrentState);
        Prolong(1);
        Assert.Equal(QuestLineStateEnum.Complete, line.CurrentState);

        void Prolong(int days) => new ForceProlongQuestlineCommand(line.Name, days).Execute();
    }

    [Fact]
    public void The_story_of_a_season_offers_itself_lasts_and_can_be_prolonged()
    {
        var economy = Start();
        int begins = ConfigManager.GetConfig<JConfigGlobalQuestsInfo>(JConfigGlobalQuestsInfo.CONFIG_NAME)!.SpecialLines.Find(static line => line.Item == "quest_lines/wishnight")!.ShowStartTime;
        SynchronousDateTime.DebugTimeShift = begins - Day - SynchronousDateTime.UtcNowTimeStamp;
        using var run = new QuestRun(economy);
        var story = Manager.GetQuestline("wishnight")!;
        Manager.GetQuestline("lamplighter")!.Finish();
        Assert.False(story.IsAvailable);
        run.Pass(Day);
        Assert.True(story.IsAvailable);
        story.Accept();
        run.Pass(2 * Day - 1);
        Assert.Equal((true, 1), (story.IsActive, story.TimeLeft));
        run.Pass(1);
        Assert.Equal((true, "expired wishnight"), (story.IsExpired, run.Opened[^1]));
        Manager.ProlongQuestline(story);
        Assert.Equal((true, Day), (story.IsActive, story.TimeLeft));
        // Who is away is reminded of the second end, too.
        Assert.True(SaveFacade.MiscInfo.Notifications.Exists(static reminder => reminder.Key.Contains("wishnight") && reminder.Ticks > SynchronousDateTime.UtcNow.Ticks));
    }

    [Fact]
    public void Scripts_can_ask_for_all_quests_and_tasks_of_a_story()
    {
        using var run = Start();
        var story = JsonConvert.DeserializeObject<TokenCachedQuestLine>("""{ "quests": { "quests/one": { "tasks": { "1": { "id": 1 }, "2": { "id": 2 } } }, "quests/two": {} } }""")!;
        Assert.Equal(["quests/one", "quests/two"], story.GetAllQuestsKeys());
        Assert.Equal([2, 0], story.GetAllQuests().Select(static quest => quest.GetAllTasks().Count));
    }

    /// <summary>The reports count what the quests themselves say.</summary>
    [Fact]
    public void Quests_that_bring_money_are_listed()
    {
        using var run = new QuestRun(Start());
        var found = new ConfigsCrawler().DetermineMonetizationQuests();
        Assert.Equal([.. found.MainLines, .. found.SideLines], Manager.MonetizationQuestsCfg.MainLines.Concat(Manager.MonetizationQuestsCfg.SideLines));
        Assert.NotEmpty(found.SideLines);
    }

    [Fact]
    public void A_task_about_several_things_leads_to_the_first_that_is_missing()
    {
        var task = JsonConvert.DeserializeObject<TokenTask>("""{ "events": [{ "event": "CraftingFinished", "item": "plank" }, { "event": "CraftingFinished", "item": "rope" }] }""")!;
        Assert.Equal("plank", task.CraftedItem);
        task.Begin(task.EventList[1..]);
        Assert.Equal("rope", task.CraftedItem);
    }

    [Theory]
    [InlineData("{}", 3, 1), InlineData("""{ "slots": { "side": { "limit": 2 } } }""", 2, 1), InlineData("""{ "slots": { "side": {}, "special": {} } }""", 0, 0)]
    public void Only_a_missing_record_of_slots_has_usual_ones(string rules, int side, int special)
    {
        var slots = JsonConvert.DeserializeObject<JConfigGlobalQuestsInfo>(rules)!.SlotConfig;
        Assert.Equal((side, special), (slots.Side.Limit, slots.Special.Limit));
    }

    [Fact]
    public void Times_in_the_record_of_a_questline_change_nothing()
    {
        const string Record = """{ "starttime": 5, "endtime": "never", "duration": { "days": 2 }, "prolong": { "Price": 1 }, "block_slot": true, "born": ["quests/test/one"] }""";
        Assert.Equal(["quests/test/one"], JsonConvert.DeserializeObject<JConfigGlobalQuestLine>(Record, new JsonSerializerSettings { MissingMemberHandling = MissingMemberHandling.Error })!.BornList);
    }

    [Fact]
    public void A_questline_lasts_no_longer_when_the_clock_is_set_back()
    {
        (string, string)[] story =
        [
            ("rules/quest_lines", """{ "side": [{ "item": "quest_lines/test", "duration": 2, "ready_for_release": true }] }"""),
            ("quest_lines/test", """{ "born": ["quests/test/one"], "location": "location/grandfather" }"""),
            ("quests/test/one", """{ "tasks": [{ "events": [{ "event": "ItemUsed", "item": "spoon" }] }] }"""),
        ];
        using (var run = new QuestRun(Start(story)))
        {
            run.Pass(365 * Day);
            Manager.QuestLines[0].Accept();
            run.Pass(Day);
            SaveFacade.Instance.Save();
        }
        SynchronousDateTime.DebugTimeShift = 0;
        using (var run = new QuestRun(Start(story)))
            Assert.Equal((true, true, Day), (Manager.QuestLines[0].IsActive, Manager.QuestLines[0].HasEndTime, Manager.QuestLines[0].TimeLeft));
    }

    [Theory]
    [InlineData(true, QuestLineStateEnum.Active), InlineData(false, QuestLineStateEnum.Locked)]
    public void A_side_questline_is_offered_until_its_season_ends(bool isAccepted, QuestLineStateEnum afterwards)
    {
        int now = EconomyRun.Beginning.ToUnixUtcTimeStamp();
        using var run = new QuestRun(Start(
            ("rules/quest_lines", $$"""{ "side": [{ "item": "quest_lines/test", "show_end_time": {{now + Day}}, "ready_for_release": true }] }"""),
            ("quest_lines/test", """{ "born": ["quests/test/one"], "location": "location/grandfather" }"""),
            ("quests/test/one", """{ "tasks": [{ "events": [{ "event": "ItemUsed", "item": "spoon" }] }], "finishes_quest_line": true }""")));
        var line = Manager.QuestLines[0];
        run.Pass(Day);
        Assert.True(line.IsAvailable);
        if (isAccepted)
            line.Accept();
        GlobalQuestLine? changed = null;
        Manager.QuestLineStateChanged += line => changed = line;
        run.Pass(1);
        Assert.Equal((afterwards, isAccepted ? null : line), (line.CurrentState, changed));
    }

    [Fact]
    public void A_daily_quest_lasts_a_day_and_is_celebrated_once_even_after_a_restart()
    {
        (string, string)[] story =
        [
            ("rules/quest_lines", """{ "daily": [{ "item": "quest_lines/test", "ready_for_release": true }] }"""),
            ("quest_lines/test", """
                { "activation_events": [{ "event": "GameIsReady" }], "location": "location/grandfather",
                  "daily_lists": [{ "activation_events": [{ "event": "GameIsReady" }], "quests": ["quests/test/one", "quests/test/two"] }] }
                """),
            ("quests/test/one", Quest),
            ("quests/test/two", Quest),
        ];
        string first;
        using (var run = new QuestRun(Start(story)))
        {
            run.Pass(1);
            first = Assert.Single(Manager.GetActiveQuests()).Name;
            var news = new AwaitedNews();
            InterfaceNeighbours.News = news;
            SignalsContext.Dispatch(EventEnum.ItemUsed, "spoon");
            Assert.True(news.IsAwaited);
            run.Pass(Day / 2);
            SaveFacade.Instance.Save();
        }
        using (var run = new QuestRun(Start(story)) { LeavesEarly = true })
        {
            run.Pass(1);
            GlobalQuestManager.CheckDailyQuestLine();
            GlobalQuestManager.CheckDailyQuestLine();
            Assert.Equal(["reward of " + first], run.Opened);
            SaveFacade.Instance.Save();
        }
        string second = first == "quests/test/one" ? "quests/test/two" : "quests/test/one";
        using (var run = new QuestRun(Start(story)))
        {
            run.Pass(1);
            GlobalQuestManager.CheckDailyQuestLine();
            GlobalQuestManager.CheckDailyQuestLine();
            Assert.Equal(["reward of " + first], run.Opened);
            run.Pass(60);
            Assert.Empty(Manager.GetActiveQuests());
            run.Pass(Day / 2);
            Assert.Equal(second, Assert.Single(Manager.GetActiveQuests()).Name);
            run.Pass(Day);
            Assert.Equal("daily quest expired", run.Opened[^1]);
            run.Pass(1);
            run.Pass(1);
            Assert.Single(Manager.GetActiveQuests());
        }
    }

    [Fact]
    public void A_daily_quest_that_follows_another_has_a_day_of_its_own()
    {
        using var run = new QuestRun(Start(
            ("rules/quest_lines", """{ "daily": [{ "item": "quest_lines/test", "ready_for_release": true }] }"""),
            ("quest_lines/test", """{ "born": ["quests/test/one"], "activation_events": [{ "event": "GameIsReady" }], "location": "location/grandfather" }"""),
            ("quests/test/one", Quest.Replace("{ \"duration\"", "{ \"born\": [\"quests/test/two\"], \"duration\"")),
            ("quests/test/two", Quest)));
        run.Pass(Day - 1);
        Assert.Equal(("quests/test/one", 1), (Assert.Single(Manager.GetActiveQuests()).Name, DailyQuestLine.Instance!.TimeLeft));
        SignalsContext.Dispatch(EventEnum.ItemUsed, "spoon");
        Assert.Equal(("quests/test/two", Day), (Assert.Single(Manager.GetActiveQuests()).Name, DailyQuestLine.Instance.TimeLeft));
        // Nothing is left of what the player had begun.
        Assert.Empty(SaveFacade.MiscInfo.Notifications);
    }

    [Fact]
    public void A_start_with_a_clock_that_is_behind_takes_no_daily_quest()
    {
        const int Hour = 60 * 60;
        Assert.Equal((0, Day), Play(hours: 0, spoons: 1));
        Assert.Equal((1, Day - (14 * Hour)), Play(hours: 14));
        // Without a battery some clocks begin with the first time stamp of all.
        foreach (int hours in (int[])[3 * 24, 60 * 365 * 24 + 15 * 24 + 16])
        {
            Assert.Equal((1, Day - (14 * Hour)), Play(-hours));
            Assert.Equal((1, Day - (14 * Hour)), Play(hours));
        }

        (int Done, int Left) Play(int hours, int spoons = 0)
        {
            SynchronousDateTime.DebugTimeShift += hours * Hour;
            using var run = new QuestRun(Start(
                ("rules/quest_lines", """{ "daily": [{ "item": "quest_lines/test", "ready_for_release": true }] }"""),
                ("quest_lines/test", """{ "born": ["quests/test/one"], "activation_events": [{ "event": "GameIsReady" }], "location": "location/grandfather" }"""),
                ("quests/test/one", """{ "duration": "1d", "tasks": [{ "events": [{ "event": "ItemUsed", "item": "spoon", "value": 3 }] }] }""")));
            var (all, left) = Assert.Single(Manager.GetActiveQuests()).TaskList!.First().Config.Count();
            for (int i = 0; i < spoons; i++)
                SignalsContext.Dispatch(EventEnum.ItemUsed, "spoon");
            SaveFacade.Instance.Save();
            return (all - left, DailyQuestLine.Instance!.TimeLeft);
        }
    }

    /// <summary>The player has come back from a level that took longer than the day.</summary>
    [Fact]
    public void A_daily_quest_that_is_done_when_its_day_ends_pays()
    {
        using var run = new QuestRun(Start(
            ("rules/quest_lines", """{ "daily": [{ "item": "quest_lines/test", "ready_for_release": true }] }"""),
            ("quest_lines/test", """
                { "activation_events": [{ "event": "GameIsReady" }], "location": "location/grandfather",
                  "daily_lists": [{ "activation_events": [{ "event": "GameIsReady" }], "quests": ["quests/test/one"] }] }
                """),
            ("quests/test/one", """{ "duration": "1d", "tasks": [{ "events": [{ "event": "DailyWinWithTurnsLeft", "item": "0", "value": 1 }] }], "reward": [{ "item": "resources/coin", "value": 7 }] }""")));
        run.Pass(1);
        run.Pass(Day / 2);
        // Testers can begin its day anew.
        DailyQuestLine.Instance!.SetQuestDuration(60);
        DailyQuestLine.Instance.ResetEndTime();
        Assert.Equal(Day, DailyQuestLine.Instance.TimeLeft);
        SaveFacade.DailyQuests.AddCompletedLevel("12", movesLeft: 3);
        run.Pass(Day);
        GlobalQuestManager.CheckDailyQuestLine();
        Assert.Equal(["reward of quests/test/one"], run.Opened);
    }

    [Theory]
    [InlineData("a", "a", true), InlineData("a", "A", false), InlineData("a&b|c", "c", false), InlineData("a&b|c", "a c", true), InlineData("!a&b", "a", true)]
    [InlineData("!(a)&b", "a", false), InlineData("(a|b)&c", "b c", true), InlineData("a & (b)", "a b", true), InlineData("two words|a", "", false)]
    public void Tasks_can_require_others(string expression, string done, bool expected) =>
        Assert.Equal(expected, LogicalEvaluator.Evaluate(expression, done.Split(' ')));

    [Fact]
    public void A_skip_finishes_the_main_questline_and_lets_windows_open_again()
    {
        using var run = new QuestRun(Start());
        GlobalQuestManager.SkipActiveMainlineByMigration();
        Assert.Equal((8, QuestLineStateEnum.Complete, false), (run.Completed.Count, Manager.FindQuestLine("quest_lines/grandfather")!.CurrentState, GlobalQuestManager.IsSkippingNow));
    }

    [Fact]
    public void A_skip_passes_a_quest_whose_config_is_lost()
    {
        using var run = new QuestRun(Start(
            ("rules/quest_lines", """{ "main": [{ "item": "quest_lines/test" }] }"""),
            ("quest_lines/test", """{ "born": ["quests/test/lost", "quests/test/one"], "location": "location/grandfather" }"""),
            ("quests/test/one", Quest)));
        GlobalQuestManager.SkipActiveMainlineByMigration();
        Assert.Equal(["quests/test/one"], run.Completed);
    }

    [Fact]
    public void What_is_fetched_ahead_follows_from_the_questlines()
    {
        using var run = Start();
        var written = ConfigManager.GetConfig<JConfigClustersQuestlines>(JConfigClustersQuestlines.CONFIG_NAME);
        Assert.Equal(JsonConvert.SerializeObject(new ConfigsCrawler().DetermineLocationsOrder()), JsonConvert.SerializeObject(written));
    }

    private const string Quest = """{ "duration": "1d", "tasks": [{ "events": [{ "event": "ItemUsed", "item": "spoon" }] }], "reward": [{ "item": "resources/coin", "value": 7 }] }""";

    private sealed class AwaitedNews : INews
    {
        public bool IsAwaited { get; private set; }

        public void ProcessAutoShowingWindows() => IsAwaited = true;
    }
}
