using System.Text;

namespace ContentBuilder;

/// <summary>
/// Tells whoever sits at a terminal how far a long build is, in one line that goes again. The build around it keeps to itself
/// what its programs write, so this goes to the terminal itself; without one nothing happens.
/// </summary>
public sealed class Terminal : IDisposable
{
    private const string NewLine = "\r\e[K";

    private readonly Lock _lock = new();
    private FileStream? _screen = Open();
    private int _last = -1;

    public void Tell(string what, long done, long all)
    {
        lock (_lock)
        {
            var percent = (int)(100 * done / Math.Max(all, 1));
            if (percent <= _last)
                return;
            _last = percent;
            Write($"{NewLine}{what}: {percent}%");
        }
    }

    public void Dispose()
    {
        Write(NewLine);
        _screen?.Dispose();
    }

    /// <summary>The build goes on when somebody closes the terminal.</summary>
    private void Write(string text)
    {
        try
        {
            _screen?.Write(Encoding.UTF8.GetBytes(text));
        }
        catch (IOException)
        {
            _screen = null;
        }
    }

    private static FileStream? Open()
    {
        try
        {
            return new FileStream(OperatingSystem.IsWindows() ? "CONOUT$" : "/dev/tty", FileMode.Open, FileAccess.Write, FileShare.ReadWrite, bufferSize: 0);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException or NotSupportedException)
        {
            return null;
        }
    }
}
