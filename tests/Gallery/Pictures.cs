using Engine;

namespace Gallery;

/// <summary>From which moment on `--frames` counts: the start, unless the page waits for something first.</summary>
internal static class Pictures
{
    public static long Beginning { get; private set; }

    public static void BeginNow() => Beginning = Time.Frame;

    public static void BeginLater() => Beginning = long.MaxValue;
}
