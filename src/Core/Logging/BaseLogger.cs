using System.Globalization;
using System.Text;

namespace Kernova.Logger;

/// <summary>Makes one line of each call and hands it to the targets. What the engine reports goes the same way.</summary>
[LogHide]
public abstract class BaseLogger : ILogger, IDisposable
{
    [ThreadStatic]
    private static bool _isSending;

    /// <summary>The line comes from the engine, which has printed it already.</summary>
    [ThreadStatic]
    private static bool _isPrinted;

    private readonly LoggerSettings _settings;
    private readonly ILoggerTarget[] _targets;

    protected BaseLogger(LoggerSettings settings, IEnumerable<ILoggerTarget> targets)
    {
        _settings = settings;
        _targets = [.. targets];
        EngineLog.Written += HandleEngineLog;
    }

    public virtual void Verbose(params object?[] args) => SendMessage(LogLevel.VERBOSE, args);

    public virtual void Debug(params object?[] args) => SendMessage(LogLevel.DEBUG, args);

    public virtual void Info(params object?[] args) => SendMessage(LogLevel.INFO, args);

    public virtual void Warning(params object?[] args) => SendMessage(LogLevel.WARNING, args);

    public virtual void Error(params object?[] args) => SendMessage(LogLevel.ERROR, args);

    public virtual void Exception(Exception? e, params object?[] args)
    {
        try
        {
            ArgumentNullException.ThrowIfNull(e);
            // With its causes, where it has any.
            SendMessage(LogLevel.EXCEPTION, ["(Log.Exception)", e.Message, "\n", .. args, "\n", e.InnerException is null ? e.StackTrace : e]);
        }
        catch (Exception failure)
        {
            SendMessage(LogLevel.EXCEPTION, $"Exception while getting stack trace of an exception: {failure.Message}\n{e}");
        }
    }

    public void Dispose() => EngineLog.Written -= HandleEngineLog;

    public string? GetLogFilePath() => _targets.OfType<LoggerFileTarget>().FirstOrDefault()?.GetWritablePath();

    protected virtual void SendMessage(LogLevel level, params object?[] args)
    {
        string line = CreateLogMessageByType(level, args);
        _isSending = true;
        foreach (var target in _targets)
        {
            if (target.IsLogLevelSupported(level) && !(_isPrinted && target is LoggerConsoleTarget))
                target.LogInternal(level, line);
        }
        _isSending = false;
    }

    /// <summary>"[INFO] [03/07/2019 14:05:09] Loaded 5".</summary>
    protected string CreateLogMessageByType(LogLevel level, params object?[] args)
    {
        var line = new StringBuilder();
        line.Append('[').Append(level).Append("] ");
        if (_settings.EnableTime)
            line.Append(CultureInfo.InvariantCulture, $"[{DateTime.UtcNow:MM/dd/yyyy HH:mm:ss}]");
        foreach (object? arg in args)
            line.Append(' ').Append(arg ?? "null");
        return line.ToString();
    }

    /// <summary>What the console target has just printed comes back here and is left out.</summary>
    private void HandleEngineLog(LogEntry entry)
    {
        if (_isSending)
            return;
        var level = entry.Kind switch
        {
            LogKind.Info => LogLevel.VERBOSE,
            LogKind.Warning => LogLevel.WARNING,
            LogKind.Error => LogLevel.ERROR,
            LogKind.Assert => LogLevel.ASSERT,
            _ => LogLevel.EXCEPTION,
        };
        _isPrinted = true;
        if (entry.Kind == LogKind.Info)
            SendMessage(level, entry.Text);
        else
            SendMessage(level, entry.Text, "\n" + entry.Stack);
        _isPrinted = false;
    }
}

/// <summary>For players: no DEBUG lines, and errors tell where they come from.</summary>
public sealed class ReleaseLogger(LoggerSettings settings, IEnumerable<ILoggerTarget> targets) : BaseLogger(settings, targets)
{
    public override void Debug(params object?[] args) { }

    public override void Error(params object?[] args) => SendMessage(LogLevel.ERROR, [.. args, "\n", Environment.StackTrace]);
}
