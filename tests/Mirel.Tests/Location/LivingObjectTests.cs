/*
 * Tests what happens to location objects without a tap: listeners that wait for calls and events,
 * timers that run on while the game is closed, remarks after a level, and prices that open around
 * the avatar. Most tests describe one lamp in JSON, open it through the shared place, send signals
 * or shift the clock, and then check the state's name, the save or the recorded calls. The clock
 * shift and the neighbours are static, so the constructor sets up the modifiers and Dispose puts
 * the clock back.
 */
using GameCore.Scripting;
using Mirel.Location.Config;
using Scripts.Scripting;

namespace Mirel.Tests.Location;

/// <summary>Objects that leave their states without a tap.</summary>
public sealed class LivingObjectTests : IDisposable
{
    private readonly PlaceUnderTest _place = new();

    /// <summary>
    /// xUnit creates a new instance for each case, so every case begins with fresh modifiers and an
    /// unopened place.
    /// </summary>
    public LivingObjectTests() => LocationNeighbours.Modifiers = new StateModifiers();

    public void Dispose()
    {
        SynchronousDateTime.DebugTimeShift = 0;
        _place.Dispose();
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void The_avatar_repeats_no_remark_about_levels_before_all_have_been_made(bool isWin)
    {
        _place.Walkable(3, 3).Open();
        var heard = new Listener();
        LocationNeighbours.Bubbles = heard;
        // The place's story goes first, and has nothing to tell.
        _ = new ScriptEngine<MirelsScriptCase, MirelOperationsAgregator>();
        var config = JConfigM3Reactions.Instance;
        int count = (isWin ? config.WinPhrases : config.LosePhrases).Count;
        // Two full rounds are played, and each step lasts a little longer than the delay, so that
        // a remark is made before the next level ends.
        for (int i = 0; i < 2 * count; i++)
        {
            M3ResultReaction.Instance.M3LevelComplete("", isWin);
            _place.Step(config.Delay + 0.1f);
        }
        // Each round must use every phrase once. The last check covers the seam: the phrase that
        // ends the first round may not open the second.
        Assert.Equal(count, heard.Said.Take(count).Distinct().Count());
        Assert.Equal(count, heard.Said.Skip(count).Distinct().Count());
        Assert.NotEqual(heard.Said[count - 1], heard.Said[count]);

        // Of this one the place itself has something to tell.
        M3ResultReaction.Instance.SetSkippingLevels(["7"]);
        M3ResultReaction.Instance.M3LevelComplete("7", isWin);
        _place.Step(config.Delay + 0.1f);
        M3ResultReaction.Instance.SetSkippingLevels([]);
        // The count has not grown, so the skipped level brought no remark.
        Assert.Equal(2 * count, heard.Said.Count);
    }

    /// <summary>What is told: an event by its item, or "!" for the call.</summary>
    [Theory]
    [InlineData("""{ "call": "wake", "state": "end" }""", "a!")]
    [InlineData("""{ "activation_events": [{ "event": "TileEntered", "item": "a", "value": 2 }, { "event": "TileEntered", "item": "b" }], "state": "end" }""", "aba")]
    [InlineData("""{ "call": "wake", "activation_events": [{ "event": "TileEntered", "item": "a" }], "state": "end" }""", "!a")]
    [InlineData("""{ "call": "wake", "activation_events": [{ "event": "TileEntered", "item": "a" }], "state": "end" }""", "a!")]
    [InlineData("""[{ "call": "never", "state": "wrong" }, { "activation_events": [{ "event": "TileEntered", "item": "a" }], "state": "end" }]""", "a")]
    [InlineData("""{ "state": "end" }""", "")]
    public void A_listener_waits_for_all_that_it_names_in_any_order(string listener, string told)
    {
        var lamp = Open($$"""{ "state": { "start": { "listener": {{listener}} }, "end": {}, "wrong": {} } }""");
        // The state is checked before each signal, so the lamp may leave "start" with the last one
        // and no sooner. In "aba" the event for "a" has to come twice, and the "b" between them
        // does not disturb its count. With an empty string the loop is passed over: a listener
        // that waits for nothing must have fired on opening.
        for (int i = 0; i < told.Length; i++)
        {
            Assert.Equal("start", lamp.StateName);
            if (told[i] == '!')
                SignalsContext.DispatchCall("wake");
            else
                SignalsContext.Dispatch(EventEnum.TileEntered, $"{told[i]}");
        }
        Assert.Equal("end", lamp.StateName);
        Assert.Empty(_place.Faults);
    }

    /// <summary>Both hear the same call; one has already led out of the state when the other is told.</summary>
    [Theory]
    [InlineData("""{ "call": "wake", "state": "end", "dispatch": [{ "event": "CraftingBegined", "item": "x" }] }""")]
    [InlineData("""{ "state": "end", "dispatch": [{ "event": "CraftingBegined", "item": "x" }] }""")]
    public void Only_the_first_of_several_listeners_counts(string listener)
    {
        // Listening begins before the lamp is opened, because the listener without a call fires
        // during the opening.
        var heard = PlaceUnderTest.Listen(EventEnum.CraftingBegined);
        // The second listener is a copy that leads to "wrong". If it ran too, the state would
        // differ or the event would be heard twice.
        var lamp = Open($$"""{ "state": { "start": { "listener": [{{listener}}, {{listener.Replace("end", "wrong")}}] }, "end": {}, "wrong": {} } }""");
        SignalsContext.DispatchCall("wake");
        Assert.Equal("end", lamp.StateName);
        Assert.Single(heard);
    }

    /// <summary>A scene that the event begins writes the save first, and the game may end in it.</summary>
    [Fact]
    public void No_save_has_a_new_state_without_what_it_brings()
    {
        var lamp = Open("""
            { "state": { "start": { "listener": { "call": "wake", "state": "end", "dispatch": [{ "event": "StartComix" }], "drop": [{ "item": "craft_items/log", "value": 2 }] } }, "end": {} } }
            """);
        var saved = new List<(string, int)>();
        // Notes the state and the number of logs at the very moment of saving, which happens
        // inside the dispatch.
        SaveFacade.Instance.Saved += () => saved.Add((lamp.StateName, SaveFacade.Inventory.CountItem("craft_items/log")));
        var scene = SignalsContext.GetEventSignalByEvent(nameof(EventEnum.StartComix));
        scene.AddListener(Save);
        SignalsContext.DispatchCall("wake");
        // Removed again so that later events no longer cause a save.
        scene.RemoveListener(Save);
        // The new state and both logs must be in place before the event goes out; a save with one
        // but not the other would lose or double the drop after a restart.
        Assert.Equal([("end", 2)], saved);

        static void Save(string evt, string? item, string? location, int value) => SaveFacade.Instance.Save();
    }

    /// <param name="away">Seconds for which the player is gone; negative when the clock was set back meanwhile.</param>
    [Theory]
    [InlineData(0, 3600)]
    [InlineData(1000, 2600)]
    [InlineData(3601, 0)]
    [InlineData(-86400, 3600)]
    public void A_wait_goes_on_while_the_game_does_not_run(int away, int left)
    {
        // "start" has a timer of its own, so the change to "lit" also shows that the longer wait
        // takes the place of the shorter one.
        var lamp = Open("""{ "state": { "start": { "timer": { "time": 5, "state": "lit" } }, "lit": { "timer": { "time": 3600, "visible": true, "state": "end" } }, "end": {} } }""");
        lamp.ChangeState("lit");
        Assert.Equal(lamp.TimerProcessor.EndTime, lamp.TimerProcessor.GetDisplayedEndTime());
        Assert.Equal(lamp.TimerProcessor.EndTime, Assert.Single(_place.Saved.Objects).StateEndTime);

        // Shifting the clock and opening the place again stands for the absence. Of 3600 seconds,
        // 1000 away leave 2600 and 3601 leave none. With the clock set back by a day the wait is
        // held to its full 3600 and does not grow to 90000.
        SynchronousDateTime.DebugTimeShift = away;
        lamp = _place.Open().Find("lamp");
        // The real clock runs on during the test, hence the margin of 60 seconds.
        if (left > 0)
            Assert.InRange(lamp.TimerProcessor.EndTime!.Value - SynchronousDateTime.UtcNowTimeStamp, left - 60, left);
        SynchronousDateTime.DebugTimeShift += left;
        _place.Step();
        _place.Step();
        Assert.Equal("end", lamp.StateName);
        // "end" has no timer, so the save must not keep the old end time.
        Assert.Null(_place.Saved.Objects[0].StateEndTime);
    }

    /// <param name="prices">Kind, cost and distance of each; one stands behind the other. A sign costs nothing.</param>
    [Theory]
    [InlineData(10, "Mob 3 3, Trash 5 1, Trash 8 2", "3 8 5")]
    [InlineData(2, "Trash 8 2, Trash 5 1", "8")]
    [InlineData(6, "Trash 8 2, Trash 5 1", "5")]
    [InlineData(9, "Trash 1 1, Trash 2 1, Trash 3 1, Trash 4 1, QuestObject 9 3", "9 4 3 2")]
    [InlineData(9, "AlwaysExpand 0 9, Trash 3 2, Trash 4 1", "0 4 3")]
    public void Of_the_prices_around_the_avatar_the_most_important_ones_open(int energy, string prices, string open)
    {
        string[] all = prices.Split(", ");
        _place.Kind("lamp");
        for (int i = 0; i < all.Length; i++)
            _place.Put("lamp", 2 * i, 2 * i);
        _place.Open();
        // The price at index i belongs to the object placed as number i, so both lists must keep
        // the same order until the units are sorted.
        var units = all.Select((price, i) => price.Split(' ') is [var kind, var cost, var distance]
            ? new RevealEnergyByAvatar.EnergyUnit(_place.Location.Objects[i], int.Parse(distance), Enum.Parse<RevealEnergyByAvatar.Priority>(kind), int.Parse(cost))
            : throw new FormatException(price)).ToList();
        // GetObjectsToExpand is handed a sorted list. Importance comes first, then the higher
        // cost, even if it is farther away: 8 at distance 2 precedes 5 at distance 1.
        units.Sort();
        // Energy is compared with each price by itself, not with their sum: 10 opens 3, 8 and 5.
        // If none can be paid, the first still opens, as 8 does with an energy of 2. Of five that
        // can be paid, four open and the cheapest stays shut.
        var chosen = RevealEnergyByAvatar.GetObjectsToExpand(units, energy);
        Assert.Equal(open, string.Join(' ', chosen.Select(obj => units.Find(unit => unit.Object == obj)!.Cost)));
    }

    private LocationObject Open(string kind) => _place.Kind("lamp", kind).Put("lamp", 3, 3).Open().Find("lamp");

    /// <summary>
    /// Stands in for the speech bubbles and keeps the texts in the order they were said; speaker
    /// and duration are ignored.
    /// </summary>
    private sealed class Listener : IObjectBubbles
    {
        public List<string> Said { get; } = [];

        public void Say(LocationObject speaker, string text, float seconds) => Said.Add(text);
    }
}
