using System.Collections.Concurrent;
using System.Diagnostics;

namespace Engine;

/// <summary>
/// The thread that steps the game. Other threads hand it work, which runs at the start of the next frame. Whatever a game
/// has begun reports to that game, and to nobody when it is over.
/// </summary>
public static class MainThread
{
    /// <summary>In milliseconds.</summary>
    private const int Pause = 5;

    private static readonly ConcurrentQueue<(Game? Game, Action Action)> Work = new();

    /// <summary>Goes with tasks and timers to the threads that they run on.</summary>
    private static readonly AsyncLocal<Game?> Sender = new();

    private static int _id = Environment.CurrentManagedThreadId;

    public static bool IsCurrent => Environment.CurrentManagedThreadId == _id;

    public static void Post(Action action) => Work.Enqueue((IsCurrent ? Game.Current : Sender.Value ?? Game.Current, action));

    /// <summary>For the last moments of a game, when no frames come any more: what other threads still bring is heard.</summary>
    /// <param name="longest">In seconds.</param>
    public static void WaitFor(Func<bool> isDone, double longest)
    {
        for (var clock = Stopwatch.StartNew(); !isDone() && clock.Elapsed.TotalSeconds < longest; Thread.Sleep(Pause))
            RunPosted();
    }

    internal static void Claim(Game game) => (_id, Sender.Value) = (Environment.CurrentManagedThreadId, game);

    internal static void RunPosted()
    {
        for (int count = Work.Count; count > 0 && Work.TryDequeue(out var posted); count--)
        {
            if (posted.Game is null || posted.Game == Game.Current)
                EngineLog.Guard(posted.Action);
        }
    }
}
