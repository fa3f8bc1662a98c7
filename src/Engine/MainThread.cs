using System.Collections.Concurrent;

namespace Engine;

/// <summary>The thread that steps the game. Other threads hand it work, which runs at the start of the next frame.</summary>
public static class MainThread
{
    private static readonly ConcurrentQueue<Action> Work = new();
    private static int _id = Environment.CurrentManagedThreadId;

    public static bool IsCurrent => Environment.CurrentManagedThreadId == _id;

    public static void Post(Action action) => Work.Enqueue(action);

    internal static void Claim() => _id = Environment.CurrentManagedThreadId;

    internal static void RunPosted()
    {
        for (int count = Work.Count; count > 0 && Work.TryDequeue(out var action); count--)
            EngineLog.Guard(action);
    }
}
