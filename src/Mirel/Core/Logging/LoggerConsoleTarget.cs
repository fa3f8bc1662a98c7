namespace Kernova.Logger;

/// <summary>Prints to the terminal, without the leading tags; warnings and worse go to the error stream.</summary>
public sealed class LoggerConsoleTarget(LoggerSettings settings) : ILoggerTarget
{
    public bool IsLogLevelSupported(LogLevel level) => level != LogLevel.VERBOSE;

    public void LogInternal(LogLevel level, string message)
    {
        var output = level >= LogLevel.WARNING ? Console.Error : Console.Out;
        output.WriteLine(settings.TrimTagForConsole ? TrimStartTags(message) : message);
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
