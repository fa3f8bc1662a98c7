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

    /// <summary>What it can grow to; nothing where that isn't known.</summary>
    public static Vector2 Largest { get; internal set; }

    /// <summary>Raised when the size in pixels has changed.</summary>
    public static event Action? Changed;

    public static void Resize(int width, int height, float scale = 1)
    {
        width = Math.Max(width, 1);
        height = Math.Max(height, 1);
        if ((width, height, scale) == (Width, Height, Scale))
            return;
        (Width, Height, Scale) = (width, height, scale);
        foreach (var listener in Delegate.EnumerateInvocationList(Changed))
            EngineLog.Guard(listener);
    }
}
