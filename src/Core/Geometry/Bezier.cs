/*
 * Evaluates Bezier curves of two to four points, either from a stored array or through static
 * methods. Other counts are only warned about, not refused.
 */
using System.Numerics;

namespace Kernova.Utils.Math;

/// <summary>A curve through its first and last point, drawn towards the one or two between them.</summary>
public class Bezier
{
    private readonly Vector2[] _points;

    public Bezier(Vector2[] points)
    {
        ValidatePoints(points);
        // Keeps the caller's array itself, so later changes to its elements move the curve.
        _points = points;
    }

    public Vector2 TargetPoint => _points[^1];

    public Vector2 Calculate(float t) => CalculatePoint(_points, t);

    /// <summary>
    /// Picks the formula by the number of points; two give a straight line. t runs from 0 to 1 and
    /// is not clamped.
    /// </summary>
    public static Vector2 CalculatePoint(Vector2[] points, float t)
    {
        ValidatePoints(points);
        return points.Length switch
        {
            4 => Calculate4Point(points, t),
            3 => Calculate3Point(points, t),
            _ => points[0] + (points[1] - points[0]) * t,
        };
    }

    public static Vector2 Calculate3Point(Vector2[] points, float t)
    {
        float u = 1 - t;
        return u * u * points[0] + u * 2 * t * points[1] + t * t * points[2];
    }

    /// <summary>
    /// At t = 0.5 the weights are 0.125, 0.375, 0.375 and 0.125; they add up to 1.
    /// </summary>
    public static Vector2 Calculate4Point(Vector2[] points, float t)
    {
        float u = 1 - t;
        return u * (u * u) * points[0] + u * (t * 3 * u) * points[1] + u * (t * 3 * t) * points[2] + t * t * t * points[3];
    }

    public static void ValidatePoints(Vector2[] points)
    {
        if (points.Length <= 1)
            Log.Warning($"Not enough ({points.Length}) points for bezier curve!");
        else if (points.Length >= 5)
            Log.Warning($"Too much ({points.Length}) points for bezier curve!");
    }
}
