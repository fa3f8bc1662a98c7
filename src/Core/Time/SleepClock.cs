using System.Runtime.InteropServices;

namespace Kernova.Utils;

/// <summary>
/// How long the computer has slept. The clocks that count frames stand still meanwhile on Linux, Android and macOS,
/// but each system has a second one that does not; on Windows they run on.
/// </summary>
internal static partial class SleepClock
{
    private static readonly (int RunsOn, int StandsStill)? Clocks =
        OperatingSystem.IsLinux() || OperatingSystem.IsAndroid() ? (7, 1)
        : OperatingSystem.IsMacOS() || OperatingSystem.IsIOS() ? (4, 8)
        : null;

    /// <summary>The clocks are read one after the other and so differ by a little each time: that is no sleep.</summary>
    private const double ShortestSleep = 0.5;

    private static double _slept;

    public static double SecondsSlept
    {
        get
        {
            if (Clocks is { } clocks && Read(clocks.RunsOn) - Read(clocks.StandsStill) is var slept && slept > _slept + ShortestSleep)
                _slept = slept;
            return _slept;
        }
    }

    private static double Read(int clock)
    {
        ClockTime(clock, out var time);
        return time.Seconds + time.Nanoseconds * 1e-9;
    }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int ClockTime(int clock, out TimeSpec time);

    private struct TimeSpec
    {
        public nint Seconds;
        public nint Nanoseconds;
    }
}
