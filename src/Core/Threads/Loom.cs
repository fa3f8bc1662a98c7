using System.Collections.Concurrent;

namespace Kernova.Utils;

/// <summary>The way back to the main thread, and the home of routines that have no scene object of their own.</summary>
public sealed class Loom : MBSingleton<Loom>
{
    private static readonly ConcurrentQueue<(Game Game, IEnumerator<Wait> Routine)> Routines = new();

    /// <summary>Runs the action in the next frame. From any thread.</summary>
    public static void QueueOnMainThread(Action action) => MainThread.Post(action);

    /// <summary>Starts the routine in the next frame that steps this component. From any thread.</summary>
    public static void QueueOnMainThread(IEnumerator<Wait> routine)
    {
        Routines.Enqueue((Game.Current, routine));
        if (!HasInstance())
            MainThread.Post(static () => GetInstance());
    }

    /// <summary>Runs the action on the main thread after a time, unless the game is over by then; without a time at once, on the calling thread.</summary>
    public static ITimer? DelayCall(Action? action, long timeMs)
    {
        if (timeMs <= 0)
        {
            action?.Invoke();
            return null;
        }
        ITimer? timer = null;
        var game = Game.Current;
        timer = Time.Clock.CreateTimer(
            _ =>
            {
                if (action is not null)
                    QueueOnMainThread(() =>
                    {
                        if (Game.Current == game)
                            action();
                    });
                timer?.Dispose();
            },
            null, TimeSpan.FromMilliseconds(timeMs), Timeout.InfiniteTimeSpan);
        return timer;
    }

    /// <inheritdoc cref="DelayCall(Action?, long)"/>
    public static ITimer? DelayCall(Action? action, float timeSeconds) => DelayCall(action, (long)(timeSeconds * 1000));

    /// <summary>Runs the action at the end of the frame that comes next to the dispatcher; at once when no game runs.</summary>
    public static void CallInNextFrame(Action? action)
    {
        if (Game.Current is { HasQuit: false })
            QueueOnMainThread(AtEndOfFrame(action));
        else
            action?.Invoke();
    }

    protected override void OnFrame()
    {
        while (Routines.TryDequeue(out var queued))
        {
            // One that a game has left behind is not for the next.
            if (queued.Game == Game.Current)
                StartRoutine(queued.Routine);
        }
    }

    private static IEnumerator<Wait> AtEndOfFrame(Action? action)
    {
        yield return Wait.EndOfFrame;
        action?.Invoke();
    }
}
