namespace Engine;

/// <summary>The clocks of the game. Stepping without a window moves them just like real frames.</summary>
public static class Time
{
    /// <summary>Longer frames do not move the game further than this, so that nothing jumps after a pause.</summary>
    public const float LongestStep = 0.3f;

    /// <summary>Screens of 60 hertz often have 59.94.</summary>
    private const float ScreenRounding = 0.01f;

    /// <summary>Speed of game time; 0 while a window blocks the game.</summary>
    public static float Scale { get; set; } = 1;

    /// <summary>Game time stands still, whatever <see cref="Scale"/> becomes meanwhile: a developer looks at something else.</summary>
    public static bool IsHeld { get; set; }

    public static int TargetFrameRate { get; set; } = 60;

    public static float FixedDelta { get; set; } = 0.02f;

    /// <summary>Seconds of game time that this frame lasts.</summary>
    public static float Delta { get; private set; }

    /// <summary>Seconds that this frame lasts, whatever the scale.</summary>
    public static float RealDelta { get; private set; }

    /// <summary>Game time since the start, in seconds.</summary>
    public static double Now { get; private set; }

    /// <summary>Time since the start, in seconds, whatever the scale; not shortened by long frames.</summary>
    public static double RealNow { get; private set; }

    public static long Frame { get; private set; }

    /// <summary>The calendar and its clock; tests can put in their own.</summary>
    public static TimeProvider Clock { get; set; } = TimeProvider.System;

    /// <summary>How often a screen shows each picture: as often as lets none come slower than wanted, and all equally long.</summary>
    /// <param name="screenRate">In hertz; 0 where that isn't known.</param>
    public static int TurnsOn(float screenRate) => Math.Max((int)(screenRate / Math.Max(TargetFrameRate, 1) + ScreenRounding), 1);

    /// <summary>Frames in a second: an even share of what the screen shows. A screen that is too slow doesn't count.</summary>
    /// <inheritdoc cref="TurnsOn"/>
    public static float FrameRateOn(float screenRate) =>
        screenRate / TurnsOn(screenRate) is var share && share > TargetFrameRate * (1 - ScreenRounding) ? share : Math.Max(TargetFrameRate, 1);

    internal static void Advance(float seconds)
    {
        Frame++;
        RealNow += seconds;
        RealDelta = Math.Min(seconds, LongestStep);
        Delta = IsHeld ? 0 : RealDelta * Scale;
        Now += Delta;
    }

    internal static void Reset()
    {
        Clock = TimeProvider.System;
        (Scale, IsHeld, TargetFrameRate, FixedDelta) = (1, false, 60, 0.02f);
        (Delta, RealDelta, Now, RealNow, Frame) = (0, 0, 0, 0, 0);
    }
}
