namespace Gallery;

/// <summary>From which moment on `--frames` counts: when the page is filled, unless it waits for something more.</summary>
internal static class Pictures
{
    public static long Beginning { get; private set; }

    public static bool IsWaiting => Beginning == long.MaxValue;

    public static void BeginNow() => Beginning = Time.Frame;

    public static void BeginLater() => Beginning = long.MaxValue;
}
