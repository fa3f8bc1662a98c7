namespace Kernova.Logger;

/// <summary>
/// Where all diagnostics go. Other threads use the ThreadSafe forms. Before the container has created it, warnings
/// and worse go to the engine's log, the rest nowhere.
/// </summary>
[LogHide]
public sealed class Log(ILogger logger, LoggerSettings loggerSettings, IDevLogSource devLogSource) : Inst<Log>
{
    private readonly ILogger _logger = logger;
    private readonly LoggerSettings _loggerSettings = loggerSettings;
    private readonly IDevLogSource _devLogSource = devLogSource;

    public static string GetLogDir => Instance._loggerSettings.LogDirPath;

    /// <summary>Null when no file is written.</summary>
    public static string? GetLogFile => Instance._logger.GetLogFilePath();

    public static IDevLogSource GetDevLogSource => Instance._devLogSource;

    public static void Verbose(params object?[] args) => Instance?._logger.Verbose(args);

    public static void Debug(params object?[] args) => Instance?._logger.Debug(args);

    public static void Info(params object?[] args) => Instance?._logger.Info(args);

    public static void RequiredInfo(params object?[] args) => Info(args);

    public static void Warning(params object?[] args)
    {
        if (Instance is { } log)
            log._logger.Warning(args);
        else
            EngineLog.Warning(string.Join(' ', args));
    }

    public static void Error(params object?[] args)
    {
        if (Instance is { } log)
            log._logger.Error(args);
        else
            EngineLog.Error(string.Join(' ', args));
    }

    public static void Exception(Exception ex, params object?[] args)
    {
        if (Instance is { } log)
            log._logger.Exception(ex, args);
        else
            EngineLog.Error(string.Join(' ', [.. args, ex]));
    }

    public static void DebugThreadSafe(params object?[] args) => Loom.QueueOnMainThread(() => Debug(args));

    public static void InfoThreadSafe(params object?[] args) => Loom.QueueOnMainThread(() => Info(args));

    public static void WarningThreadSafe(params object?[] args) => Loom.QueueOnMainThread(() => Warning(args));

    public static void ErrorThreadSafe(params object?[] args) => Loom.QueueOnMainThread(() => Error(args));
}
