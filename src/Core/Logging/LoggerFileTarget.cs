using System.Text;

namespace Kernova.Logger;

/// <summary>
/// One file a run, opened and closed for each line, so that all lines before a crash are on disk. Only the newest
/// files of the folder remain. A file that cannot be written costs its lines, never the game.
/// </summary>
public sealed class LoggerFileTarget(LoggerSettings settings) : ILoggerTarget
{
    private readonly string _path = Path.Combine(
        settings.LogDirPath, string.Format(settings.LogFileMask, DateTime.Now.ToString(settings.FileTimeFormat)));
    private readonly Lock _writing = new();
    private bool _isFolderReady;

    public string DirPath => settings.LogDirPath;

    public string GetWritablePath() => _path;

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
                File.AppendAllText(_path, text, Encoding.UTF8);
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

    /// <summary>The file of this run comes on top of those that remain.</summary>
    private void DeleteOldLogs()
    {
        if (settings.MaxFileLogs < 1)
            return;
        var newestFirst = new DirectoryInfo(DirPath).GetFiles().OrderByDescending(file => file.LastWriteTimeUtc);
        foreach (var file in newestFirst.Skip(settings.MaxFileLogs - 1).Where(file => file.FullName != Path.GetFullPath(_path)))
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
