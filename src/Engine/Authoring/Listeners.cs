using System.Reflection;

namespace Engine;

/// <summary>What <see cref="Listeners"/> and <see cref="Listeners{T}"/> share: calls bound in a template file.</summary>
public abstract class ListenerList
{
    private protected List<BoundCall>? Bound { get; private set; }

    internal void Bind(BoundCall call) => (Bound ??= []).Add(call);

    /// <summary>The copy's calls go to the copied targets.</summary>
    internal static void CopyBound(ListenerList from, ListenerList to)
    {
        if (from?.Bound is null)
            return;
        to.Bound = [.. from.Bound.Select(static call => call with { Target = call.Target.Twin ?? call.Target })];
    }

    private protected void CallBound(object? argument)
    {
        if (Bound is null)
            return;
        foreach (var call in Bound)
            call.Invoke(argument);
    }
}

/// <summary>
/// Calls to make when something happens. Those bound in a template stay; those added by code can be removed, also all at once.
/// A listener that fails does not keep the others from being called.
/// </summary>
public sealed class Listeners : ListenerList
{
    private Action? _added;

    /// <summary>Nobody hears of it.</summary>
    public bool IsEmpty => Bound is null && _added is null;

    public void Add(Action listener) => _added += listener;

    public void Remove(Action listener) => _added -= listener;

    public void Clear() => _added = null;

    public void Invoke()
    {
        CallBound(null);
        foreach (var listener in Delegate.EnumerateInvocationList(_added))
            EngineLog.Guard(listener);
    }
}

/// <inheritdoc cref="Listeners"/>
public sealed class Listeners<T> : ListenerList
{
    private Action<T>? _added;

    public void Add(Action<T> listener) => _added += listener;

    public void Remove(Action<T> listener) => _added -= listener;

    public void Clear() => _added = null;

    public void Invoke(T value)
    {
        CallBound(value);
        foreach (var listener in Delegate.EnumerateInvocationList(_added))
        {
            try
            {
                listener(value);
            }
            catch (Exception e)
            {
                EngineLog.Exception(e);
            }
        }
    }
}

/// <summary>A call written in a template file: <c>#shop.Open</c>, or <c>#shop.Open(3)</c> with a fixed argument.</summary>
internal sealed record BoundCall(Component Target, MethodInfo Method, object? Argument)
{
    public void Invoke(object? value)
    {
        if (Target.IsDestroyed)
            return;
        try
        {
            Method.Invoke(Target, BindingFlags.DoNotWrapExceptions, null, Method.GetParameters().Length == 0 ? null : [Argument ?? value], null);
        }
        catch (Exception e)
        {
            EngineLog.Exception(e);
        }
    }
}
