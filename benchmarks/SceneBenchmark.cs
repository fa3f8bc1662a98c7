/*
 * Measures a frame of a large scene, the bytes it allocates, and the copying of a template with
 * parts that refer to each other. Run builds 1000 groups of nine parts and steps the game, first
 * to warm up, then for the numbers. The copies are made in the same game afterwards, so they don't
 * weigh on the frames.
 */
using System.Numerics;
using Engine;

namespace Benchmarks;

/// <summary>A busy scene without a window: 10,000 objects of which 1,000 do something in each frame, and copies of a template.</summary>
internal static class SceneBenchmark
{
    private sealed class Swinging : Component
    {
        protected override void OnFrame() => Owner.LocalPosition += new Vector3(Time.Delta, 0, 0);
    }

    private sealed class Part : Component
    {
        [Authored] public SceneObject? Neighbour;
        [Authored] public float Weight = 1;
        [Authored] public string Text = "part";
    }

    public static void Run()
    {
        using var game = new Game();
        for (int i = 0; i < 1000; i++)
        {
            // The group and its nine parts make ten objects, 10,000 in all. Only the group has a
            // component.
            var parent = new SceneObject($"group {i}");
            parent.Add<Swinging>();
            for (int k = 0; k < 9; k++)
                new SceneObject($"part {k}", parent);
        }
        Measure.Median(300, () => game.Step());
        Measure.Print("scene.frame", Measure.Median(1000, () => game.Step()), "ms");

        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 100; i++)
            game.Step();
        Measure.Print("scene.alloc", (GC.GetAllocatedBytesForCurrentThread() - before) / 100.0, "bytes/frame");

        var template = MakeTemplate();
        Measure.Print("scene.copy", Measure.Median(11, () => CopyOften(template)), "ms");
    }

    private static SceneObject MakeTemplate()
    {
        var root = SceneObject.CreateOriginal("root");
        var last = root;
        for (int i = 0; i < 20; i++)
        {
            var part = i == 0 ? root : SceneObject.CreateOriginal($"part {i}");
            // Each fourth part goes beside the last one instead of below it: parts 1 to 3 nest in
            // each other, part 4 joins part 3 under part 2, and part 5 goes below part 4.
            part.SetParent(i % 4 == 0 ? last.Parent : last);
            // Points to the part before, and for the root to itself, so the references stay within
            // the template.
            part.Add<Part>().Neighbour = last;
            last = part;
        }
        return root;
    }

    private static void CopyOften(SceneObject template)
    {
        var room = new SceneObject("room");
        for (int i = 0; i < 1000; i++)
            template.Copy(room);
        // Falls within the timed run: scene.copy is 1000 copies of 20 objects and their removal.
        room.Destroy();
    }
}
