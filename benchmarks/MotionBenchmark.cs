/*
 * Measures what a frame of a running game costs when it is full of tweens and skeletons, in time
 * and in allocated bytes. Run fills the scene and lets 6000 frames pass uncounted, then times 2000
 * frames one by one and prints their median and the mean allocation. The movers keep themselves
 * going through a callback, while the skeletons share one looping animation, read from the JSON
 * that Dancer writes.
 */
using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using Engine;

namespace Benchmarks;

/// <summary>A busy screen: 500 tweens that start anew when they end, and 50 skeletons of 20 moving bones.</summary>
internal static class MotionBenchmark
{
    private const int Tweens = 500;
    private const int Skeletons = 50;
    private const int Bones = 20;
    private const int Frames = 2000;

    public static void Run()
    {
        using var game = new Game();
        for (int i = 0; i < Tweens; i++)
            new Mover(new SceneObject("Mover"), i);
        var data = SkeletonReader.Read(Dancer(), "dancer", static _ => Sprite.White);
        var dancers = new Skeleton[Skeletons];
        // By reference, since the loop fills the slots of the array itself.
        foreach (ref var skeleton in dancers.AsSpan())
        {
            skeleton = new SceneObject("Dancer").Add<Skeleton>();
            skeleton.Data = data;
            skeleton.Play("dance");
        }
        for (int i = 0; i < 3 * Frames; i++)
            Step();

        var times = new double[Frames];
        // Read after the array of times exists, so that its 16,000 bytes don't count as the
        // frames' own.
        long allocated = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < Frames; i++)
        {
            long start = Stopwatch.GetTimestamp();
            Step();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
        Array.Sort(times);
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"motion.frame {times[Frames / 2]:0.000} ms"));
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"motion.alloc {allocated / (double)Frames:0.#} bytes"));

        void Step()
        {
            game.Step();
            // A window would ask for these.
            foreach (var skeleton in dancers)
                _ = skeleton.Mesh;
        }
    }

    private static string Dancer()
    {
        // Bone i hangs on bone (i - 1) / 2, which gives a binary tree: b1 and b2 on b0, b3 and b4
        // on b1. Only b0 has no "on".
        var bones = Enumerable.Range(0, Bones).Select(i => $$""" "b{{i}}": { {{(i == 0 ? "" : $"\"on\": \"b{(i - 1) / 2}\", ")}}"at": [0, 10] } """);
        var pictures = Enumerable.Range(0, Bones).Select(i => $$""" "p{{i}}": { "bone": "b{{i}}", "sprite": "white" } """);
        var tracks = Enumerable.Range(0, Bones).Select(i =>
            $$""" "b{{i}}": { "angle": [[0, 0], [0.3, 10], [0.7, -8], [1, 0]], "position": [[0, [0, 0]], [0.5, [1, 2]], [1, [0, 0]]] } """);
        return $$"""
            { "bones": { {{string.Join(',', bones)}} }, "pictures": { {{string.Join(',', pictures)}} },
              "animations": { "dance": { "length": 1, "wrap": "loop", "tracks": { {{string.Join(',', tracks)}} } } } }
            """;
    }

    private sealed class Mover
    {
        private readonly SceneObject _object;
        /// <summary>
        /// One delegate for the mover's whole life. Passing the method itself to Then would create
        /// a new one for each tween and raise motion.alloc.
        /// </summary>
        private readonly Action _goOn;
        private readonly float _seconds;
        private float _aim = 100;

        /// <summary>
        /// The durations spread from 0.3 s to about 0.98 s for number 499, so the tweens don't all
        /// end in the same frame.
        /// </summary>
        public Mover(SceneObject moved, int number)
        {
            (_object, _seconds, _goOn) = (moved, 0.3f + number * 0.00137f, GoOn);
            GoOn();
        }

        private void GoOn()
        {
            // Turned before use: the first tween goes to -100, the next to 100, and so on.
            _aim = -_aim;
            Tween.Move(_object, new Vector3(_aim, 0, 0), _seconds).Ease(Ease.OutBack).Then(_goOn);
        }
    }
}
