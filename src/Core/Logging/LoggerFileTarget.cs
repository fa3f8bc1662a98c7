using System.Text;

namespace Kernova.Logger;

/// <summary>
/// One file a run, opened and closed for each line, so that all lines before a crash are on disk. One that gets too large
/// is followed by another. Only the newest files of the folder remain. A file that cannot be written costs its lines,
/// never the game.
/// </summary>
public sealed class LoggerFileTarget(LoggerSettings settings) : ILoggerTarget
{
    private readonly string _firstPath = Path.Combine(
        settings.LogDirPath, string.Format(settings.LogFileMask, DateTime.Now.ToString(settings.FileTimeFormat)));
    private readonly Lock _writing = new();
    private bool _isFolderReady;
    private int _number = 1;

    public string DirPath => settings.LogDirPath;

    public string GetWritablePath() => _number == 1
        ? _firstPath
        : Path.Combine(DirPath, $"{Path.GetFileNameWithoutExtension(_firstPath)}_{_number}{Path.GetExtension(_firstPath)}");

    public bool IsLogLevelSupported(LogLevel level) => true;

    public void LogInternal(LogLevel level, string message)
    {
        string text = "\n" + message;
        if (level == LogLevel.ERROR)
            text += "\n" + Environment.StackTrace;
        lock (_writing)
        {
            try
            {
                PrepareFolder();
                File.AppendAllText(GetWritablePath(), text, Encoding.UTF8);
                if (new FileInfo(GetWritablePath()).Length > settings.MaxFileLength)
                    (_number, _isFolderReady) = (_number + 1, false);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException or NotSupportedException)
            {
            }
        }
    }

    private void PrepareFolder()
    {
        if (_isFolderReady)
            return;
        Directory.CreateDirectory(DirPath);
        _isFolderReady = true;
        DeleteOldLogs();
    }

    /// <summary>The next file of this run comes on top of those that remain.</summary>
    private void DeleteOldLogs()
    {
        if (settings.MaxFileLogs < 1)
            return;
        var newestFirst = new DirectoryInfo(DirPath).GetFiles().OrderByDescending(file => file.LastWriteTimeUtc);
        foreach (var file in newestFirst.Skip(settings.MaxFileLogs - 1).Where(file => file.FullName != Path.GetFullPath(GetWritablePath())))
        {
            try
            {
                file.Delete();
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
            }
        }
    }
}
