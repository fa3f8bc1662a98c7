/*
 * Finds where a segment crosses the outline or the diagonals of one cell's diamond. The three
 * IntersectionWith queries first go through MayIntersect, which computes the corners and drops
 * segments that lie beyond one side of the bounding box. They then offer edge after edge to a
 * Choose method, which keeps the best point so far in result and distance. The corners are static,
 * so each query overwrites those of the last, and LogPoints and DebugDrawObstacleZone show
 * whichever cell was set up latest.
 */
using System.Numerics;
using Kernova.Isometry;

namespace Kernova.Utils.Math;

/// <summary>
/// Where a segment meets the diamond of a cell, which hangs from its top corner. Points are near or far as seen from the
/// segment's start. For the main thread.
/// </summary>
public static class Intersector
{
    /// <summary>
    /// Draws the diamonds that pass the box test, red for obstacles and green for others. The
    /// isObstacle arguments serve only to pick this colour.
    /// </summary>
    public static bool DRAW_OBSTACLE_ZONES;

    /// <summary>
    /// Read once, when the class initializes, so Iso needs its provider before that for another
    /// cell size to count. The default of 100 by 50 gives halves of 50 and 25.
    /// </summary>
    private static readonly float HALF_CELL_X = Iso.CellX / 2f;
    private static readonly float HALF_CELL_Y = Iso.CellY / 2f;

    private static Vector2 _top;
    private static Vector2 _right;
    private static Vector2 _bottom;
    private static Vector2 _left;
    private static Vector2 _min;
    private static Vector2 _max;

    /// <summary>
    /// Y grows upwards. With halves of 50 and 25, a pos of (0, 0) puts right at (50, -25), bottom
    /// at (0, -50) and left at (-50, -25), in a box from (-50, -50) to (50, 0).
    /// </summary>
    public static void SetupIntersectionPoints(Vector2 pos)
    {
        _top = pos;
        _right = new Vector2(pos.X + HALF_CELL_X, pos.Y - HALF_CELL_Y);
        _bottom = new Vector2(pos.X, pos.Y - 2 * HALF_CELL_Y);
        _left = new Vector2(pos.X - HALF_CELL_X, pos.Y - HALF_CELL_Y);
        _min = new Vector2(_left.X, _bottom.Y);
        _max = new Vector2(_right.X, _top.Y);
    }

    /// <summary>The nearest point on the upper edges; without one, the farthest on the lower edges.</summary>
    public static bool IntersectionWithUpperEdgeOfTheBox(Vector2 start, Vector2 end, Vector2 pos, out Vector2? result, bool isObstacle = false)
    {
        result = null;
        if (!MayIntersect(start, end, pos, isObstacle))
            return false;
        float distance = float.MaxValue;
        ChooseProximalIntersection(_left, _top, start, end, ref result, ref distance);
        ChooseProximalIntersection(_top, _right, start, end, ref result, ref distance);
        if (result is not null)
            return true;
        // The farthest search keeps only greater distances, so it can't go on from float.MaxValue.
        // Starting at 0 also means that a hit exactly on the segment's start is not taken here.
        distance = 0;
        ChooseDistalIntersection(_right, _bottom, start, end, ref result, ref distance);
        ChooseDistalIntersection(_bottom, _left, start, end, ref result, ref distance);
        return result is not null;
    }

    /// <summary>The farthest point on any edge.</summary>
    public static bool IntersectionWithFarEdgeOfTheBox(Vector2 start, Vector2 end, Vector2 pos, out Vector2? result, bool isObstacle = false)
    {
        result = null;
        if (!MayIntersect(start, end, pos, isObstacle))
            return false;
        float distance = 0;
        ChooseDistalIntersection(_top, _right, start, end, ref result, ref distance);
        ChooseDistalIntersection(_right, _bottom, start, end, ref result, ref distance);
        ChooseDistalIntersection(_bottom, _left, start, end, ref result, ref distance);
        ChooseDistalIntersection(_left, _top, start, end, ref result, ref distance);
        return result is not null;
    }

    /// <summary>The nearest point on the two diagonals.</summary>
    public static bool IntersectionWithCross(Vector2 start, Vector2 end, Vector2 pos, out Vector2? result, bool isObstacle = false)
    {
        result = null;
        if (!MayIntersect(start, end, pos, isObstacle))
            return false;
        // Starts at the largest value so that the first crossing found replaces it.
        float distance = float.MaxValue;
        ChooseProximalIntersection(_top, _bottom, start, end, ref result, ref distance);
        ChooseProximalIntersection(_right, _left, start, end, ref result, ref distance);
        return result is not null;
    }

    /// <summary>
    /// The caller passes the same result and distance for each edge. Distance is squared, which
    /// keeps the order without a root, and on a tie the earlier edge stays.
    /// </summary>
    public static void ChooseProximalIntersection(
        Vector2 p1, Vector2 p2, Vector2 start, Vector2 end, ref Vector2? result, ref float distance)
    {
        if (VectorMath.Intersection(start, end, p1, p2, out var point) && SqrDistance(start, point) < distance)
            (result, distance) = (point, SqrDistance(start, point));
    }

    public static void ChooseDistalIntersection(
        Vector2 p1, Vector2 p2, Vector2 start, Vector2 end, ref Vector2? result, ref float distance)
    {
        if (VectorMath.Intersection(start, end, p1, p2, out var point) && SqrDistance(start, point) > distance)
            (result, distance) = (point, SqrDistance(start, point));
    }

    public static float SqrDistance(Vector2 a, Vector2 b) => Vector2.DistanceSquared(a, b);

    /// <summary>The corners of the last diamond.</summary>
    public static string LogPoints() => $"{P(_left)},{P(_top)},{P(_right)},{P(_bottom)}";

    /// <summary>
    /// Invariant, because a decimal comma would look like the one between the coordinates.
    /// </summary>
    public static string P(Vector2 v) => FormattableString.Invariant($"P({v.X},{v.Y})");

    public static void DebugDrawObstacleZone(Vector2 start, Color color)
    {
        // The mean of the four corners is the diamond's centre.
        DebugLines.Draw(start.WithZ(0), ((_top + _right + _bottom + _left) / 4).WithZ(0), color);
        DebugLines.Draw(_top.WithZ(0), _right.WithZ(0), color);
        DebugLines.Draw(_right.WithZ(0), _bottom.WithZ(0), color);
        DebugLines.Draw(_bottom.WithZ(0), _left.WithZ(0), color);
        DebugLines.Draw(_left.WithZ(0), _top.WithZ(0), color);
    }

    private static bool MayIntersect(Vector2 start, Vector2 end, Vector2 pos, bool isObstacle)
    {
        SetupIntersectionPoints(pos);
        // A cheap test before the edges. With a right side at x = 50, a segment from (60, 10) to
        // (90, -20) has both ends beyond it and is dropped. Passing proves no crossing yet.
        if (!MathExtension.CanIntersect(start, end, _min, _max))
        {
            DebugDrawObstacleZone(start, new Color(0, 1, 1));
            return false;
        }
        if (DRAW_OBSTACLE_ZONES)
            DebugDrawObstacleZone(start, isObstacle ? Color.Red : Color.Green);
        return true;
    }
}
