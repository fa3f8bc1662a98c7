namespace Events;

/// <summary>Calls those who listen for one event: with its name, item, location and value.</summary>
public sealed class EventSignal : Signal<string, string?, string?, int>
{
    /// <summary>Stands for no signal; never dispatched.</summary>
    public static readonly EventSignal NULL = new();
}

/// <summary>Calls those who listen for one exact combination of event, item and location.</summary>
public sealed class CallSignal : Signal
{
    /// <inheritdoc cref="EventSignal.NULL"/>
    public static readonly CallSignal NULL = new();
}
