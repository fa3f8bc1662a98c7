namespace Kernova;

/// <summary>The main thread as the developer tools see it.</summary>
public static class DevThreads
{
    public static bool IsMain => MainThread.IsCurrent;

    public static void InvokeEditorOnMain(Action action) => MainThread.Post(action);
}
