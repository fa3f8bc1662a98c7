/*
 * Measures a large place: building it, running frames while objects walk, finding paths, and
 * drawing. Run makes the description once with MakePlace and builds it repeatedly; the last
 * location built stays and serves the frame figures. Those first run without a window, and only
 * then is one opened for the frame rate, so the order of the steps matters. Path finding uses a
 * field of its own and does not touch the location.
 */
using System.Numerics;
using Engine;
using Kernova.Isometry;
using Kernova.Utils.Math;
using Mirel.App;
using Mirel.Location;
using Mirel.Location.Config;
using Mirel.Location.Path;
using SDL;

namespace Benchmarks;

/// <summary>A place with 2,000 objects on 2,500 cells of floor, 50 of them walking.</summary>
internal static class LocationBenchmark
{
    private const int Side = 50;
    private const int Objects = 2000;
    private const int Walking = 50;

    /// <summary>
    /// Objects take these in turn, so each kind appears 250 times. Removing the flowers would leave
    /// no walkers, since Run picks them by that name.
    /// </summary>
    private static readonly string[] Kinds = ["shared/bush", "shared/fence", "shared/fir", "shared/flowers", "shared/rock", "grandfather/weeds", "grandfather/well", "grandfather/bench"];

    public static void Run()
    {
        SDL3.SDL_SetHint(SDL3.SDL_HINT_VIDEO_DRIVER, "offscreen");
        // Set before the services start, so that they find a fresh folder.
        Storage.Root = Directory.CreateTempSubdirectory("location-").FullName;
        using var game = new Game();
        using var services = GameServices.Start();
        var camera = new SceneObject("Camera") { Tag = Camera.MainTag }.Add<Camera>();
        var place = MakePlace();

        LocationController location = null!;
        Measure.Print("location.open", Measure.Median(
            9,
            () =>
            {
                location = LocationScene.Build(place);
                location.Setup(place);
                LocationScene.Arrange(location);
            },
            () =>
            {
                // Nothing has been built yet on the first call. Otherwise the location built last
                // goes, and the step after it keeps that work out of the opening time.
                if (location is null)
                    return;
                location.DestroyLocation();
                game.Step();
            }), "ms");

        // Everything is in view: the hardest case.
        camera.HalfHeight = Side * Iso.CellY / 2;
        camera.Owner.LocalPosition = new Vector3(Iso.FromLocationToWorld(new Vector2(Side / 2, Side / 2)), -1000);
        // Made into an array once, so the frames do not pay for searching all objects.
        var walkers = location.Objects.Where(static obj => obj is { Layer: LayerEnum.OBJECTS, ShortName: "flowers" }).Take(Walking).ToArray();
        void Frame(Action<SceneObject> walk)
        {
            foreach (var walker in walkers)
            {
                walk(walker.SceneObject!);
                // A walker's place in the depth order depends on its position, so it is sorted
                // again after each move.
                ObjectsZSorter.Instance.TargetSortByDepth(walker);
            }
            game.Step();
            game.Drawing.Order.Refresh();
        }

        MeasurePaths();

        int frame = 0;
        // The counter rises once a walker, so by 50 a frame. The vertical direction therefore
        // turns every 2 frames (100 moves), and the whole movement reverses every 200 frames
        // (10,000 moves). This keeps the walkers near their start however long the benchmark runs.
        // With another number of walkers both periods change.
        void Walk() => Frame(walker => walker.LocalPosition += new Vector3(2, frame / 100 % 2 == 0 ? 1 : -1, 0) * (frame++ / 50 / 200 % 2 == 0 ? 1 : -1));
        Measure.WarmUp(50, Walk);
        Measure.Print("location.frame", Measure.Median(1000, Walk), "ms");
        // Only the game's step is counted here; nobody walks.
        Measure.Print("location.alloc", Measure.AllocatedBytes(100, steps =>
        {
            for (int i = 0; i < steps; i++)
                game.Step();
        }), "bytes/frame");

        camera.HalfHeight = 340;
        var window = game.OpenWindow("Location", 1280, 720);
        // The best frame: other work on the machine only ever adds to it.
        double time = double.MaxValue;
        for (int i = 0; i < 200; i++)
        {
            // Finish waits for the graphics card, so its work is in the time. A best frame of 4 ms
            // prints 250 frames/s.
            time = Math.Min(time, Measure.Median(1, () =>
            {
                Walk();
                window.Gl.Finish();
            }));
        }
        Measure.Print("location.fps", 1000 / time, "frames/s");
    }

    /// <summary>From corner to corner of 64 × 64 cells, a quarter of which are blocked.</summary>
    private static void MeasurePaths()
    {
        const int side = 64;
        var random = new Random(7);
        var field = new CellTypes[side, side];
        for (int x = 0; x < side; x++)
        {
            for (int y = 0; y < side; y++)
                field[x, y] = random.Next(4) == 0 ? CellTypes.HARD_BLOCK : CellTypes.FREE;
        }
        // Set after the random fill, so the goal cannot end up blocked.
        field[side - 1, side - 1] = CellTypes.TARGET;
        var (start, goal) = (new Vector2IntSys(0, 0), new Vector2IntSys(side - 1, side - 1));
        // An empty path would mean timing a search that fails. The fixed seed keeps the field, and
        // so this answer, the same from run to run.
        if (AStarPathFinder.FindPath(field, start, goal).Count == 0)
            throw new InvalidOperationException("There must be a way.");
        Measure.Print("location.path", Measure.Median(1000, () => AStarPathFinder.FindPath(field, start, goal)), "ms");
    }

    private static JConfigLocation MakePlace()
    {
        var random = new Random(5);
        var place = new JConfigLocation { Self = "location/benchmark", Size = new Vector2IntSys(Side, Side) };
        for (int x = 0; x < Side; x++)
        {
            for (int y = 0; y < Side; y++)
                place.FloorsList.Add(new TokenLocationObject { Path = "objects/shared/grass-1", Position = new Vector2IntSys(x, y) });
        }
        for (int i = 0; i < Objects; i++)
        {
            // The upper bound is exclusive, so positions run from 0 to 48 and several objects may
            // share a cell. The draws come in the order x, y, flip; changing it gives another
            // place and figures that cannot be compared.
            place.ObjectsList.Add(new TokenLocationObject
            {
                Path = "objects/" + Kinds[i % Kinds.Length],
                Position = new Vector2IntSys(random.Next(Side - 1), random.Next(Side - 1)),
                Flip = random.Next(2) == 0,
            });
        }
        return place;
    }
}
