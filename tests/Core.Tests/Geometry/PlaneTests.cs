/*
 * Checks the plane geometry behind the isometric grid: crossings of segments and diamonds, Bezier
 * curves, conversion between world and cell space, and the number helpers that go with them. The
 * tests share no state; each one builds its own points or provider and compares the results with
 * literal values. Comparisons are largely exact, so new inputs should give results that floats can
 * hold exactly, or use a tolerance.
 */
using System.Numerics;
using Kernova.Isometry;
using Kernova.Utils.Math;

namespace Core.Tests.Geometry;

public class PlaneTests
{
    [Theory]
    [InlineData("0 0 2 2", "0 2 2 0", 1f, 1f)]
    [InlineData("0 0 1 0", "1 0 1 5", 1f, 0f)] // the ends touch
    [InlineData("2 0 0 2", "0 0 2 2", 1f, 1f)]
    [InlineData("0 0 1 0", "0 1 1 1", null, null)] // parallel
    [InlineData("0 0 1 0", "2 0 3 0", null, null)] // on one line
    [InlineData("0 0 1 0", "2 -1 2 1", null, null)]
    public void Segments_meet(string a, string b, float? x, float? y)
    {
        // Joining the strings gives eight numbers, four per segment: "0 0 2 2" and "0 2 2 0"
        // become (0, 0)-(2, 2) and (0, 2)-(2, 0), which cross at (1, 1).
        float[] p = [.. $"{a} {b}".Split(' ').Select(float.Parse)];
        bool meets = VectorMath.Intersection(new(p[0], p[1]), new(p[2], p[3]), new(p[4], p[5]), new(p[6], p[7]), out var point);
        Assert.Equal(x is not null, meets);
        // On a miss the out point must be (0, 0), so null coordinates fall back to 0.
        Assert.Equal(new Vector2(x ?? 0, y ?? 0), point);
    }

    [Fact]
    public void Diamonds_are_met_at_the_right_edge()
    {
        // The diamond below (0, 0): right (50, -25), bottom (0, -50), left (-50, -25).
        var top = Vector2.Zero;
        Assert.True(Intersector.IntersectionWithUpperEdgeOfTheBox(new(0, 100), new(0, -100), top, out var near));
        Assert.Equal(new Vector2(0, 0), near);
        // At x = 10 the diamond reaches from -10 / 2 = -5 down to -50 + 10 / 2 = -45. The line
        // comes from above, so its far crossing is the lower one.
        Assert.True(Intersector.IntersectionWithFarEdgeOfTheBox(new(10, 100), new(10, -100), top, out var far));
        Assert.Equal(new Vector2(10, -45), far);
        // This line passes x = 0 at y = -25.05, on the vertical diagonal. It would meet the
        // horizontal one, y = -25, only at x = -100, outside the diamond.
        Assert.True(Intersector.IntersectionWithCross(new(-100, -25), new(100, -25.1f), top, out var cross));
        Assert.InRange(cross!.Value.X, -1, 1);

        // From below, ending inside: only lower edges are crossed.
        Assert.True(Intersector.IntersectionWithUpperEdgeOfTheBox(new(10, -100), new(10, -30), top, out var lower));
        Assert.Equal(new Vector2(10, -45), lower);
        // The right corner lies at x = 50, so a line at x = 60 misses and the out value is null,
        // not a zero vector.
        Assert.False(Intersector.IntersectionWithFarEdgeOfTheBox(new(60, 0), new(60, -50), top, out var none));
        Assert.Null(none);
    }

    [Fact]
    public void Curves_pass_their_ends()
    {
        Vector2[] p = [new(0, 0), new(1, 4), new(3, 4), new(4, 0)];
        Assert.Equal(p[0], new Bezier(p).Calculate(0));
        Assert.Equal(p[3], new Bezier(p).Calculate(1));
        // At 0.5 the cubic weights are 1, 3, 3 and 1 eighths: x = (0 + 3 + 9 + 4) / 8 = 2, y = (12
        // + 12) / 8 = 3.
        Assert.Equal(new Vector2(2, 3), new Bezier(p).Calculate(0.5f));
        Assert.Equal(0.25f * p[0] + 0.5f * p[1] + 0.25f * p[2], Bezier.CalculatePoint(p[..3], 0.5f));
        // Only the first two points count here: p0 + 2 * (p1 - p0) = (2, 8), which also shows that
        // the parameter is not clamped to 1.
        Assert.Equal(new Vector2(2, 8), Bezier.CalculatePoint([.. p, new(9, 9)], 2)); // too many: a straight line
        Assert.Throws<IndexOutOfRangeException>(() => new Bezier([new(1, 1)]).Calculate(0));
    }

    /// <summary>
    /// The rows follow wx = 50 * (ly - lx) and wy = 25 * (lx + ly): (2, 3) gives (50, 125). The
    /// cell is the floor plus one, so a whole location such as 2 belongs to cell 3.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, 0, 1, 1)]
    [InlineData(2, 3, 50, 125, 3, 4)]
    [InlineData(1, 0, -50, 25, 2, 1)]
    [InlineData(0.5f, 2.25f, 87.5f, 68.75f, 1, 3)]
    public void Locations_and_the_world_convert_both_ways(float lx, float ly, float wx, float wy, int cellX, int cellY)
    {
        var cells = new IsoCoordProvider();
        Assert.Equal(new Vector2(wx, wy), cells.FromLocationToWorld(new Vector2(lx, ly)));
        Assert.Equal(new Vector2(lx, ly), cells.FromWorldToLocationFloat(new Vector2(wx, wy)));
        Assert.Equal(new Vector2IntSys(cellX, cellY), cells.FromWorldToLocation(new Vector2(wx, wy)));
    }

    [Fact]
    public void Rounders_keep_exact_numbers()
    {
        var cells = new IsoCoordProvider(new Vector2IntSys(64, 32));
        // The rounder goes up and keeps whole numbers, so 2 stays 2 here, unlike in the conversion
        // from the world.
        Assert.Equal((0, 2, 3), (cells.PositionRounder(-0.5f), cells.PositionRounder(2), cells.PositionRounder(2.01f)));
        Assert.Equal(new Vector2IntSys(-1, 1), cells.VectorRounder(new Vector2(-1.5f, 0.2f)));
        Assert.Equal(new Vector2(0, 96), cells.FromLocationToWorld(new Vector2IntSys(3, 3)));
        Assert.Equal((100, 50), (Iso.CellX, Iso.CellY));
    }

    [Fact]
    public void Numbers_bend_as_prices_days_and_distances_need()
    {
        // Positive values give at least 1, except those so small that they count as zero; negative
        // ones give 0.
        Assert.Equal([1, 2, 0, 0], new[] { 0.5f, 2.7f, 0.000001f, -3 }.Select(p => p.FloorToInt1But0()));
        // Halves go to the even neighbour: 2.5 becomes 2, but 3.5 becomes 4.
        Assert.Equal([2, 4, 1, 0], new[] { 2.5f, 3.5f, 0.4f, 0 }.Select(p => p.RoundToInt1But0()));
        // Days wrap with a period of 7: -6 + 7 = 1 and 15 - 14 = 1.
        Assert.Equal([7, 1, 1, 1, 4, 7], new[] { 0, 8, -6, 15, 4, 7 }.Select(day => day.ShiftToRange(1, 7)));
        Assert.Equal((0f, 100000f), (0.00001f.InvOrZero(), MathF.Round(0.00001f.InvOrZero(0.00001f))));

        Vector2 min = new(0, 0), max = new(10, 10);
        Vector2[] points = [new(-1, 5), new(11, 11), new(5, -1), new(5, 5)];
        // The bits are 1 left, 2 right, 4 below and 8 above, so (11, 11) gives 2 + 8 = 10. Ends
        // that share a bit, as in the next check, cannot have the box between them.
        Assert.Equal([1, 10, 4, 0], points.Select(p => MathExtension.CohenSutherlandCode(p, min, max)));
        Assert.False(MathExtension.CanIntersect(new(-1, -1), new(-2, 5), min, max));
        Assert.True(MathExtension.CanIntersect(new(-1, 5), new(11, 5), min, max));

        Assert.Equal(1, MathExtension.SquareDistanceFromPointToSection(new(0, 1), new(-1, 0), new(1, 0)));
        Assert.Equal(4, MathExtension.SquareDistanceFromPointToSection(new(3, 0), new(-1, 0), new(1, 0)));
        // A section of no length acts as a point: 3 * 3 + 4 * 4 = 25.
        Assert.Equal(25, MathExtension.SquareDistanceFromPointToSection(new(5, 6), new(2, 2), new(2, 2)));
    }
}
