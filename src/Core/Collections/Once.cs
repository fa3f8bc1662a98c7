namespace Kernova.Extensions;

/// <summary>For callbacks that come once, however often their moment does.</summary>
public static class Once
{
    /// <summary>Whoever is told may already begin to wait for the next time.</summary>
    public static void Tell(ref Action? waiting)
    {
        var callback = waiting;
        waiting = null;
        callback?.Invoke();
    }

    /// <inheritdoc cref="Tell(ref Action?)"/>
    public static void Tell<T>(ref Action<T>? waiting, T answer)
    {
        var callback = waiting;
        waiting = null;
        callback?.Invoke(answer);
    }
}
