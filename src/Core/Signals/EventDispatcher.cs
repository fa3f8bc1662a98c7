/*
 * Routes events to listeners by the text in the event's Type, with one Signal for each type. Only
 * AddListener creates a signal; removing and dispatching look one up and do nothing for an unknown
 * type. Emptied signals stay in the factory, ready for new listeners.
 */
namespace Kernova.Signals;

/// <summary>Listeners by event type.</summary>
public class EventDispatcher<T> : ToStringWithFlags where T : GameEvent
{
    private readonly SignalsExecFactory<Signal<T>> _signals = [];

    public void AddListener(string? type, Action<T> callBack)
    {
        if (type.IsFilled())
            _signals.GetSignal(type).AddListener(callBack);
    }

    public void RemoveListener(string? type, Action<T> callBack) => _signals.Dispatch(type, signal => signal.RemoveListener(callBack));

    /// <summary>Removes one listener from all event types, or all listeners.</summary>
    public void RemoveAllListeners(Action<T>? callBack = null)
    {
        // Removing listeners leaves the factory's dictionary itself unchanged, so it can be
        // enumerated meanwhile.
        foreach (var signal in _signals)
        {
            if (callBack is null)
                signal.RemoveAllListeners();
            else
                signal.RemoveListener(callBack);
        }
    }

    public void Dispatch(T evt) => _signals.Dispatch(evt.Type, signal => signal.Dispatch(evt));
}
