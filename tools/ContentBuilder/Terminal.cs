namespace ContentBuilder;

/// <summary>
/// Tells whoever sits at a terminal how far a long build is, in one line that goes again. The build around it keeps to itself
/// what its programs write, so this goes to the terminal itself; without one nothing happens.
/// </summary>
public sealed class Terminal : IDisposable
{
    private const string NewLine = "\r\e[K";

    private readonly StreamWriter? _screen = Open();
    private int _last = -1;

    public void Tell(string what, long done, long all)
    {
        if (_screen is null)
            return;
        lock (_screen)
        {
            var percent = (int)(100 * done / Math.Max(all, 1));
            if (percent <= _last)
                return;
            _last = percent;
            _screen.Write($"{NewLine}{what}: {percent}%");
        }
    }

    public void Dispose()
    {
        _screen?.Write(NewLine);
        _screen?.Dispose();
    }

    private static StreamWriter? Open()
    {
        try
        {
            return new StreamWriter(new FileStream(OperatingSystem.IsWindows() ? "CONOUT$" : "/dev/tty", FileMode.Open, FileAccess.Write, FileShare.ReadWrite)) { AutoFlush = true };
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException or NotSupportedException)
        {
            return null;
        }
    }
}
