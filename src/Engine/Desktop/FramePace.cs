using System.Diagnostics;
using static SDL.SDL3;

namespace Engine;

/// <summary>Holds the frames to <see cref="Time.FrameRateOn"/> where the screen doesn't, and measures them.</summary>
internal sealed class FramePace
{
    /// <summary>A screen of the same rate may run ahead by this much, so that no frame misses its turn.</summary>
    private const double Slack = 0.001;

    private readonly Stopwatch _clock = Stopwatch.StartNew();
    private double _last;
    private double _due;

    /// <summary>Waits until the next frame is due and tells how many seconds the last one took.</summary>
    /// <param name="screenRate">In hertz; 0 where that isn't known.</param>
    /// <param name="isHurried">Begins it at once. Then only every other picture is drawn, when its time has come.</param>
    public float Next(float screenRate, bool isHurried, out bool hasPicture)
    {
        double period = 1.0 / Time.FrameRateOn(screenRate), left = _due - Slack - _clock.Elapsed.TotalSeconds;
        hasPicture = !isHurried || left <= -period;
        if (left > 0 && !isHurried)
            SDL_DelayPrecise((ulong)(left * 1e9));
        double now = _clock.Elapsed.TotalSeconds;
        if (hasPicture)
            _due = Math.Max(_due, now - Slack) + period;
        double elapsed = now - _last;
        _last = now;
        return (float)elapsed;
    }
}
