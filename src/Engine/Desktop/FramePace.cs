using System.Diagnostics;
using static SDL.SDL3;

namespace Engine;

/// <summary>Holds the frames to <see cref="Time.TargetFrameRate"/> where the screen doesn't, and measures them.</summary>
internal sealed class FramePace
{
    /// <summary>A screen of the same rate may run ahead by this much, so that no frame misses its turn.</summary>
    private const double Slack = 0.001;

    private readonly Stopwatch _clock = Stopwatch.StartNew();
    private double _last;
    private double _due;

    /// <summary>Waits until the next frame is due and tells how many seconds the last one took.</summary>
    /// <param name="isHurried">Begins it at once. Before its time it has no picture.</param>
    public float Next(bool isHurried, out bool hasPicture)
    {
        double left = _due - Slack - _clock.Elapsed.TotalSeconds;
        hasPicture = left <= 0 || !isHurried;
        if (left > 0 && !isHurried)
            SDL_DelayPrecise((ulong)(left * 1e9));
        double now = _clock.Elapsed.TotalSeconds;
        if (hasPicture)
            _due = Math.Max(_due, now - Slack) + 1.0 / Math.Max(Time.TargetFrameRate, 1);
        double elapsed = now - _last;
        _last = now;
        return (float)elapsed;
    }
}
