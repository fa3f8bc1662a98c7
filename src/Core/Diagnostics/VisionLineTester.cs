/*
 * Draws, on each frame, the line between two marker objects and the grid cells that
 * VectorMath.VisionLine visits for it, and can log the same walk as test code. World positions are
 * turned into grid coordinates by ToGrid, and the walk reports each cell to a callback. When
 * drawing, that callback is Point, which takes its colour and running number from fields that
 * DebugVisionLine sets beforehand. When dumping, a lambda appends the cells to a text instead.
 */
using System.Globalization;
using System.Numerics;
using System.Text;
using Kernova.Isometry;

namespace Kernova.Utils.Math.Tests;

/// <summary>Shows the line between two markers, and the cells that it passes in their order, with debug lines.</summary>
public class VisionLineTester : Component
{
    private readonly ILocationCoordProvider _coordProvider = new IsoCoordProvider();
    private Color _currentColor;
    /// <summary>
    /// Number of the next visited cell; DebugVisionLine resets it and Point counts it up.
    /// </summary>
    private int _pointIndex;

    /// <summary>
    /// Signature of the walk under test, so that other versions can be drawn by the same code. The
    /// callbacks passed from here return false at each cell, so they never ask for a stop.
    /// </summary>
    public delegate Vector2IntSys? VisionFunc(
        float x1, float y1, float x2, float y2, Func<int, int, bool> ShouldStopAtPoint, Func<float, int> Rounding);

    [Authored]
    public SceneObject start { get; set; }

    [Authored]
    public SceneObject finish { get; set; }

    public Vector2 startPoint { get; private set; }

    public Vector2 finishPoint { get; private set; }

    /// <summary>How far the start is from the next cell, along each axis.</summary>
    public Vector2 startPercent { get; private set; }

    /// <summary>Steps in x for each step in y.</summary>
    public float m { get; private set; }

    /// <summary>Moves this object to the origin and leaves the markers where they are.</summary>
    public void SetPositions()
    {
        // Read before the owner moves: markers that hang below it would move along, so their world
        // positions are written back afterwards.
        var (from, to) = (start.Position, finish.Position);
        Owner.Position = Vector3.Zero;
        (start.Position, finish.Position) = (from, to);
    }

    /// <summary>Logs the line and its cells as a line of code for a test.</summary>
    public void DumpTestData()
    {
        // Markers at (1.5, 2) and (3, 4) with cells (0,1) and (1,1) give: new TestData(ToGrid(1.5,
        // 2), ToGrid(3, 4), Result(P(0,1), P(1,1))), and the invariant culture keeps a decimal
        // comma from splitting an argument.
        var text = new StringBuilder("new TestData(");
        foreach (var marker in (ReadOnlySpan<SceneObject>)[start, finish])
            text.Append(CultureInfo.InvariantCulture, $"ToGrid({marker.Position.X}, {marker.Position.Y}), ");
        text.Append("Result(");
        DumpPoints(text);
        EngineLog.Info(text.Append(")),").ToString());
    }

    public void DumpPoints(StringBuilder sb)
    {
        // Empty for the first cell only; the lambda captures the variable and changes it after
        // each append.
        string separator = "";
        Vector2 from = ToGrid(start), to = ToGrid(finish);
        VectorMath.VisionLine(from.X, from.Y, to.X, to.Y, (x, y) =>
        {
            sb.Append(CultureInfo.InvariantCulture, $"{separator}P({x},{y})");
            separator = ", ";
            return false;
        }, Rounding);
    }

    public void DebugVisionLine(Vector2 startPoint, Vector2 finishPoint, Color color, VisionFunc visionFunc)
    {
        // Must be set before visionFunc runs, since Point has no colour parameter and reads this
        // field.
        _currentColor = color;
        var endColor = Color.Lerp(color, Color.White, 0.7f);
        DrawPoint(startPoint, endColor, 0.95f);
        DrawPoint(finishPoint, endColor, 0.95f);
        _pointIndex = 0;
        visionFunc(startPoint.X, startPoint.Y, finishPoint.X, finishPoint.Y, Point, Rounding);
    }

    /// <param name="randomSize">How far corners may stray, so that lines over lines stay visible.</param>
    /// <returns>The middle of the cell.</returns>
    public Vector2 DrawDebugCross(Vector2IntSys locpos, Color color, float crossScale, float randomSize)
    {
        // The cell's location maps to its top corner and the other corners lie below it. With a
        // size of (2, 1), a top at (0, 0) and no stray, right is (1, -0.5), bottom (0, -1), left
        // (-1, -0.5) and the centre (0, -0.5).
        var size = (Vector2)_coordProvider.GetCellSize();
        var corner = _coordProvider.FromLocationToWorld(locpos);
        var top = corner + rand(randomSize);
        var right = corner + new Vector2(size.X / 2, -size.Y / 2) + rand(randomSize);
        var bottom = corner + new Vector2(0, -size.Y) + rand(randomSize);
        var left = corner + new Vector2(-size.X / 2, -size.Y / 2) + rand(randomSize);
        var center = (top + right + bottom + left) / 4;
        Edge(top, right);
        Edge(right, bottom);
        Edge(bottom, left);
        Edge(left, top);
        return center;

        // Scales both ends about the centre: 1 draws the full outline, 0.95 one slightly inside
        // it.
        void Edge(Vector2 a, Vector2 b) =>
            DebugLines.Draw((center + (a - center) * crossScale).WithZ(0), (center + (b - center) * crossScale).WithZ(0), color);
    }

    /// <summary>
    /// Each axis strays on its own, between -size and size; zero or a negative size gives no
    /// offset.
    /// </summary>
    public static Vector2 rand(float size) =>
        size <= 0 ? Vector2.Zero : new Vector2(Random.Shared.NextSingle() * 2 - 1, Random.Shared.NextSingle() * 2 - 1) * size;

    protected override void OnFrame()
    {
        (startPoint, finishPoint) = (ToGrid(start), ToGrid(finish));
        // The last argument is the signed number of cells between start and finish on that axis,
        // so it carries the direction of the line.
        startPercent = new Vector2(
            VectorMath.CellPercent(startPoint.X, Rounding, Rounding(finishPoint.X) - Rounding(startPoint.X)),
            VectorMath.CellPercent(startPoint.Y, Rounding, Rounding(finishPoint.Y) - Rounding(startPoint.Y)));
        // Skipped when both ends have nearly the same y, where the division would fail; m then
        // keeps its former value. From (0, 0) to (4, 2) it is 2.
        if (!finishPoint.Y.IsApproximately(startPoint.Y))
            m = (finishPoint.X - startPoint.X) / (finishPoint.Y - startPoint.Y);
        DebugLines.Draw(start.Position, finish.Position, Color.Blue);
        DebugVisionLine(startPoint, finishPoint, Color.Green, VectorMath.VisionLine);
    }

    private void DrawPoint(Vector2 grid, Color color, float scale) =>
        DrawDebugCross(_coordProvider.VectorRounder(grid), color, scale, randomSize: 1);

    private bool Point(int x, int y)
    {
        DrawDebugCross(new Vector2IntSys(x, y), _currentColor, crossScale: 1, randomSize: 0);
        DebugExtension.DrawNumber(_pointIndex++, FromGrid, new Vector2(x, y), _currentColor, 1);
        DebugExtension.DrawNumber(x, FromGrid, new Vector2(x, y - 0.2f), Color.Black, 0.2f);
        DebugExtension.DrawNumber(y, FromGrid, new Vector2(x, y), Color.Black, 0.2f);
        return false;
    }

    /// <summary>
    /// The walk and the cell percentages share this rounding, so they agree on which cell a
    /// coordinate belongs to.
    /// </summary>
    private int Rounding(float v) => _coordProvider.PositionRounder(v);

    private Vector2 FromGrid(Vector2 location) => _coordProvider.FromLocationToWorld(location);

    private Vector2 ToGrid(SceneObject marker) => _coordProvider.FromWorldToLocationFloat(new Vector2(marker.Position.X, marker.Position.Y));
}
