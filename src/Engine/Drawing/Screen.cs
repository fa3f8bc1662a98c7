namespace Engine;

/// <summary>What the game is drawn on, in pixels. Without a window it has the size that a test gives it.</summary>
public static class Screen
{
    public static int Width { get; private set; } = 960;

    public static int Height { get; private set; } = 640;

    /// <summary>How large the system wants things drawn, 1 on plain screens.</summary>
    public static float Scale { get; private set; } = 1;

    public static float DotsPerInch => 96 * Scale;

    public static Vector2 Size => new(Width, Height);

    /// <summary>What no notch, round corner or bar of the system covers, in pixels from the lower left.</summary>
    public static Rect SafeArea { get; private set; } = new(0, 0, Width, Height);

    /// <summary>What it can grow to; nothing where that isn't known.</summary>
    public static Vector2 Largest { get; internal set; }

    /// <summary>Raised when the size in pixels or the safe area has changed.</summary>
    public static event Action? Changed;

    /// <param name="safeArea">All of it where this is left out.</param>
    public static void Resize(int width, int height, float scale = 1, Rect? safeArea = null)
    {
        width = Math.Max(width, 1);
        height = Math.Max(height, 1);
        var safe = safeArea ?? new Rect(0, 0, width, height);
        if ((width, height, scale, safe) == (Width, Height, Scale, SafeArea))
            return;
        (Width, Height, Scale, SafeArea) = (width, height, scale, safe);
        foreach (var listener in Delegate.EnumerateInvocationList(Changed))
            EngineLog.Guard(listener);
    }
}
