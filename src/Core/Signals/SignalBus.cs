namespace Kernova.Signals;

/// <summary>Application-wide notices: records, delivered at once to the subscribers of their type.</summary>
public sealed class SignalBus
{
    private readonly Dictionary<Type, Delegate?> _subscribers = [];

    public void Subscribe<T>(Action<T> callback) where T : notnull =>
        _subscribers[typeof(T)] = Delegate.Combine(_subscribers.GetValueOrDefault(typeof(T)), callback);

    /// <summary>Removing a subscription that does not exist is no error.</summary>
    public void Unsubscribe<T>(Action<T> callback) where T : notnull =>
        _subscribers[typeof(T)] = Delegate.Remove(_subscribers.GetValueOrDefault(typeof(T)), callback);

    /// <summary>A subscriber that throws is reported and keeps the notice from nobody else.</summary>
    public void Fire<T>(T signal) where T : notnull
    {
        foreach (var subscriber in Delegate.EnumerateInvocationList((Action<T>?)_subscribers.GetValueOrDefault(typeof(T))))
            EngineLog.Guard((subscriber, signal), static call => call.subscriber(call.signal));
    }
}
