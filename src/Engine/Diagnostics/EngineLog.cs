using System.Diagnostics;

namespace Engine;

public enum LogKind
{
    Error,
    Assert,
    Warning,
    Info,
    Exception,
}

/// <param name="Text">What was printed.</param>
/// <param name="Stack">Where; empty for plain messages.</param>
public readonly record struct LogEntry(string Text, string Stack, LogKind Kind);

/// <summary>What the engine, the game and careless callbacks have to say. It goes to the console and to the listeners.</summary>
public static class EngineLog
{
    /// <summary>Raised on the thread that logs.</summary>
    public static event Action<LogEntry>? Written;

    /// <summary>Always raised on the main thread: at once for what was logged there, otherwise in the next frame.</summary>
    public static event Action<LogEntry>? WrittenOnMain;

    /// <summary>
    /// The least important kind that the console shows; nothing at all when null. With <c>--verbose</c> on the command line
    /// it shows everything, each touch and key included.
    /// </summary>
    public static LogKind? ConsoleLevel { get; set; } =
        CommandLine.Has("--verbose") ? LogKind.Info : LogKind.Warning;

    public static void Info(string text) => Write(text, LogKind.Info);

    public static void Warning(string text) => Write(text, LogKind.Warning);

    public static void Error(string text) => Write(text, LogKind.Error);

    public static void Exception(Exception exception) =>
        Write(new LogEntry($"{exception.GetType().Name}: {exception.Message}", exception.ToString(), LogKind.Exception));

    public static void Write(string text, LogKind kind) =>
        Write(new LogEntry(text, kind is LogKind.Error or LogKind.Exception ? new StackTrace(1).ToString() : "", kind));

    /// <summary>Calls, and reports an exception in place of passing it on.</summary>
    public static void Guard(Action call) => Guard(call, static c => c());

    /// <summary>The same without a new delegate: <c>Guard(component, static c =&gt; c.OnEnabled())</c>.</summary>
    public static void Guard<T>(T target, Action<T> call)
    {
        try
        {
            call(target);
        }
        catch (Exception e)
        {
            Exception(e);
        }
    }

    private static void Write(LogEntry entry)
    {
        Print(entry);
        Written?.Invoke(entry);
        if (MainThread.IsCurrent)
            WrittenOnMain?.Invoke(entry);
        else if (WrittenOnMain is not null)
            MainThread.Post(() => WrittenOnMain?.Invoke(entry));
    }

    private static void Print(LogEntry entry)
    {
        if (entry.Kind == LogKind.Exception && ConsoleLevel is not null)
            Print(entry.Stack);
        else if (entry.Kind <= ConsoleLevel)
            Print(entry.Text);
    }

    /// <summary>For everything that goes to the console. The terminal may be gone, or a file on a full disk take its place.</summary>
    public static void Print(string line)
    {
        try
        {
            Console.Error.WriteLine(line);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ObjectDisposedException)
        {
        }
    }
}
