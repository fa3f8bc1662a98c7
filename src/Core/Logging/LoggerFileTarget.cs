using System.Globalization;
using System.Text;

namespace Kernova.Logger;

/// <summary>
/// One file a run. Each line is with the system before the call returns, so that none is lost in a crash. A file that gets too
/// large is followed by another. Only the newest files of the folder remain. A file that cannot be written costs its lines,
/// never the game.
/// </summary>
public sealed class LoggerFileTarget(LoggerSettings settings) : ILoggerTarget, IDisposable
{
    private readonly string _firstPath = Path.Combine(
        settings.LogDirPath, string.Format(CultureInfo.InvariantCulture, settings.LogFileMask, DateTime.Now.ToString(settings.FileTimeFormat, CultureInfo.InvariantCulture)));
    private readonly Lock _writing = new();
    private FileStream? _file;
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
                _file ??= Open();
                _file.Write(Encoding.UTF8.GetBytes(text));
                if (_file.Position <= settings.MaxFileLength)
                    return;
                Close();
                _number++;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException or NotSupportedException)
            {
                Close();
            }
        }
    }

    public void Dispose()
    {
        lock (_writing)
            Close();
    }

    private void Close()
    {
        _file?.Dispose();
        _file = null;
    }

    private FileStream Open()
    {
        Directory.CreateDirectory(DirPath);
        DeleteOldLogs();
        var file = new FileStream(GetWritablePath(), FileMode.Append, FileAccess.Write, FileShare.ReadWrite | FileShare.Delete, bufferSize: 0);
        if (file.Position == 0)
            file.Write(Encoding.UTF8.Preamble);
        return file;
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
