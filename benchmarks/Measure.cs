using System.Diagnostics;
using System.Globalization;

namespace Benchmarks;

/// <summary>Times small pieces of work and prints what it finds.</summary>
internal static class Measure
{
    private const int Rounds = 15;

    /// <summary>The time of one step in nanoseconds: the best of several rounds, since other work on the machine only ever adds to it.</summary>
    /// <param name="work">Does as many steps as it is told.</param>
    public static double Nanoseconds(int steps, Action<int> work)
    {
        var best = double.MaxValue;
        for (var round = -Rounds; round < Rounds; round++)
        {
            var start = Stopwatch.GetTimestamp();
            work(steps);
            if (round >= 0)
                best = Math.Min(best, Stopwatch.GetElapsedTime(start).TotalNanoseconds / steps);
            else
                Thread.Sleep(10); // lets the compiler's second tier take over
        }

        return best;
    }

    /// <summary>The bytes that one step allocates once everything is warm.</summary>
    public static double AllocatedBytes(int steps, Action<int> work)
    {
        work(steps);
        var before = GC.GetAllocatedBytesForCurrentThread();
        work(steps);
        return (double)(GC.GetAllocatedBytesForCurrentThread() - before) / steps;
    }

    /// <summary>Does it again and again with pauses, in which the compiler finishes what it does for a game that runs for a while.</summary>
    public static void WarmUp(int steps, Action step)
    {
        for (var round = 0; round < Rounds; round++)
        {
            for (var i = 0; i < steps; i++)
                step();
            Thread.Sleep(50);
        }
    }

    public static void Print(string name, double value, string unit) =>
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{name} {value:0.###} {unit}"));

    /// <summary>The middle one of many runs, in milliseconds.</summary>
    /// <param name="prepare">Comes before each run and doesn't count.</param>
    public static double Median(int runs, Action run, Action? prepare = null)
    {
        var times = new double[runs];
        for (var i = 0; i < runs; i++)
        {
            prepare?.Invoke();
            var start = Stopwatch.GetTimestamp();
            run();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }

        Array.Sort(times);
        return times[runs / 2];
    }
}
