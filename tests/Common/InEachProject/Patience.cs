using System.Diagnostics;

/// <summary>Waits for what other threads do. A busy machine may leave them waiting for long, so nothing here counts frames.</summary>
internal static class Patience
{
    private static readonly TimeSpan Longest = TimeSpan.FromSeconds(60);

    /// <param name="step">What goes on meanwhile.</param>
    public static void Until(Func<bool> isDone, Action step)
    {
        long start = Stopwatch.GetTimestamp();
        while (!isDone())
        {
            Assert.True(Stopwatch.GetElapsedTime(start) < Longest, "It takes too long");
            step();
            Thread.Sleep(1);
        }
    }
}
