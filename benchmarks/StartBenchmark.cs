/*
 * Publishes the game, launches it as a process of its own and reads from its error stream when it
 * reaches two points of its start. Run needs the program and a player's save in place before the
 * first launch, which only warms the disk. Five more launches follow, each killed once it is
 * ready, and the best of each number is printed.
 */
using System.Diagnostics;
using Engine;
using Mirel.App;
using Mirel.Persistence;

namespace Benchmarks;

/// <summary>
/// The published program from its launch on a warm disk, without a display: when its first picture stands, when the start
/// button can be pressed, and how much memory it has then.
/// </summary>
internal static class StartBenchmark
{
    private const int Runs = 5;

    public static void Run()
    {
        string folder = Directory.CreateTempSubdirectory("start-").FullName;
        string program = Path.Combine(folder, "game");
        Publish(program);
        // The same path that Start hands to the game with --data.
        CreatePlayer(Path.Combine(folder, "data"));
        Start(program, folder);
        // The array makes the launches happen once. A lazy query would start the game five times
        // anew for each of the three minimums below.
        var runs = Enumerable.Range(0, Runs).Select(_ => Start(program, folder)).ToArray();
        // Each minimum is taken by itself, so the three numbers may come from different launches.
        Measure.Print("start.picture", runs.Min(static run => run.Picture), "s");
        Measure.Print("start.ready", runs.Min(static run => run.Ready), "s");
        Measure.Print("start.memory", runs.Min(static run => run.Memory), "MB");
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>One who has seen the intro: that waits until it is tapped.</summary>
    private static void CreatePlayer(string data)
    {
        Storage.Root = data;
        using var game = new Game();
        using var services = GameServices.Start();
        SaveFacade.MiscInfo.NeedShowIntroComix = false;
        SaveFacade.Instance.Save();
    }

    private static void Publish(string folder)
    {
        using var publish = Process.Start("dotnet", ["publish", SourceTree.Path("src/Mirel"), "-c", "Release", "-v", "q", "--use-current-runtime", "-o", folder]);
        publish.WaitForExit();
    }

    private static (double Picture, double Ready, double Memory) Start(string program, string folder)
    {
        var info = new ProcessStartInfo(Path.Combine(program, "Mirel"), ["--verbose", "--data", Path.Combine(folder, "data")]) { RedirectStandardError = true };
        info.Environment["SDL_VIDEO_DRIVER"] = "offscreen";
        info.Environment["SDL_AUDIO_DRIVER"] = "dummy";
        var watch = Stopwatch.StartNew();
        using var game = Process.Start(info)!;
        double picture = 0, ready = 0;
        // Ends with the line about the gates, or with the stream when the game exits before. A
        // time whose line never came stays 0.
        while (ready == 0 && game.StandardError.ReadLine() is { } line)
        {
            if (line.Contains("The first picture stands"))
                picture = watch.Elapsed.TotalSeconds;
            if (line.Contains("The gates are open"))
                ready = watch.Elapsed.TotalSeconds;
        }
        // Process keeps the values it has read, so the memory is asked for anew, and before the
        // kill, as a process that has ended has none to report.
        game.Refresh();
        double memory = game.WorkingSet64 / 1e6;
        game.Kill();
        // Kill doesn't wait for the end. The next launch, or the deletion of the folder, must not
        // meet a game that is still running.
        game.WaitForExit();
        return (picture, ready, memory);
    }
}
