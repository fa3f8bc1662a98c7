namespace Events;

/// <summary>
/// Tells the whole game what has happened:
/// <code>
/// SignalsContext.Dispatch(EventEnum.ResourceGained, "resources/coin", 5);
/// SignalsContext.GetEventSignalByEvent("ResourceGained").AddListener((evt, item, location, value) => ...);
/// </code>
/// Whoever waits for conditions from a config uses an <see cref="EventChecker"/>.
/// </summary>
public static class SignalsContext
{
    private static Listeners _listeners = new();

    /// <summary>Events that ask for something to be done, by name.</summary>
    public static Dictionary<string, ISpecialEventStrategy> SpecialEventStategyMap { get; } = [];

    /// <summary>The scripts of the location hear every event.</summary>
    public static IScriptEvents Scripts { get; set; } = new NoScripts();

    /// <summary>Events wait until the bus goes on. One switch for all: whoever clears it releases everything.</summary>
    public static bool Pause
    {
        get => Current.ArePaused;
        set
        {
            var listeners = Current;
            listeners.ArePaused = value;
            while (!listeners.ArePaused && listeners.DeferredEvents.TryDequeue(out var evt))
                Replay(evt);
        }
    }

    /// <summary>Whoever has waited for something in a former game hears nothing of this one.</summary>
    private static Listeners Current => _listeners.Game == Game.Current ? _listeners : _listeners = new Listeners();

    public static void Dispatch(EventEnum evtEnum, string? item = null, int value = 1, string? location = null) =>
        Dispatch(evtEnum.GetName(), item, value, location);

    public static void Dispatch(TokenActivationEvent token) => Dispatch(token.Event, token.Item, token.Value);

    public static void Dispatch(EventCache evt) => Dispatch(evt.Evt, evt.Item, evt.Value, evt.Location);

    public static void Dispatch(string? evt, string? item = null, int value = 1, string? location = null)
    {
        if (evt is null)
        {
            Log.Error(typeof(SignalsContext), "An event without a name, item =", item);
            return;
        }
        if (Current is { ArePaused: true } waiting)
        {
            waiting.DeferredEvents.Enqueue(new(evt, item, value, location));
            return;
        }
        ProcessSpecialEvents(evt, item);
        FindCall(evt, item, location)?.Dispatch();
        Scripts.ExecuteEvent(evt, item);
        FindSignal(evt, item)?.Dispatch(evt, item, location, value);
    }

    public static void DispatchCall(string? call) => Current.Calls.Find(call)?.Dispatch();

    public static void ProcessSpecialEvents(string evt, string? item)
    {
        if (SpecialEventStategyMap.TryGetValue(evt, out var handler))
            handler.HandleEvent(item);
    }

    /// <param name="evt">For an extended event, the name from <see cref="EventChecker.GetExtendedEventName"/>.</param>
    /// <returns><see cref="EventSignal.NULL"/> for an empty name.</returns>
    public static EventSignal GetEventSignalByEvent(string? evt) => evt.IsFilled() ? Current.Events.GetSignal(evt) : EventSignal.NULL;

    /// <param name="key">Event, item and location, joined by underscores.</param>
    /// <returns><see cref="CallSignal.NULL"/> for an empty key.</returns>
    public static CallSignal GetCallSignalByKey(string? key) => key.IsFilled() ? Current.Calls.GetSignal(key) : CallSignal.NULL;

    /// <summary>Those that waited behind a failing event come all the same.</summary>
    private static void Replay(EventCache evt)
    {
        try
        {
            Dispatch(evt);
        }
        catch (Exception ex)
        {
            Log.Exception(ex, typeof(SignalsContext), "A delayed event failed:", evt);
        }
    }

    private static CallSignal? FindCall(string evt, string? item, string? location)
    {
        Span<char> key = stackalloc char[256];
        return key.TryWrite($"{evt}_{item}_{location}", out int length) ? Current.Calls.Find(key[..length]) : Current.Calls.Find($"{evt}_{item}_{location}");
    }

    private static EventSignal? FindSignal(string evt, string? item)
    {
        if (!EventChecker.IsExtendedEvent(evt))
            return Current.Events.Find(evt);
        Span<char> name = stackalloc char[256];
        return name.TryWrite($"{evt}_{item}", out int length) ? Current.Events.Find(name[..length]) : Current.Events.Find($"{evt}_{item}");
    }

    private sealed class NoScripts : IScriptEvents;

    private sealed class Listeners
    {
        public Game? Game { get; } = Game.Current;

        public SignalsExecFactory<EventSignal> Events { get; } = [];

        public SignalsExecFactory<CallSignal> Calls { get; } = [];

        public Queue<EventCache> DeferredEvents { get; } = [];

        public bool ArePaused { get; set; }
    }
}

/// <summary>Does what an event asks for.</summary>
public interface ISpecialEventStrategy
{
    void HandleEvent(string? item);
}

public interface IScriptEvents
{
    void ExecuteEvent(string evt, string? item) { }
}
