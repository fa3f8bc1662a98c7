namespace Core.Tests;

public sealed class SignalTests
{
    private readonly List<string> _calls = [];

    [Fact]
    public void Listeners_are_called_in_order_and_one_shot_ones_once()
    {
        var signal = new Signal<int>();
        Action<int> persistent = x => _calls.Add($"P{x}");
        Action<int> once = x => _calls.Add($"O{x}");
        signal.AddOnce(once);
        signal.AddOnce(persistent);
        signal.AddListener(persistent);
        signal.AddListener(persistent);
        signal.AddListener((sender, args) => _calls.Add($"U{args!.Single()}"));
        signal.RemoveListener(once);

        signal.Dispatch(1);
        signal.Dispatch(2);
        signal.RemoveAllListeners();
        signal.Dispatch(3);

        Assert.Equal(["P1", "O1", "P1", "U1", "P2", "U2", "U3"], _calls);
    }

    [Fact]
    public void A_one_shot_listener_added_while_they_are_called_waits_for_the_next_dispatch()
    {
        var signal = new Signal();
        signal.AddOnce(() => signal.AddOnce(() => _calls.Add("later")));
        signal.Dispatch();
        Assert.Empty(_calls);
        signal.Dispatch();
        signal.Dispatch();
        Assert.Equal(["later"], _calls);
    }

    [Fact]
    public void One_shot_listeners_survive_an_exception()
    {
        var signal = new Signal();
        bool broken = true;
        signal.AddOnce(() => _calls.Add("first"));
        signal.AddOnce(() =>
        {
            if (broken)
                throw new IOException();
        });
        Assert.Throws<IOException>(signal.Dispatch);
        broken = false;
        signal.Dispatch();
        signal.Dispatch();
        Assert.Equal(["first", "first"], _calls);
    }

    [Fact]
    public void Events_reach_the_listeners_of_their_type()
    {
        var dispatcher = new EventDispatcher<GameEvent>();
        Action<GameEvent> listener = evt => _calls.Add($"{evt.Type}:{evt.Data}");
        dispatcher.AddListener("won", listener);
        dispatcher.AddListener("lost", listener);
        dispatcher.AddListener("", listener);
        dispatcher.Dispatch(new GameEvent("won", 1));
        dispatcher.Dispatch(new GameEvent("unknown", 2));
        dispatcher.Dispatch(new GameEvent("", 3));
        dispatcher.RemoveListener("won", listener);
        dispatcher.Dispatch(new GameEvent("won", 4));
        dispatcher.Dispatch(new GameEvent("lost", 5));
        dispatcher.RemoveAllListeners();
        dispatcher.Dispatch(new GameEvent("lost", 6));
        Assert.Equal(["won:1", "lost:5"], _calls);
    }

    [Fact]
    public void The_bus_reaches_all_subscribers_of_a_record()
    {
        using var stage = new Stage();
        var bus = new SignalBus();
        Action<UserIdUpdatedSignal> listener = signal => _calls.Add(signal.UserId);
        bus.Unsubscribe(listener);
        bus.Subscribe<UserIdUpdatedSignal>(_ => throw new IOException());
        bus.Subscribe(listener);
        bus.Fire(new UserIdUpdatedSignal("me"));
        bus.Fire(new UserEmailUpdatedSignal("nobody listens"));
        bus.Unsubscribe(listener);
        bus.Fire(new UserIdUpdatedSignal("you"));
        Assert.Equal(["me"], _calls);
    }

    [Fact]
    public void The_first_handler_that_accepts_gets_the_no_internet_notice()
    {
        var bus = new SignalBus();
        _ = new NoInternetHandler([new Handler("loading", _calls, typeof(string)), new Handler("default", _calls, null)], bus);
        bus.Fire(new NoInternetSignal(typeof(int), InternetErrorCode.NotReachable, () => { }));
        bus.Fire(new NoInternetSignal(typeof(string), InternetErrorCode.NotReachable, () => { }));
        Assert.Equal(["default", "loading"], _calls);
    }

    private sealed class Handler(string name, List<string> calls, Type? only) : INoInternetSignalHandler
    {
        public bool CanHandle(NoInternetSignal signal) => only is null || signal.Sender == only;

        public void OnNoInternetSignal(NoInternetSignal signal) => calls.Add(name);
    }
}
