/*
 * Offers signals with zero to four typed arguments, whose listeners live in the ListenerList of
 * TypedSignal. A typed Dispatch passes its arguments to that list as one value, then turns to the
 * inherited Dispatch, which serves the untyped listeners. Calling the untyped Dispatch directly
 * reaches only the untyped listeners. Listeners run on the calling thread, before Dispatch
 * returns.
 */
namespace Kernova.Signals;

/// <summary>
/// What the owner of an event exposes. Dispatching calls the persistent listeners, then the one-shot ones, then the
/// untyped ones. An exception of a listener ends the dispatch and reaches the dispatcher.
/// </summary>
public abstract class TypedSignal<TListener> : BaseSignal where TListener : Delegate
{
    private protected ListenerList<TListener> Listeners { get; } = new();

    public void AddListener(TListener callback) => Listeners.Add(callback);

    /// <summary>For the next dispatch only.</summary>
    public void AddOnce(TListener callback) => Listeners.AddOnce(callback);

    public bool HasListener(TListener callback) => Listeners.Has(callback);

    public bool HasOnceListener(TListener callback) => Listeners.HasOnce(callback);

    /// <summary>One-shot listeners stay.</summary>
    public void RemoveListener(TListener callback) => Listeners.Remove(callback);

    /// <inheritdoc cref="RemoveListener(TListener)"/>
    public void RemoveAllListeners() => Listeners.RemoveAll();
}

public class Signal : TypedSignal<Action>
{
    public void Dispatch()
    {
        Listeners.Dispatch(0, static (listener, _) => listener());
        // Resolves to the inherited overload. With no arguments to pack, checking for untyped
        // listeners first would spare no array.
        Dispatch(null);
    }
}

public class Signal<T> : TypedSignal<Action<T>>
{
    public override List<Type> GetTypes() => [typeof(T)];

    public void Dispatch(T a)
    {
        Listeners.Dispatch(a, static (listener, a) => listener(a));
        // Asked only after the typed listeners have run, so an untyped listener that one of them
        // adds still gets this event. With T as int, Dispatch(7) hands it an array holding the
        // boxed 7.
        if (HasUntypedListeners)
            base.Dispatch([a]);
    }
}

public class Signal<T, U> : TypedSignal<Action<T, U>>
{
    public override List<Type> GetTypes() => [typeof(T), typeof(U)];

    public void Dispatch(T a, U b)
    {
        // The tuple carries both arguments through the list's single parameter, so the lambda can
        // be static and capture nothing.
        Listeners.Dispatch((a, b), static (listener, args) => listener(args.a, args.b));
        if (HasUntypedListeners)
            base.Dispatch([a, b]);
    }
}

public class Signal<T, U, V> : TypedSignal<Action<T, U, V>>
{
    public override List<Type> GetTypes() => [typeof(T), typeof(U), typeof(V)];

    public void Dispatch(T a, U b, V c)
    {
        Listeners.Dispatch((a, b, c), static (listener, args) => listener(args.a, args.b, args.c));
        if (HasUntypedListeners)
            base.Dispatch([a, b, c]);
    }
}

public class Signal<T, U, V, W> : TypedSignal<Action<T, U, V, W>>
{
    /// <summary>
    /// The types stand in the order of Dispatch's parameters, so each entry describes the element
    /// at the same index of the untyped array.
    /// </summary>
    public override List<Type> GetTypes() => [typeof(T), typeof(U), typeof(V), typeof(W)];

    public void Dispatch(T a, U b, V c, W d)
    {
        Listeners.Dispatch((a, b, c, d), static (listener, args) => listener(args.a, args.b, args.c, args.d));
        if (HasUntypedListeners)
            base.Dispatch([a, b, c, d]);
    }
}
