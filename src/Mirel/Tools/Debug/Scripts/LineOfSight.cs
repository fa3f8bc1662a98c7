using Kernova.Isometry;
using Kernova.Utils.Math;
using Kernova.Utils.Math.Tests;
using Mirel.Location.Path;

namespace Mirel.Debuggers;

/// <summary>The line from the avatar to the mouse with the cells that it passes, and in red where the first obstacle ends the view.</summary>
public sealed class LineOfSight : Component
{
    private VisionLineTester _line = null!;

    /// <summary>Logs the line as a case for a test.</summary>
    public void Dump() => _line.DumpTestData();

    protected override void OnCreated()
    {
        _line = Owner.Add<VisionLineTester>();
        (_line.start, _line.finish) = (new SceneObject("Avatar", Owner), new SceneObject("Mouse", Owner));
    }

    protected override void OnFrame()
    {
        if (LocationController.Current?.Avatar.GetAvatarObject() is not { } avatar || Camera.Main.Alive() is not { } camera)
            return;
        // The middle of its cell.
        var eye = Iso.FromLocationToWorld(new Vector2(avatar.Position.X - 0.5f, avatar.Position.Y - 0.5f));
        var mouse = camera.ScreenToWorld(Input.MousePosition).AsVector2();
        (_line.start.Position, _line.finish.Position) = (new Vector3(eye, 0), new Vector3(mouse, 0));
        DrawObstacle(eye, mouse);
    }

    private static void DrawObstacle(Vector2 eye, Vector2 mouse)
    {
        var graph = LocationPathFinder.FillGraph();
        Vector2 from = Iso.FromWorldToLocationFloat(eye), to = Iso.FromWorldToLocationFloat(mouse);
        if (VectorMath.VisionLine(from.X, from.Y, to.X, to.Y, IsObstacle, Iso.PositionRounder) is not { } cell)
            return;
        Intersector.DRAW_OBSTACLE_ZONES = true;
        Intersector.IntersectionWithUpperEdgeOfTheBox(eye, mouse, Iso.FromLocationToWorld(cell), out _, isObstacle: true);

        bool IsObstacle(int x, int y) =>
            x >= 0 && y >= 0 && x < graph.GetLength(0) && y < graph.GetLength(1) && graph[x, y] != CellTypes.FREE;
    }
}
