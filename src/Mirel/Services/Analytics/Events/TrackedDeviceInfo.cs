/*
 * Collects processor, memory and screen figures that reports add through AddTo, and recognizes
 * virtual machines, so that the frame rate and loading reports can leave them out.
 */
namespace Kernova.Analytics;

/// <summary>How strong the player's device is, for reports of how well the game runs.</summary>
public static class TrackedDeviceInfo
{
    private const string VirtualProcessor = "vmh";

    public static bool IsVirtualMachine { get; } = Hardware.ProcessorName.Contains(VirtualProcessor, StringComparison.Ordinal);

    /// <summary>Measured once.</summary>
    public static IReadOnlyDictionary<string, int> Data => field ??= new OrderedDictionary<string, int>
    {
        ["cores"] = Environment.ProcessorCount,
        ["ram"] = RoundTo100(NativeHelper.GetSystemMemory()),
        ["vram"] = RoundTo100(Hardware.GraphicsMemory),
        ["kpixels"] = RoundTo100((int)Hardware.ScreenSize.X * (int)Hardware.ScreenSize.Y / 1000),
    };

    public static void AddTo(AnalyticsDataVO data)
    {
        // Figures already stored under these names are replaced.
        foreach (var (name, figure) in Data)
            data[name] = figure;
    }

    /// <summary>
    /// Halves go to the even hundred: 250 gives 200, 350 gives 400, and 49 gives 0.
    /// </summary>
    public static int RoundTo100(int value) => (int)MathF.Round(value / 100f) * 100;
}
