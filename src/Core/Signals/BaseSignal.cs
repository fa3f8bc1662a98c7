/*
 * Gives signals a common face through which code can listen without knowing the argument types.
 * Listeners are kept in a ListenerList, and a dispatch hands each one the signal itself together
 * with the argument array. Typed signals build on this class and come here after their own
 * listeners.
 */
namespace Kernova.Signals;

public interface IBaseSignal
{
    void Dispatch(object?[]? args);

    void AddListener(Action<IBaseSignal, object?[]?> callback);

    void AddOnce(Action<IBaseSignal, object?[]?> callback);

    void RemoveListener(Action<IBaseSignal, object?[]?> callback);

    List<Type> GetTypes();
}

/// <summary>The untyped side of every signal: its listeners get the arguments as an array.</summary>
public class BaseSignal : IBaseSignal
{
    private readonly ListenerList<Action<IBaseSignal, object?[]?>> _untyped = new();

    /// <summary>
    /// Lets typed signals skip building the array, and boxing their values, when nobody would
    /// receive it.
    /// </summary>
    protected bool HasUntypedListeners => !_untyped.IsEmpty;

    public virtual void Dispatch(object?[]? args) => _untyped.Dispatch((this, args), static (listener, call) => listener(call.Item1, call.args));

    public virtual List<Type> GetTypes() => [];

    public virtual void AddListener(Action<IBaseSignal, object?[]?> callback) => _untyped.Add(callback);

    public virtual void AddOnce(Action<IBaseSignal, object?[]?> callback) => _untyped.AddOnce(callback);

    public virtual void RemoveListener(Action<IBaseSignal, object?[]?> callback) => _untyped.Remove(callback);
}
