/*
 * Exercises the static SignalsContext: who hears a dispatched event, what a pause does to
 * delivery, and what a new Game leaves of earlier listeners. Listen attaches a recorder to a named
 * signal, the tests dispatch, and _heard holds whatever came through, in order of delivery.
 * Signals and the pause flag are shared statics, so the World is built before any listener is
 * added, and its disposal lifts a pause that a test left on.
 */
namespace Mirel.Tests;

public sealed class BusTests : IDisposable
{
    private readonly World _world = new();
    private readonly List<string> _heard = [];

    public void Dispose() => _world.Dispose();

    [Fact]
    public void An_event_reaches_those_who_listen_for_its_name_or_for_exactly_this()
    {
        Listen("ResourceGained");
        Listen("HasResource");
        Listen("HasResource_resources/coin");
        var call = new CallChecker();
        call.Init("ObjectStateChanged_well|repaired_", () => _heard.Add("call"));

        SignalsContext.Dispatch(EventEnum.ResourceGained, "resources/coin", 5);
        // Two listeners could match this event, but it is recorded once: HasResource reaches the
        // signal that also names the item, not the plain one. That is why the wood below goes
        // unheard.
        SignalsContext.Dispatch(EventEnum.HasResource, "resources/coin", 120, "location/home");
        SignalsContext.Dispatch(EventEnum.HasResource, "resources/wood", 7);
        SignalsContext.Dispatch("resourcegained", "resources/coin");
        SignalsContext.Dispatch("");
        Assert.Equal(["ResourceGained resources/coin  5", "HasResource resources/coin location/home 120"], _heard);

        SignalsContext.Dispatch(EventEnum.ObjectStateChanged, "well|repaired", location: "location/home");
        Assert.Equal(2, _heard.Count);
        // The checked name ends in an underscore with no location after it, so the dispatch from
        // location/home did not fit. These two lines together must bring exactly one call.
        SignalsContext.Dispatch(EventEnum.ObjectStateChanged, "well|repaired");
        SignalsContext.DispatchCall("ObjectStateChanged_well|repaired_");
        Assert.Equal("call", Assert.Single(_heard.Skip(2)));
    }

    [Fact]
    public void What_happens_during_a_pause_comes_once_and_in_order_whatever_listeners_do()
    {
        Listen("TileEntered");
        SignalsContext.GetEventSignalByEvent("TileEntered").AddListener(static (_, item, _, _) =>
        {
            if (item == "2")
                throw new InvalidOperationException("This listener is broken.");
            if (item == "3")
            {
                SignalsContext.Pause = true;
                SignalsContext.Dispatch(EventEnum.TileEntered, "5");
            }
        });
        SignalsContext.Pause = true;
        foreach (string item in new[] { "1", "2", "3", "4" })
            SignalsContext.Dispatch(EventEnum.TileEntered, item);
        Assert.Empty(_heard);

        SignalsContext.Pause = false;
        // Item 2 makes a listener throw, which is logged and does not hold up 3. At 3 the pause
        // returns, so 4 stays queued and 5 lines up behind it.
        Assert.Equal("1 2 3", Items());
        Assert.Contains(_world.Faults, static fault => fault.Contains("This listener is broken."));
        SignalsContext.Pause = false;
        SignalsContext.Pause = false;
        Assert.Equal("1 2 3 4 5", Items());

        string Items() => string.Join(' ', _heard.Select(static text => text.Split(' ')[1]));
    }

    [Fact]
    public void Whoever_has_waited_in_a_former_game_hears_nothing_of_this_one()
    {
        Listen("TileEntered");
        SignalsContext.Pause = true;
        SignalsContext.Dispatch(EventEnum.TileEntered, "1");
        using var next = new Game();
        SignalsContext.Dispatch(EventEnum.TileEntered, "2");
        SignalsContext.Pause = false;
        Assert.Empty(_heard);
    }

    private void Listen(string name) => SignalsContext.GetEventSignalByEvent(name)
        .AddListener((evt, item, location, value) => _heard.Add($"{evt} {item} {location} {value}"));
}
