/*
 * Measures what command queues cost beyond their children's work, using children that succeed at
 * once. The plain queue has to finish inside Execute and is timed; the progress queue is stepped
 * with the game until it completes, and its frames are counted.
 */
using System.Diagnostics;
using Engine;
using Kernova.Commands;

namespace Benchmarks;

internal static class CommandsBenchmark
{
    private const int Children = 1000;

    public static void Run()
    {
        var times = new List<double>();
        for (int i = 0; i < 500; i++)
        {
            // A fresh queue for each run, filled before the clock starts, so only Execute is
            // timed.
            var queue = new QueueCommand { MuteVerboseLog = true };
            for (int child = 0; child < Children; child++)
                queue.Add(new Done { MuteVerboseLog = true });
            long start = Stopwatch.GetTimestamp();
            queue.Execute();
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            if (!queue.Complete)
                throw new InvalidOperationException("The queue did not end in one call.");
        }
        Measure.Print("commands.queue", times.Order().ElementAt(times.Count / 2), "ms");

        using var game = new Game();
        var bar = new ProgressQueueCommand { MuteVerboseLog = true };
        for (int child = 0; child < Children; child++)
            bar.Add(new Done { MuteVerboseLog = true });
        bar.Execute();
        int frames = 0;
        // 500 steps for the 1,000 children would print 0.5; a bar complete right after Execute
        // prints 0.
        for (; !bar.Complete; frames++)
            game.Step();
        Measure.Print("commands.progress_queue", (double)frames / Children, "frames/child");
    }

    private sealed class Done : AbstractFakeProgressCommand
    {
        protected override void ExecInternal() => NotifySuccess();
    }
}
