using System.Collections.Concurrent;
using System.Diagnostics;
using System.Reflection;

namespace Kernova.Logger;

/// <summary>One message as the debug console shows it.</summary>
public sealed class DevLogMessage
{
    private static readonly ConcurrentDictionary<Type, LogSegment> TypesSegments = new();
    private static readonly string[] OuterModules = ["System", "Engine"];
    private static long _idsCounter;

    private readonly StackTrace? _stacktrace;
    private readonly string? _additionalStackTrace;
    private List<LogStackFrame>? _logFrames;

    public DevLogMessage(
        string text, LogLevel level, LogSegment? segment = null, object? sender = null, Exception? exception = null,
        StackTrace? stacktrace = null, string? additionalStackTrace = null)
        : this(text, level, DateTime.Now)
    {
        if (exception is not null)
            Text = text.Length == 0 ? exception.Message : text + "\n" + exception.Message;
        _additionalStackTrace = additionalStackTrace ?? exception?.StackTrace;
        _stacktrace = stacktrace;
        Sender = sender;
        Segment = segment ?? SegmentOf(OwnMethods().FirstOrDefault().Method?.DeclaringType);
        Frame = (int)Engine.Time.Frame;
    }

    /// <summary>A message read back from a log file.</summary>
    public DevLogMessage(string text, LogLevel level, DateTime time)
    {
        Id = Interlocked.Increment(ref _idsCounter);
        Text = text;
        Level = level;
        Time = time;
        Frame = (int)Id;
    }

    public long Id { get; }

    public string Text { get; }

    public object? Sender { get; }

    public LogLevel Level { get; }

    public LogSegment Segment { get; }

    /// <summary>Local time.</summary>
    public DateTime Time { get; }

    public int Frame { get; }

    /// <summary>The frames of an exception, then those of the game's code that sent the message.</summary>
    public IReadOnlyList<LogStackFrame> LocalStacktrace => _logFrames ??=
    [
        .. (_additionalStackTrace ?? "").Split('\n').Select(LogStackFrame.Parse).OfType<LogStackFrame>(),
        .. OwnMethods().Select(static (own, index) => new LogStackFrame(own.Frame, own.Method, isPointer: index == 0)),
    ];

    /// <summary>The innermost unbroken piece of own code.</summary>
    private IEnumerable<(StackFrame Frame, MethodBase Method)> OwnMethods() => (_stacktrace?.GetFrames() ?? [])
        .Select(static frame => (Frame: frame, Method: frame.GetMethod()!))
        .Where(static frame => frame.Method is not null)
        .SkipWhile(static frame => !IsOwn(frame.Method))
        .TakeWhile(static frame => IsOwn(frame.Method));

    private static bool IsOwn(MethodBase method) =>
        !OuterModules.Contains(method.DeclaringType?.Namespace?.Split('.')[0])
        && !method.IsDefined(typeof(LogHideAttribute))
        && method.DeclaringType?.IsDefined(typeof(LogHideAttribute)) != true;

    private static LogSegment SegmentOf(Type? type) => type is null
        ? LogSegment.none
        : TypesSegments.GetOrAdd(type, static t => t.GetCustomAttribute<LogSegmentAttribute>()?.Segment ?? LogSegment.none);
}
