namespace Mirel.App;

/// <summary>Gives back what a scene has left behind. That takes a moment: only for times when the screen stands still.</summary>
public static class UnusedMemory
{
    public static void Free() => GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
}
