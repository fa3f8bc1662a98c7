using System.Collections.Concurrent;

namespace Kernova;

/// <summary>What other threads have to tell the developers' tools. It waits until one of them asks: the game itself never does.</summary>
public static class DevThreads
{
    private static readonly ConcurrentQueue<Action> Actions = new();

    public static bool IsMain => MainThread.IsCurrent;

    /// <summary>From any thread.</summary>
    public static void InvokeEditorOnMain(Action action) => Actions.Enqueue(action);

    /// <summary>Runs all that waits. For the frame callback of an open tool.</summary>
    public static void EditorUpdate()
    {
        while (Actions.TryDequeue(out var action))
        {
            try
            {
                action();
            }
            catch (Exception e)
            {
                EngineLog.Error($"Queued main thread action exception: {e.Message}\n{e.StackTrace}");
            }
        }
    }
}
