using System.Diagnostics;
using Engine;
using GameCommands.KontagentCustomEvents;
using Match3.Infrastructure;
using Mirel.App;
using Mirel.Travel;

namespace Benchmarks;

/// <summary>From the tap that starts a level until its board shows. Frames come sixty times a second, or later where their work takes longer.</summary>
internal static class LevelBenchmark
{
    private const int Runs = 9;

    public static void Run()
    {
        Storage.Root = Directory.CreateTempSubdirectory("level-").FullName;
        using var game = new Game();
        Screen.Resize(1280, 720);
        using var services = GameServices.Start();
        GameInterface.Start();
        GameState.Instance.SetGameIsReady();
        LookAround(game);
        Measure.Print("level.first", Open(game), "s");
        var times = Enumerable.Range(0, Runs).Select(_ => Open(game)).Order().ToArray();
        Measure.Print("level.open", times[Runs / 2], "s");
    }

    /// <summary>As long as the game needs to get ready for levels.</summary>
    private static void LookAround(Game game)
    {
        LevelWarmUp.Begin();
        for (int i = 0; i < 200; i++)
        {
            game.Step();
            Thread.Sleep(10);
        }
    }

    private static double Open(Game game)
    {
        ObjectScene.OpenMatch3Scene(new M3Level("3", "3", new TrackParams(Match3LevelSource.GlobalPlay)));
        double seconds = Pass(game, static () => ObjectScene.IsInsideM3Level() && !ObjectScene.IsSceneLoading);
        // The curtain opens.
        for (int i = 0; i < 90; i++)
            game.Step();
        ObjectScene.CloseMatch3Scene();
        Pass(game, static () => !ObjectScene.IsInsideM3Level() && !ObjectScene.IsSceneLoading);
        return seconds;
    }

    /// <returns>Seconds of the game's time.</returns>
    private static double Pass(Game game, Func<bool> isDone)
    {
        double seconds = 0, last = 1 / 60.0;
        while (!isDone())
        {
            long start = Stopwatch.GetTimestamp();
            game.Step((float)last);
            last = Math.Max(1 / 60.0, Stopwatch.GetElapsedTime(start).TotalSeconds);
            seconds += last;
        }
        return seconds;
    }
}
