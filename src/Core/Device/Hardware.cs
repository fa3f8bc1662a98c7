using System.Numerics;
using System.Runtime.InteropServices;

namespace Kernova.Utils;

/// <summary>What the player's computer is made of.</summary>
public static class Hardware
{
    /// <summary>What the maker calls the processor; its kind where the system doesn't tell.</summary>
    public static string ProcessorName { get; } =
        ReadLinuxName() ?? Environment.GetEnvironmentVariable("PROCESSOR_IDENTIFIER") ?? $"{RuntimeInformation.ProcessArchitecture}";

    /// <summary>Of what draws; empty without a window.</summary>
    public static string GraphicsName => Game.Current.Window?.GraphicsName ?? "";

    /// <summary>In megabytes; 0 where the driver doesn't tell.</summary>
    public static int GraphicsMemory => Game.Current.Window?.GraphicsMemory ?? 0;

    /// <summary>Of the whole screen, in pixels.</summary>
    public static Vector2 ScreenSize => Screen.Largest.X > 0 ? Screen.Largest : Screen.Size;

    /// <summary>Pictures that the screen shows in a second; 0 where that isn't known.</summary>
    public static int RefreshRate => (int)MathF.Round(Game.Current.Window?.RefreshRate ?? 0);

    private static string? ReadLinuxName()
    {
        const string Facts = "/proc/cpuinfo";
        const string Name = "model name";
        return File.Exists(Facts) && File.ReadLines(Facts).FirstOrDefault(static line => line.StartsWith(Name, StringComparison.Ordinal)) is { } line
            ? line.Split(':', 2)[^1].Trim()
            : null;
    }
}
