/*
 * Tests the event kinds whose conditions are answered from game state instead of by counting
 * events alone. Each row of Strategies is run through one theory: the condition must fail on an
 * empty game, fail again after Almost, ignore an unrelated event, and hold after Make. State comes
 * from two places, the World's own collections and the save behind SaveFacade, and the small
 * helpers at the end write the latter. The remaining tests cover rival events, comparison
 * operators and the count that is left.
 */
using Offers;
using UI.Setup.Tweak;

namespace Mirel.Tests;

/// <summary>Every condition that the state of the game can meet.</summary>
public sealed class StrategyTests : IDisposable
{
    private const string Line = "quest_lines/main";

    /// <summary>
    /// Almost and Make run one after the other on the same World, so Make builds on what Almost
    /// left. Setting StartTime on w.Offers["sale"] would throw had Almost not added the offer, and
    /// the two expired quest line rows need the expired line that Almost saved. Counts add up as
    /// well: DailyWinWithTurnsLeft wants two wins with at least 3 turns, Almost gives wins with 4
    /// and 2, and Make adds one with 3. For CurrentSceneType, a Level outranks the Place that is
    /// still set.
    /// </summary>
    private static readonly Strategy[] Strategies =
    [
        new("HasResource", "resources/bread", 3, static w => Give("resources/bread", 3), static w => Give("resources/bread", 2)),
        new("QuestStart", "quests/well", 1, static w => Save(new()), static w => Save(new(), quest: "quests/mill")),
        new("QuestComplete", "quests/well", 1, static w => Save(new() { Completed = true }), static w => Save(new())),
        new("QuestComplete", "quests/well", 1, static w => Save(new(), completed: true)),
        new("QuestComplete", "quests/cleared", 1, static w => Save(new(), completed: true), static w => w.QuestlineOf["quests/cleared"] = Line),
        new("QuestActive", "quests/well", 1, static w => Save(new()), static w => Save(new(), completed: true)),
        new("TaskActive", "quests/well", 2, static w => Save(Task(2, isCompleted: false)), static w => Save(Task(2, isCompleted: true))),
        new("TaskActive", "quests/well", 2, static w => Save(Task(2, isCompleted: false)), static w => Save(Task(2, isCompleted: false), completed: true)),
        new("TaskComplete", "quests/well", 2, static w => Save(Task(2, isCompleted: true)), static w => Save(Task(3, isCompleted: true))),
        new("QuestLineActive", Line, 1, static w => Save(new()), static w => Save(new(), expired: true)),
        new("QuestLineComplete", Line, 1, static w => Save(new(), completed: true), static w => Save(new())),
        new("QuestLineExpiredCanProlong", Line, 1, static w => w.Prolonged.Add(Line), static w => Save(new(), expired: true)),
        new("QuestLineExpiredForever", Line, 1, static w => w.Prolonged.Clear(), static w => { Save(new(), expired: true); w.Prolonged.Add(Line); }),
        new("ObjectStateChanged", "well|repaired", 1, static w => w.Objects["well"] = "Repaired", static w => w.Objects["well"] = "broken"),
        new("ObjectInteracted", "well", 2, static w => Interact(1, 0), static w => { w.Place = "location/forest"; Interact(1, 1); }),
        new("ObjectInteractedSucc", "well", 2, static w => Interact(0, 1), static w => { w.Place = "location/forest"; Interact(5, 1); }),
        new("OfferStarted", "sale", 1, static w => w.Offers["sale"].StartTime = 5, static w => w.Offers["sale"] = new()),
        new("OfferActive", "sale", 1, static w => w.Offers["sale"] = new() { StateType = OfferStateTypes.Started }, static w => w.Offers["sale"] = new()),
        new("OfferEnded", "sale", 1, static w => w.Offers["sale"] = new() { StateType = OfferStateTypes.Idle }, static w => w.Offers["sale"] = new() { StateType = OfferStateTypes.Started }),
        new("OfferExpiredNotPurchased", "sale", 1, static w => w.Offers["sale"].StateType = OfferStateTypes.Ended, static w => w.Offers["sale"] = new() { StateType = OfferStateTypes.Started }),
        new("OfferPurchasesCount", "sale", 2, static w => w.Offers["sale"].PurchasesCount = 2, static w => w.Offers["sale"] = new() { PurchasesCount = 1 }),
        new("GameParam", "wins", 5, static w => w.Statistics["wins"] = 5, static w => w.Statistics["wins"] = 4, "moreequal"),
        new("GameTimeParam", "last_buy", 1000, static w => w.Statistics["last_buy"] = 1000, static w => w.Statistics["last_buy"] = 999, "moreequal"),
        new("GameTimeSinceParam", "last_buy", 3600, static w => w.Statistics["last_buy"] = Now - 3601, static w => w.Statistics["last_buy"] = Now - 3000, "more"),
        new("BankAnyLotReceived", "lots/small,lots/big", 1, null),
        new("BankAnyLotPurchased", "lots/small,lots/big", 1, null),
        new("Script", "well", 1, static w => w.Objects["well"] = ""),
        new("TutorialCompleted", "first", 1, static w => SaveFacade.Tutorials.SetTutorialPassed("first"), static w => SaveFacade.Tutorials.SetTutorialPassed("other")),
        new("WindowOpen", "Tweak.Settings", 1, Open),
        new("CurrentSceneType", "m3", 1, static w => w.Level = "level_1", static w => w.Place = "location/forest"),
        new("CurrentSceneType", "location", 1, static w => w.Place = "location/forest"),
        new("Match3LevelCompleted", "level_1", 1, static w => SaveFacade.Match3.AddCompletedLevel("level_1"), static w => SaveFacade.Match3.AddStartedLevel("level_1")),
        new("Match3CurrentLevel", "level_1", 1, static w => w.Level = "level_1", static w => w.Level = "level_11"),
        new("AbilityActivated", "endless_lives", 1, static w => SaveFacade.Abilities.Prolong(Abilities.endless_lives, 60)),
        new("DailyWinWithTurnsLeft", "3", 2, static w => SaveFacade.DailyQuests.AddCompletedLevel("c", 3), static w => { SaveFacade.DailyQuests.AddCompletedLevel("a", 4); SaveFacade.DailyQuests.AddCompletedLevel("b", 2); }),
        new("DailyScore", "", 10, static w => SaveFacade.DailyQuests.DailyScore = 11, static w => SaveFacade.DailyQuests.DailyScore = 9),
        new("PlayerHasName", "", 1, static w => SaveFacade.UserInfo.UserName = "Ilvie"),
        new("MiniEventSucceed", "race", 2, static w => EndRace(true), static w => { EndRace(true); EndRace(false); }),
        new("MiniEventExpired", "race", 2, static w => EndRace(false), static w => { EndRace(true); EndRace(false); }),
        new("MiniEventCompleted", "race", 2, static w => EndRace(false), static w => EndRace(true)),
        new("GameIsReady", "", 1, static w => w.IsReady = true),
        new("TimePeriod", "now", 1, static w => SetPeriods(7), static w => SetPeriods(0)),
    ];

    private readonly World _world = new();

    private static int Now => SynchronousDateTime.UtcNowTimeStamp;

    public void Dispose()
    {
        JConfigTimePeriods.Reset();
        _world.Dispose();
    }

    /// <summary>
    /// Guards the table itself: a kind that gains a special strategy without a row here, or a row
    /// whose kind has none, fails this test.
    /// </summary>
    [Fact]
    public void Every_kind_is_in_the_table() =>
        Assert.Equal(
            Enum.GetNames<EventEnum>().Where(ChangeEventContext.HasSpecialStrategy).Order(),
            Strategies.Select(static s => s.Event).Distinct().Order());

    /// <summary>
    /// Passes row numbers because Strategy is private and cannot appear in a public signature. The
    /// event name goes along so that a failing case can be recognised.
    /// </summary>
    public static TheoryData<int, string> Table()
    {
        var table = new TheoryData<int, string>();
        for (int i = 0; i < Strategies.Length; i++)
            table.Add(i, Strategies[i].Event);
        return table;
    }

    [Theory, MemberData(nameof(Table))]
    public void Holds_when_the_game_is_so_and_not_for_another_event(int number, string evt)
    {
        var strategy = Strategies[number];
        // Holds builds a fresh leaf on each call, so progress from an earlier judgement cannot
        // leak into the next one.
        Assert.False(Holds(), "nothing has happened");
        strategy.Almost?.Invoke(_world);
        Assert.False(Holds(), "almost");

        // A watcher hears other events too, for the sake of its other conditions.
        var leaf = strategy.Leaf();
        // The second leaf makes the watcher listen for ItemUsed. That event meets it at once, so
        // "done" would be heard if the leaf under test gave way too.
        var heard = _world.Watch([leaf, World.Leaf("""{"event":"ItemUsed"}""")]);
        string item = strategy.Item.Split(',')[0];
        // The item is the right one and the amount is generous, which leaves the event's name as
        // the only reason to refuse it.
        SignalsContext.Dispatch("ItemUsed", item, 100);
        Assert.False(leaf.Check(static l => ChangeEventContext.ChangeEvent(l)), "another event");
        Assert.DoesNotContain("done", heard);

        if (strategy.Make is null)
            SignalsContext.Dispatch(evt, item);
        else
            strategy.Make(_world);
        // Without Make there is no state to ask afterwards, so the watched leaf itself must have
        // been used up by the event. Otherwise a fresh leaf is judged.
        Assert.True(strategy.Make is null ? leaf.IsChecked() : Holds(), "all is done");

        bool Holds() => World.Holds(strategy.Leaf());
    }

    [Theory]
    [InlineData("BankAnyLotPurchased", "lots/small", "BankAnyLotReceived")]
    [InlineData("MiniEventSucceed", "race", "MiniEventExpired")]
    [InlineData("MiniEventExpired", "race", "MiniEventSucceed")]
    public void An_event_about_the_same_thing_is_not_enough(string evt, string item, string other)
    {
        var leaf = World.Leaf($$"""{"event":"{{evt}}","item":"{{item}}"}""");
        // The leaf for the other event is there so that the watcher hears it at all. Its value of
        // 5 keeps it unfinished after a single dispatch.
        _world.Watch([leaf, World.Leaf($$"""{"event":"{{other}}","item":"{{item}}","value":5}""")]);
        SignalsContext.Dispatch(other, item);
        Assert.False(leaf.IsChecked());
        SignalsContext.Dispatch(evt, item);
        Assert.True(leaf.IsChecked());
    }

    [Fact]
    public void An_offer_that_runs_out_unbought_meets_its_condition_before_it_has_ended()
    {
        _world.Offers["sale"] = new() { StateType = OfferStateTypes.Started };
        var heard = _world.Watch([World.Leaf("""{"event":"OfferExpiredNotPurchased","item":"sale"}""")]);
        // The offer is still Started here, a state in which the table expects this condition to
        // fail, so it is the event itself that meets it.
        SignalsContext.Dispatch(EventEnum.OfferExpiredNotPurchased, "sale");
        Assert.Equal(["change", "done"], heard);
    }

    /// <summary>
    /// A range includes its upper end, 20 in 10 to 20, and one written backwards matches nothing,
    /// not even 15 in 20 to 10. Operators that do not apply to numbers fail: "greater" refuses 11
    /// against 10, since the word for that is "more".
    /// </summary>
    [Theory]
    [InlineData("inrange", 10, 20, 20, true)]
    [InlineData("inrange", 10, 20, 21, false)]
    [InlineData("inrange", 20, 10, 15, false)]
    [InlineData("less", 10, 1, 9, true)]
    [InlineData("notequal", 10, 1, 10, false)]
    [InlineData("contains", 10, 1, 10, false)]
    [InlineData("greater", 10, 1, 11, false)]
    public void Statistics_are_compared(string comparison, int value, int end, int actual, bool holds)
    {
        _world.Statistics["wins"] = actual;
        Assert.Equal(holds, World.Holds(World.Leaf($$"""{"event":"GameParam","item":"wins","operator":"{{comparison}}","value":{{value}},"end_value":{{end}}}""")));
    }

    [Fact]
    public void Counts_show_how_much_is_left()
    {
        var bread = World.Leaf("""{"event":"HasResource","item":"resources/bread","value":5}""");
        Give("resources/bread", 3);
        Assert.False(World.Holds(bread));
        // Value is what is still missing: 5 wanted less 3 owned.
        Assert.Equal(2, bread.Value);
        SaveFacade.Inventory.RemoveItem("resources/bread", 3);
        // Judged again with none owned, the same leaf goes back to 5. The count is therefore
        // worked out from the original value each time and not from the 2 left before.
        World.Holds(bread);
        Assert.Equal(5, bread.Value);
    }

    private static void Give(string item, int count) => SaveFacade.Inventory.AddItem(item, new TokenInventoryItem(item, count, ItemTypeEnum.GRIND));

    /// <summary>
    /// The flags completed and expired belong to the quest line, while the quest's own completion
    /// is set in the record. The table needs both: QuestComplete holds for a finished quest, for
    /// one in a finished line, and for quests/cleared, which no record mentions and which is found
    /// through QuestlineOf.
    /// </summary>
    private static void Save(TokenCachedQuest record, bool completed = false, bool expired = false, string quest = "quests/well") =>
        SaveFacade.Quests.SaveQuestLine(Line, new TokenCachedQuestLine { Completed = completed, Expired = expired, Quests = { [quest] = record } });

    /// <summary>
    /// The key in Tasks is the id as text and must agree with Id.
    /// </summary>
    private static TokenCachedQuest Task(int id, bool isCompleted) => new() { Tasks = new() { [$"{id}"] = new() { Id = id, Completed = isCompleted } } };

    /// <summary>
    /// Adds to the stored counts and does not replace them. For ObjectInteractedSucc, 5
    /// interactions with 1 success are not enough for 2, and one more success is. The location is
    /// fixed, so the rows set Place to the same one.
    /// </summary>
    private static void Interact(int count, int successes) => SaveFacade.Locations.IncCachedInteraction("location/forest", "well", count, successes);

    /// <summary>
    /// An event has to be started before it can be completed, so each call plays one whole race. A
    /// win counts for MiniEventSucceed, a loss for MiniEventExpired, and both for
    /// MiniEventCompleted.
    /// </summary>
    private static void EndRace(bool isWon)
    {
        SaveFacade.MiniEvents.WriteStartedEvent(new TokenMiniEvent { Name = "race" }, "");
        SaveFacade.MiniEvents.CompleteEvent("race", isWon);
    }

    /// <summary>
    /// Puts a real window on the screen: the interface is started with the game marked ready, and
    /// only then is the window shown.
    /// </summary>
    private static void Open(World world)
    {
        world.IsReady = true;
        GameInterface.Start();
        InterfaceController.Instance.ShowWindow(Settings.Create());
    }

    /// <summary>
    /// Days run from 1, so 7 covers the whole week and holds whatever day the test is run on, while
    /// 0 leaves a period that is known but has no windows.
    /// </summary>
    private static void SetPeriods(int days) =>
        JConfigTimePeriods.Instance.Periods["now"] = [.. Enumerable.Range(1, days).Select(static day => new TokenTimePeriod { Day = day })];

    /// <param name="Make">Brings the state about that the condition asks for. Without it, only the event itself counts.</param>
    /// <param name="Almost">Something that must not do.</param>
    private sealed record Strategy(string Event, string Item, int Value, Action<World>? Make, Action<World>? Almost = null, string Operator = "")
    {
        /// <summary>
        /// Makes a new leaf on each call, because judging a leaf changes its Value.
        /// </summary>
        public TokenActivationEvent Leaf() => new() { Event = Event, Item = Item, Value = Value, Operator = Operator };
    }
}
