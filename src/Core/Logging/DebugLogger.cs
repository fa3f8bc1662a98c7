using System.Diagnostics;

namespace Kernova.Logger;

/// <summary>For debug runs: also keeps every message as a record for the debug console.</summary>
[LogHide]
public sealed class DebugLogger(LoggerSettings settings, IEnumerable<ILoggerTarget> targets) : BaseLogger(settings, targets), IDevLogSource
{
    private readonly List<DevLogMessage> _messages = [];

    public event Action<string>? OnLogSended;

    public List<DevLogMessage> GetMessages()
    {
        lock (_messages)
            return [.. _messages];
    }

    public void Clear()
    {
        lock (_messages)
            _messages.Clear();
    }

    protected override void SendMessage(LogLevel level, params object?[] args)
    {
        base.SendMessage(level, args);
        if (args.Length == 0)
            return;
        object? sender = args.Length > 1 && args[0] is not (string or ValueType) ? args[0] : null;
        var segment = args.OfType<LogSegment>().Cast<LogSegment?>().FirstOrDefault();
        string text = string.Join(' ', args.Select(arg => arg is LogSegment ? "" : arg ?? "null"));
        // What an exception says of its way counts before the place that has caught it.
        int thrown = level == LogLevel.EXCEPTION ? text.IndexOf("   at ", StringComparison.Ordinal) : -1;
        var message = new DevLogMessage(
            thrown < 0 ? text : text[..thrown].TrimEnd(), level, segment, sender, stacktrace: new StackTrace(fNeedFileInfo: true),
            additionalStackTrace: thrown < 0 ? null : text[thrown..]);
        lock (_messages)
            _messages.Add(message);
        OnLogSended?.Invoke(text);
    }
}
