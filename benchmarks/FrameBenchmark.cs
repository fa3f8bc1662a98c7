/*
 * Measures whole frames of a level kept busy by explosions. Run plays it twice, each time in a new
 * game: first without a window, for the game's own work and the allocations of a calm board, then
 * with an offscreen window, for the frame rate. Play does the timing for both and returns sorted
 * times, on which the picks by index in Run rely.
 */
using System.Diagnostics;
using Engine;
using Match3;
using Match3.ECS.Components.Items;
using Match3.ECS.Extensions;
using Newtonsoft.Json;
using SDL;

namespace Benchmarks;

/// <summary>A full board of 9 × 9 cells that never comes to rest: the game's own work in a frame, and how many frames a second it draws.</summary>
internal static class FrameBenchmark
{
    private const int Frames = 1500;

    public static void Run()
    {
        SDL3.SDL_SetHint(SDL3.SDL_HINT_VIDEO_DRIVER, "offscreen");
        SDL3.SDL_SetHint(SDL3.SDL_HINT_AUDIO_DRIVER, "dummy");
        using (var game = new Game())
        {
            var times = Play(game);
            Measure.Print("frame.work", times[Frames / 2], "ms");
            // Index 1485 of 1500 sorted times: about one frame in a hundred is slower.
            Measure.Print("frame.work99", times[Frames * 99 / 100], "ms");
            Measure.Print("frame.calm", CalmBytes(game), "bytes");
        }
        using (var game = new Game())
        {
            game.OpenWindow("Frame", 1280, 720);
            var times = Play(game);
            Measure.Print("frame.fps", 1000 / times.Average(), "frames/s");
            Measure.Print("frame.slow", times[Frames * 99 / 100], "ms");
        }
    }

    /// <returns>Milliseconds of each frame, sorted.</returns>
    private static double[] Play(Game game)
    {
        // The goal of 12 gems becomes 99,999, so that the level is not won while its frames are
        // measured.
        var level = new LevelOnScreen(JsonConvert.DeserializeObject<JConfigTiledLevel>(BoardBenchmark.Level.Replace("gem,12,", "gem,99999,"))!);
        var random = new Random(1);
        var times = new double[Frames];
        int frame = 0;
        Measure.WarmUp(100, Draw);
        for (int i = 0; i < Frames; i++)
        {
            long start = Stopwatch.GetTimestamp();
            Draw();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        Array.Sort(times);
        return times;

        void Draw()
        {
            // The counter also runs through the warm-up, so the explosions keep their beat of one
            // stir in ten frames when the measuring starts.
            if (frame++ % 10 == 0)
                Stir(level.Contexts, random);
            game.Step();
            // With a window, the frame ends when the graphics card is done. Without one, the
            // drawing order is refreshed here, so that its cost is still counted.
            if (game.Window is { } window)
                window.Gl.Finish();
            else
                game.Drawing.Order.Refresh();
        }
    }

    /// <summary>What a frame allocates when nobody plays.</summary>
    private static double CalmBytes(Game game)
    {
        // The explosions from Play get 600 frames to settle before allocations are counted.
        for (int i = 0; i < 600; i++)
            game.Step();
        return Measure.AllocatedBytes(300, steps =>
        {
            for (int i = 0; i < steps; i++)
                game.Step();
        });
    }

    /// <summary>Blows up a few gems.</summary>
    private static void Stir(Contexts contexts, Random random)
    {
        for (int i = 0; i < 4; i++)
            contexts.CreateExplosionIn(new IntVector2(random.Next(9), random.Next(9)), 0, 0, DestructionSource.Tool);
    }
}
