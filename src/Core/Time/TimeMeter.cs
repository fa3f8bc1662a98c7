/*
 * Measures milliseconds from construction on and can write them to the debug log. The readings all
 * go through getTime, which stops the watch, so further readings repeat the same value until a
 * restart; the variants that restart begin again from zero.
 */
using System.Diagnostics;

namespace Kernova.Utils;

/// <summary>A stopwatch that writes to the log. Reading it stops it.</summary>
public sealed class TimeMeter(string tag)
{
    private readonly string _tag = tag;
    private readonly Stopwatch _stopWatch = Stopwatch.StartNew();

    public void restart() => _stopWatch.Restart();

    public long getTime()
    {
        _stopWatch.Stop();
        return _stopWatch.ElapsedMilliseconds;
    }

    public long getTimeAndRestart()
    {
        long time = getTime();
        restart();
        return time;
    }

    public long logTime(string? tag = null)
    {
        long time = getTime();
        Log.Debug(this, $"{tag ?? _tag} = {time}ms");
        return time;
    }

    public long logTimeAndRestart(string? tag = null)
    {
        long time = logTime(tag);
        restart();
        return time;
    }

    public override string ToString() => nameof(TimeMeter);
}
