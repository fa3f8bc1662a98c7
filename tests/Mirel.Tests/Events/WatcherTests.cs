/*
 * Follows EventChecker from the first event to the last: which events count, how progress survives
 * a save, and how time alone can meet a condition. A checker works directly on the list it is
 * given, lowering values and removing what is met; it reports "change" for progress and "done"
 * once the list is empty. World.Watch records both words in order. The last test covers
 * AvailabilityChecker, which builds a start and an end out of such conditions.
 */
using Kernova.TimerSystem;
using Newtonsoft.Json;

namespace Mirel.Tests;

public sealed class WatcherTests : IDisposable
{
    private readonly World _world = new();

    public void Dispose()
    {
        // The shift is static and would otherwise move the clock of later tests.
        SynchronousDateTime.DebugTimeShift = 0;
        _world.Dispose();
    }

    /// <summary>
    /// Amounts are subtracted for matching items whatever their case: 10 - 4 - 3 leaves 3. The rest
    /// stops at 0, but a negative amount raises it, even above the start: 3 - 1 + 1 + 1 is 4.
    /// QuestComplete is not counted down, so one match finishes it. A location is compared only if
    /// the condition names one.
    /// </summary>
    [Theory]
    [InlineData("ResourceGained coin 10", "ResourceGained wood 9; ResourceGained coin 4; ResourceGained COIN 3", 3)]
    [InlineData("ResourceGained coin 10", "ResourceGained coin 4; ResourceGained coin 11", 0)]
    [InlineData("Accumulate win 3", "Accumulate win 1; Accumulate win -1; Accumulate win -1", 4)]
    [InlineData("QuestComplete well 3", "QuestComplete mill 1; QuestComplete well 1", 0)]
    [InlineData("TileEntered 3/4 1 forest", "TileEntered 3/4 1 home; TileEntered 3/4 1", 1)]
    [InlineData("TileEntered 3/4 1 forest", "TileEntered 3/4 1 forest", 0)]
    [InlineData("TileEntered 3/4 1", "TileEntered 3/4 1 home", 0)]
    public void Events_count_for_conditions_that_they_match(string condition, string events, int left)
    {
        var (evt, item, value, location) = Read(condition);
        var leaf = new TokenActivationEvent { Event = evt, Item = item, Value = value, Location = location };
        var heard = _world.Watch([leaf]);
        foreach (string happened in events.Split("; "))
        {
            (evt, item, value, location) = Read(happened);
            SignalsContext.Dispatch(evt, item, value, location);
        }
        Assert.Equal(left, leaf.Value);
        Assert.Equal(left == 0 ? 1 : 0, heard.Count(static text => text == "done"));

        static (string, string, int, string?) Read(string text) =>
            text.Split(' ') is var words ? (words[0], words[1], int.Parse(words[2]), words.ElementAtOrDefault(3)) : default;
    }

    [Fact]
    public void The_rest_goes_on_after_a_restart()
    {
        List<TokenEvent> left = [World.Leaf("""{"event":"A"}"""), World.Read<TokenEvent>("""{"and":[{"event":"B","value":3},{"event":"C"}]}""")];
        var heard = _world.Watch(left);
        SignalsContext.Dispatch("A");
        SignalsContext.Dispatch("B");
        SignalsContext.Dispatch("A");
        // The second A changes nothing, because its condition has already left the list.
        Assert.Equal(["change", "change"], heard);

        left = World.Read<List<TokenEvent>>(JsonConvert.SerializeObject(left));
        // The first watcher still listens, but it holds the old list and the old record, so it
        // cannot touch these.
        heard = _world.Watch(left);
        SignalsContext.Dispatch("C");
        SignalsContext.Dispatch("B", value: 2);
        SignalsContext.Dispatch("B");
        Assert.Equal(["change", "change", "done"], heard);
        Assert.Empty(left);
    }

    [Fact]
    public void A_callback_may_end_the_waiting_or_bring_the_last_event_itself()
    {
        int done = 0;
        var stopped = new EventChecker();
        // CleanUp is passed as the change callback, which runs before the end is reported. The
        // last condition is met, yet done must stay at 0.
        stopped.Init([World.Leaf("""{"event":"A"}""")], () => done++, stopped.CleanUp);
        SignalsContext.Dispatch("A");
        Assert.Equal(0, done);

        var eager = new EventChecker();
        // B is dispatched while A is still being handled, so the list runs empty inside the nested
        // event. Completion must still be reported once and not again on the way out.
        eager.Init([World.Leaf("""{"event":"A"}"""), World.Leaf("""{"event":"B"}""")], () => done++, static () => SignalsContext.Dispatch("B"));
        SignalsContext.Dispatch("A");
        Assert.Equal(1, done);
    }

    [Fact]
    public void A_moment_comes_by_itself_and_moves_with_what_it_counts_from()
    {
        int now = SynchronousDateTime.UtcNowTimeStamp;
        _world.Statistics["last_buy"] = now - 2000;
        var heard = _world.Watch([World.Leaf("""{"event":"GameTimeSinceParam","item":"last_buy","value":3600,"operator":"moreequal"}""")]);
        _world.Statistics["last_buy"] = now - 1000;
        // Tells the watcher that its starting point has moved. The moment was 1600 seconds away
        // and is now 2600.
        SignalsContext.Dispatch(EventEnum.GameTimeSinceParam, "last_buy");

        // This passes the old moment but not the new one; the next 1000 seconds make 2700 and
        // reach it without any event.
        Pass(1700);
        Assert.Empty(heard);
        Pass(1000);
        Assert.Equal(["change", "done"], heard);

        heard = _world.Watch([World.Leaf($$"""{"event":"GameTimeParam","item":"unix_time","value":{{SynchronousDateTime.UtcNowTimeStamp + 500}},"operator":"more"}""")]);
        // At exactly 500 the time equals the value, which "more" does not accept; one second later
        // it does.
        Pass(500);
        Assert.Empty(heard);
        Pass(1);
        Assert.Equal(["change", "done"], heard);

        static void Pass(int seconds)
        {
            SynchronousDateTime.DebugTimeShift += seconds;
            TimerContext.Instance.Check();
        }
    }

    [Fact]
    public void Something_is_there_between_its_start_and_its_end()
    {
        var token = World.Read<TokenAvailability>("""{"start":[{"event":"A"}],"end":[{"event":"B"}]}""");
        Assert.True(token.IsNotStartedNotEnded);
        var states = new List<bool>();
        _ = new AvailabilityChecker(token, states.Add);
        foreach (string evt in new[] { "B", "A", "A", "B", "A" })
            SignalsContext.Dispatch(evt);
        // The first B already meets the end, so the A that follows can no longer start anything.
        // Only the initial false is reported.
        Assert.Equal([false], states);

        states.Clear();
        _ = new AvailabilityChecker(World.Read<TokenAvailability>("""{"start":[{"event":"A"}],"end":[{"event":"B"}]}"""), states.Add);
        SignalsContext.Dispatch("A");
        SignalsContext.Dispatch("B");
        Assert.Equal([false, true, false], states);
        Assert.False(new TokenAvailability().Check());
    }
}
