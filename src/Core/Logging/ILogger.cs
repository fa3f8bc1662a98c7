namespace Kernova.Logger;

public enum LogLevel
{
    VERBOSE,
    DEBUG,
    INFO,
    WARNING,
    ERROR,
    EXCEPTION,
    ASSERT,
}

public interface ILogger
{
    void Verbose(params object?[] args);

    void Debug(params object?[] args);

    void Info(params object?[] args);

    void Warning(params object?[] args);

    void Error(params object?[] args);

    void Exception(Exception? e, params object?[] args);

    /// <summary>The current log file; null when none is written.</summary>
    string? GetLogFilePath();
}

/// <summary>Where finished lines go.</summary>
public interface ILoggerTarget
{
    bool IsLogLevelSupported(LogLevel level);

    void LogInternal(LogLevel level, string message);
}

public sealed class LoggerSettings
{
    /// <summary>Pattern of the time in the file name.</summary>
    public string FileTimeFormat { get; set; } = "";

    public string LogDirPath { get; set; } = "";

    /// <summary>File name with {0} for the time.</summary>
    public string LogFileMask { get; set; } = "";

    /// <summary>Files that remain, the current one included.</summary>
    public int MaxFileLogs { get; set; }

    /// <summary>In bytes.</summary>
    public long MaxFileLength { get; set; } = 8 << 20;

    public bool EnableTime { get; set; } = true;

    public bool TrimTagForConsole { get; set; } = true;
}
