/*
 * Keeps the listeners of a signal in two delegate chains, one persistent and one for a single
 * dispatch. Adding or removing a listener goes through Change, which swaps in a whole new chain;
 * Dispatch calls the chain it has read, so such changes don't disturb a running call. The caller
 * supplies the way to invoke a listener with its arguments.
 */
namespace Kernova.Signals;

/// <summary>
/// Persistent and one-shot listeners, each at most once. Adding and removing is safe from any thread; who is added
/// during a dispatch joins it as long as its kind is not being called yet.
/// </summary>
internal sealed class ListenerList<TListener> where TListener : Delegate
{
    private TListener? _persistent;
    private TListener? _once;

    public bool IsEmpty => _persistent is null && _once is null;

    public void Add(TListener listener) => AddTo(ref _persistent, listener);

    public void AddOnce(TListener listener) => AddTo(ref _once, listener);

    public bool Has(TListener listener) => Holds(_persistent, listener);

    public bool HasOnce(TListener listener) => Holds(_once, listener);

    public void Remove(TListener listener) => Change(ref _persistent, listener, Delegate.Remove);

    public void RemoveAll() => _persistent = null;

    public void Dispatch<TArguments>(TArguments arguments, Action<TListener, TArguments> call)
    {
        if (_persistent is { } persistent)
            call(persistent, arguments);
        // Taken out before the call, so a nested dispatch doesn't run these listeners again. If a
        // persistent listener throws, this line is not reached and they stay for the next
        // dispatch.
        if (Interlocked.Exchange(ref _once, null) is not { } once)
            return;
        try
        {
            call(once, arguments);
        }
        catch
        {
            // The whole batch goes back, ahead of newcomers: if A adds C and B then throws, the
            // list becomes A, B, C.
            Change(ref _once, once, static (added, called) => Delegate.Combine(called, added));
            throw;
        }
    }

    private static void AddTo(ref TListener? list, TListener listener)
    {
        if (!Holds(list, listener))
            Change(ref list, listener, Delegate.Combine);
    }

    private static bool Holds(TListener? list, TListener listener)
    {
        foreach (var known in Delegate.EnumerateInvocationList(list))
        {
            // Delegates are equal when target and method match, so a newly made delegate for the
            // same method counts as known.
            if (known == listener)
                return true;
        }
        return false;
    }

    private static void Change(ref TListener? list, TListener listener, Func<Delegate?, Delegate?, Delegate?> change)
    {
        TListener? before;
        // Delegates are immutable, so each round builds a new chain and stores it only if the
        // field still holds the one read. The change function may run several times and must have
        // no side effects.
        do
            before = list;
        while (Interlocked.CompareExchange(ref list, (TListener?)change(before, listener), before) != before);
    }
}
