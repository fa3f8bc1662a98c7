/*
 * Measures the frame in which the queue of reports is saved, once with 10 and once with 1000
 * reports waiting, and then what a frame allocates when nothing is left to write. SaveChanges is
 * called over and over and returns true when it is done, so WaitForDisk has to come between
 * measurements to keep one write from running into the next.
 */
using Engine;
using Kernova.Analytics;
using Kernova.Services;
using Microsoft.Extensions.DependencyInjection;

namespace Benchmarks;

/// <summary>What a report costs the frame that writes it to the disk, with few and with many others waiting.</summary>
internal static class ReportsBenchmark
{
    public static void Run()
    {
        using var game = new Game();
        var services = new ServiceCollection();
        services.AddSingleton(new AnalyticsSettings(["127.0.0.1/api/v1/"]));
        KernovaBindInstaller.InstallBindings(services);
        using var provider = services.BuildServiceProvider();
        var queue = provider.GetRequiredService<MessageQueue>();
        var saver = provider.GetRequiredService<CacheSaver>();
        var session = provider.GetRequiredService<ISessionInfo>();
        foreach (int waiting in new[] { 10, 1000 })
        {
            // Adds only what is missing: the second round builds on the reports that are still
            // there from the first.
            while (queue.Count() < waiting)
                Report();
            Measure.Print($"reports.write_{waiting}", Measure.Median(200, () => saver.SaveChanges(), prepare: Change), "ms");
        }
        // The last timed call may have left a write under way, which would disturb the steady
        // frames.
        WaitForDisk();
        Measure.Print("reports.steady_frame", Measure.AllocatedBytes(1000, steps =>
        {
            for (int i = 0; i < steps; i++)
                saver.SaveChanges();
        }), "bytes");

        // Runs before each timed call, off the clock. The old write has to end before the mark is
        // set, so that the timed call starts a write of its own.
        void Change()
        {
            WaitForDisk();
            queue.IsChanged = true;
        }

        void WaitForDisk()
        {
            while (!saver.SaveChanges())
                Thread.Sleep(1);
        }

        void Report() => queue.Add(new Evt(session, new CustomEventVO { eventName = "benchmark", jsonData = new() { ["source"] = "report " + queue.Count() } }).Msg);
    }
}
