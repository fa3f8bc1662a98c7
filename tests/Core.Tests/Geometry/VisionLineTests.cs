/*
 * Tests the walk of a line across grid cells, which hands each cell to a callback until one is
 * accepted. Cells are numbered by rounding up, so 0.5 lies in cell 1 and a whole number belongs to
 * the cell that ends there. Fixed rows pin down the exact order of cells, random lines check the
 * last cell, and the remaining tests cover stopping early and the arithmetic helpers.
 */
using System.Numerics;
using Kernova.Isometry;
using Kernova.Utils.Math;

namespace Core.Tests.Geometry;

public class VisionLineTests
{
    private static readonly IsoCoordProvider Cells = new();

    [Theory]
    [InlineData(0.5f, 0.5f, 2.5f, 0.5f, "(1, 1) (2, 1) (3, 1)")]
    [InlineData(2.5f, 0.5f, 0.5f, 0.5f, "(3, 1) (2, 1) (1, 1)")]
    [InlineData(0.2f, 0.2f, 0.8f, 0.7f, "(1, 1)")]
    // Through corners: both cells beside the corner, then the one behind it.
    [InlineData(0.5f, 0.5f, 2.5f, 2.5f, "(1, 1) (2, 1) (1, 2) (2, 2) (3, 2) (2, 3) (3, 3)")]
    [InlineData(2.5f, 2.5f, 0.5f, 0.5f, "(3, 3) (2, 3) (3, 2) (2, 2) (1, 2) (2, 1) (1, 1)")]
    // Steep lines keep the caller's x and y.
    [InlineData(0.5f, 0.5f, 0.6f, 2.5f, "(1, 1) (1, 2) (1, 3)")]
    [InlineData(0.6f, 0.9f, 1.5f, 3.1f, "(1, 1) (1, 2) (2, 2) (2, 3) (2, 4)")]
    // Along a border between cells the line stays in its own row.
    [InlineData(0.5f, 2, 2.5f, 2, "(1, 2) (2, 2) (3, 2)")]
    [InlineData(2, 3.5f, 2, 1.5f, "(2, 4) (2, 3) (2, 2)")]
    [InlineData(0, 0, 3, 0, "(0, 0) (1, 0) (2, 0) (3, 0)")]
    public void Visits_every_cell_on_the_way(float x1, float y1, float x2, float y2, string cells)
    {
        var visited = new List<string>();
        // Returning false refuses each cell, so the walk runs to its end and the result is null.
        var found = VectorMath.VisionLine(x1, y1, x2, y2, (x, y) =>
        {
            visited.Add($"({x}, {y})");
            return false;
        }, Cells.PositionRounder);

        Assert.Null(found);
        Assert.Equal(cells, string.Join(' ', visited));
    }

    [Fact]
    public void Ends_in_the_last_cell_from_anywhere()
    {
        // The fixed seed draws the same lines on every run, so a failure can be repeated.
        var random = new Random(5);
        for (int i = 0; i < 2000; i++)
        {
            // Quarters put many ends on borders and corners.
            float[] p = [.. Enumerable.Range(0, 4).Select(_ => random.Next(-20, 20) / 4f)];
            (int X, int Y) last = default;
            int count = 0;
            VectorMath.VisionLine(p[0], p[1], p[2], p[3], (x, y) =>
            {
                // Overwritten at each cell, so after the walk it holds the last one visited.
                last = (x, y);
                count++;
                return false;
            }, Cells.PositionRounder);

            // The end goes through the same rounding as the walk; otherwise ends on borders would
            // be assigned to another cell.
            var end = Cells.VectorRounder(new Vector2(p[2], p[3]));
            Assert.True(last == (end.X, end.Y), $"{string.Join(", ", p)} ended in {last}");
            // A line whose two ends coincide still visits its one cell, hence the lower bound of
            // 1.
            Assert.InRange(count, 1, 30);
        }
    }

    [Fact]
    public void Stops_at_the_first_cell_that_is_accepted()
    {
        // The start cell is offered too, so a callback that accepts everything stops there.
        Assert.Equal(new Vector2IntSys(1, 1), VectorMath.VisionLine(0.5f, 0.5f, 9, 9, (_, _) => true, Cells.PositionRounder));
        Assert.Equal(new Vector2IntSys(2, 4), VectorMath.VisionLine(1.5f, 0.5f, 1.6f, 9, (_, y) => y == 4, Cells.PositionRounder));
        var error = Assert.Throws<ArgumentNullException>(() => VectorMath.VisionLine(0, 0, 1, 1, null!, Cells.PositionRounder));
        // Only the start is compared, because ArgumentNullException can append the parameter name
        // to its message.
        Assert.StartsWith("ShouldStopAtPoint should never be null in VectorMath.VisionLine", error.Message);
    }

    [Fact]
    public void Measures_the_way_to_the_next_border()
    {
        // The result is the share of a cell left in the given direction: from 2.25 it is 0.75 up
        // to 3 and 0.25 down to 2.
        Assert.Equal(0.75f, VectorMath.CellPercent(2.25f, Cells.PositionRounder, 1));
        Assert.Equal(0.25f, VectorMath.CellPercent(2.25f, Cells.PositionRounder, -1));
        Assert.Equal(float.PositiveInfinity, VectorMath.SafeDivide(1, 0));
        Assert.Equal(float.NegativeInfinity, VectorMath.SafeDivide(-1, 0));
        // This case differs from plain float division, which would give NaN.
        Assert.Equal(0, VectorMath.SafeDivide(0, 0));
    }
}
