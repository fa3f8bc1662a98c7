namespace Kernova.Logger;

/// <summary>Prints to the engine's log, without the leading tags.</summary>
[LogHide]
public sealed class LoggerConsoleTarget(LoggerSettings settings) : ILoggerTarget
{
    public bool IsLogLevelSupported(LogLevel level) => level != LogLevel.VERBOSE;

    public void LogInternal(LogLevel level, string message)
    {
        var kind = level switch
        {
            LogLevel.VERBOSE or LogLevel.DEBUG or LogLevel.INFO => LogKind.Info,
            LogLevel.WARNING => LogKind.Warning,
            LogLevel.ASSERT => LogKind.Assert,
            _ => LogKind.Error,
        };
        EngineLog.Write(settings.TrimTagForConsole ? TrimStartTags(message) : message, kind);
    }

    /// <summary>The message without its leading bracketed tags and blanks; at least its last character stays.</summary>
    public static string TrimStartTags(string message)
    {
        bool inTag = false;
        int start = 0;
        for (; start < message.Length - 1; start++)
        {
            char c = message[start];
            if (c == '[')
                inTag = true;
            else if (inTag)
                inTag = c != ']';
            else if (!char.IsWhiteSpace(c))
                break;
        }
        return message[start..];
    }
}
