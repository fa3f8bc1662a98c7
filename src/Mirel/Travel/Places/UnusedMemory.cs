using System.Runtime.InteropServices;

namespace Mirel.Travel;

/// <summary>Gives back what a scene has left behind. That takes a moment: only for times when the screen stands still.</summary>
public static partial class UnusedMemory
{
    public static void Free()
    {
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        Game.Current.Drawing.ReleaseCompiler();
        if (OperatingSystem.IsLinux())
            TrimNative();
    }

    /// <summary>The C library keeps what drivers have freed, unless somebody asks.</summary>
    private static void TrimNative()
    {
        try
        {
            _ = Trim(0);
        }
        catch (EntryPointNotFoundException)
        {
            // Small C libraries give everything back by themselves.
        }
    }

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nuint left);
}
