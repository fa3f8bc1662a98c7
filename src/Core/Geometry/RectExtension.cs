using System.Drawing;
using System.Numerics;
using Color = Engine.Color;

namespace Kernova.Extensions;

public static class RectExtension
{
    /// <summary>Without any size, wherever it lies.</summary>
    public static bool IsEmpty(this Rect rect) => rect.Width.IsApproximately(0) && rect.Height.IsApproximately(0);

    public static bool IsZero(this Rect rect) => rect.IsEmpty() && rect.X.IsApproximately(0) && rect.Y.IsApproximately(0);

    /// <summary>Grown to hold the point.</summary>
    public static Rect Include(this Rect rect, Vector2 point) =>
        Rect.FromCorners(Vector2.Min(rect.Min, point), Vector2.Max(rect.Max, point));

    public static Vector2 ClosestPointInside(this Rect rect, Vector2 point) =>
        new(point.X.ClampTo(rect.X, rect.Right), point.Y.ClampTo(rect.Y, rect.Top));

    /// <summary>Moves the edges by what is added to them: outwards with negative values left and "top", which is the lower y.</summary>
    public static Rect Expand(this Rect rect, float toLeft, float toRight, float toTop, float toBottom) =>
        Rect.FromCorners(rect.Min + new Vector2(toLeft, toTop), rect.Max + new Vector2(toRight, toBottom));

    public static void DrawDebug(this Rect rect, Color color, float duration)
    {
        Vector3 a = new(rect.X, rect.Y, 0), b = new(rect.X, rect.Top, 0), c = new(rect.Right, rect.Top, 0), d = new(rect.Right, rect.Y, 0);
        DebugLines.Draw(a, b, color, duration);
        DebugLines.Draw(b, c, color, duration);
        DebugLines.Draw(c, d, color, duration);
        DebugLines.Draw(d, a, color, duration);
    }

    /// <summary>From an object's space to the world. Mirrored axes give negative sizes.</summary>
    public static Rect ToGlobal(this Rect rect, SceneObject transform)
    {
        var a = transform.LocalToWorld(rect.Min.WithZ(0));
        var b = transform.LocalToWorld(rect.Max.WithZ(0));
        return new Rect(a.X, a.Y, b.X - a.X, b.Y - a.Y);
    }

    /// <summary>A shared edge is not enough.</summary>
    public static bool Overlaps(this Rectangle r1, Rectangle r2) => r1.IntersectsWith(r2);
}
