using Kernova.Utils.Math;

namespace Mirel.Location.Drawables;

/// <summary>Makes objects tappable. All measures are pixels from the object's place.</summary>
public static class ColliderBuilder
{
    /// <summary>One class of steps: which points may come next, and which of two is better.</summary>
    /// <param name="Filter">A point, and the last one of the path.</param>
    /// <param name="IsBetter">A point, the best so far, and the last one of the path.</param>
    private readonly record struct Step(Func<Vector2, Vector2, bool> Filter, Func<Vector2, Vector2, Vector2, bool> IsBetter);

    /// <summary>Along the top to the right, down, along the bottom to the left, up.</summary>
    private static readonly Step[] Steps =
    [
        new(static (q, last) => q.Y == last.Y && q.X > last.X, static (q, best, _) => q.X > best.X),
        new(static (q, last) => q.Y < last.Y, static (q, best, last) => Lean(q, last) < Lean(best, last)),
        new(static (q, last) => q.Y == last.Y && q.X < last.X, static (q, best, _) => q.X < best.X),
        new(static (q, last) => q.Y > last.Y, static (q, best, last) => Lean(q, last) < Lean(best, last)),
    ];

    /// <returns>Null when nothing is described.</returns>
    public static Collider? GenerateColliderByParameters(TokenColliderParameters parameters, bool flip, SceneObject target)
    {
        Collider collider;
        switch (parameters.GetColliderType())
        {
            case ColliderType.Polygon:
                collider = CreatePolygonCollider(parameters.Points, target);
                break;
            case ColliderType.Box:
                collider = CreateBoxCollider(parameters.ColliderSize!, parameters.ColliderCenter ?? Vector2IntSys.Zero, target);
                break;
            default:
                return null;
        }
        if (flip)
            Mirror(collider);
        return collider;
    }

    /// <summary>The way back: what an object's collider would be in a record. Parts of pixels get lost.</summary>
    /// <returns>Null when it has none.</returns>
    public static TokenColliderParameters? GetTokenColliderFromGameObject(SceneObject source) =>
        source.Get<BoxCollider>() is { } box ? new() { ColliderSize = Truncate(box.Size), ColliderCenter = Truncate(box.Offset) }
        : source.Get<PolygonCollider>() is { } polygon ? new() { Points = [.. polygon.Outlines.SelectMany(static outline => outline).Select(Truncate)] }
        : null;

    /// <summary>To the other side of its object.</summary>
    public static void Mirror(Collider collider)
    {
        collider.Offset *= new Vector2(-1, 1);
        if (collider is PolygonCollider polygon)
            polygon.Outlines = [.. polygon.Outlines.Select(static outline => outline.Select(static point => point with { X = -point.X }).ToArray())];
    }

    /// <summary>Joins the outlines of a picture with several parts into one around all of them, clockwise from the upper left.</summary>
    public static void RoundCollider(PolygonCollider collider)
    {
        List<Vector2> remaining = [.. collider.Outlines.SelectMany(static outline => outline)];
        if (remaining.Count == 0)
            return;
        List<Vector2> path = [remaining.OrderByDescending(static point => point.Y).ThenBy(static point => point.X).First()];
        bool moveUp = false;
        while (GetNextPoint(path, remaining, ref moveUp))
        {
            if (path[0] != path[^1])
                continue;
            path.RemoveAt(path.Count - 1);
            break;
        }
        collider.Outlines = [[.. path]];
    }

    private static BoxCollider CreateBoxCollider(Vector2IntSys size, Vector2IntSys center, SceneObject target)
    {
        var box = target.Add<BoxCollider>();
        (box.Size, box.Offset) = ((Vector2)size, (Vector2)center);
        return box;
    }

    private static PolygonCollider CreatePolygonCollider(List<Vector2IntSys> points, SceneObject target)
    {
        var polygon = target.Add<PolygonCollider>();
        polygon.Outlines = [[.. points.Select(static point => (Vector2)point)]];
        return polygon;
    }

    private static Vector2IntSys Truncate(Vector2 point) => new((int)point.X, (int)point.Y);

    private static bool GetNextPoint(List<Vector2> path, List<Vector2> remaining, ref bool moveUp)
    {
        var last = path[^1];
        var before = path.Count >= 3 ? path[^2] : Vector2.Zero;
        for (int i = moveUp ? 2 : 0; i < Steps.Length; i++)
        {
            Vector2? best = null;
            foreach (var point in remaining)
            {
                if (Steps[i].Filter(point, last) && (best is null || Steps[i].IsBetter(point, best.Value, last)))
                    best = point;
            }
            if (best is not { } next || next == before)
                continue;
            path.Add(next);
            remaining.Remove(next);
            moveUp |= i >= 2;
            return true;
        }
        return false;
    }

    private static float Lean(Vector2 point, Vector2 from) => (point.X - from.X) / (point.Y - from.Y);
}
