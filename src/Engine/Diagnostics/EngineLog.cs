using System.Diagnostics;

namespace Engine;

public enum LogKind
{
    Info,
    Warning,
    Error,
    Exception,
}

/// <param name="Text">What was printed.</param>
/// <param name="Stack">Where; empty for plain messages.</param>
public readonly record struct LogEntry(string Text, string Stack, LogKind Kind);

/// <summary>What the engine and careless callbacks have to say. Listeners decide where it goes.</summary>
public static class EngineLog
{
    /// <summary>Raised on the thread that logs.</summary>
    public static event Action<LogEntry>? Written;

    /// <summary>Always raised on the main thread: at once for what was logged there, otherwise in the next frame.</summary>
    public static event Action<LogEntry>? WrittenOnMain;

    public static void Info(string text) => Write(new LogEntry(text, "", LogKind.Info));

    public static void Warning(string text) => Write(new LogEntry(text, "", LogKind.Warning));

    public static void Error(string text) => Write(new LogEntry(text, new StackTrace(1).ToString(), LogKind.Error));

    public static void Exception(Exception exception) =>
        Write(new LogEntry($"{exception.GetType().Name}: {exception.Message}", exception.ToString(), LogKind.Exception));

    /// <summary>Calls, and reports an exception in place of passing it on.</summary>
    public static void Guard(Action call)
    {
        try
        {
            call();
        }
        catch (Exception e)
        {
            Exception(e);
        }
    }

    private static void Write(LogEntry entry)
    {
        Written?.Invoke(entry);
        if (Written is null && WrittenOnMain is null && entry.Kind != LogKind.Info)
            Console.Error.WriteLine(entry.Kind == LogKind.Exception ? entry.Stack : entry.Text);
        if (MainThread.IsCurrent)
            WrittenOnMain?.Invoke(entry);
        else if (WrittenOnMain is not null)
            MainThread.Post(() => WrittenOnMain?.Invoke(entry));
    }
}
