/*
 * Add places two vertices at each point, one to either side of the path, and joins neighbouring
 * pairs with two triangles. Way supplies the directions before and after a point, from which Add
 * finds the sideways direction and the mitre. Bends are measured in X and Y only; Z is just
 * carried along.
 */
namespace Engine;

internal readonly record struct RibbonPoint(Vector3 Place, float Width, Tint Tint);

/// <summary>Turns a row of points into a band of changing width and colour, mitred at its bends.</summary>
internal static class Ribbon
{
    /// <summary>Longer mitres would stick out of sharp bends.</summary>
    private const float LongestMitre = 2;

    public static void Add(Mesh mesh, ReadOnlySpan<RibbonPoint> points, Sprite sprite, bool isClosed = false)
    {
        if (points.Length < 2)
            return;
        int first = mesh.VertexCount;
        // A closed band repeats its first point at the end, so the sprite can run its full width
        // round to the start.
        int count = isClosed ? points.Length + 1 : points.Length;
        for (int i = 0; i < count; i++)
        {
            ref readonly var point = ref points[i % points.Length];
            var before = Way(points, i - 1, isClosed);
            var after = Way(points, i, isClosed);
            if (before == Vector2.Zero)
                before = after;
            if (after == Vector2.Zero)
                after = before;
            var side = before + after;
            // In a full turn back the two directions cancel out, so the incoming one is used.
            side = side.LengthSquared() < 1e-8f ? before : Vector2.Normalize(side);
            // Keeps the band's width through a bend: at 90 degrees the dot product is 0.707 and
            // the factor 1.414. The limit of 2 is reached at 120 degrees, and the small floor
            // prevents division by zero.
            float mitre = Math.Min(1 / Math.Max(Vector2.Dot(side, before), 1e-3f), LongestMitre);
            var reach = new Vector3(-side.Y, side.X, 0) * (point.Width / 2 * mitre);
            float along = sprite.Size.X * i / (count - 1);
            var vertex = mesh.Start(sprite, point.Tint);
            vertex.Position = point.Place + reach;
            vertex.Uv = sprite.ToTexture(new Vector2(along, sprite.Size.Y));
            mesh.Add(vertex);
            vertex.Position = point.Place - reach;
            vertex.Uv = sprite.ToTexture(new Vector2(along, 0));
            mesh.Add(vertex);
        }
        // Steps from pair to pair; the last pair has no follower, hence the - 2.
        for (int i = first; i < mesh.VertexCount - 2; i += 2)
        {
            mesh.AddTriangle(i, i + 1, i + 3);
            mesh.AddTriangle(i, i + 3, i + 2);
        }
    }

    /// <summary>The direction from a point to the next; zero at open ends and where both lie on one place.</summary>
    private static Vector2 Way(ReadOnlySpan<RibbonPoint> points, int from, bool isClosed)
    {
        if (!isClosed && (from < 0 || from + 1 >= points.Length))
            return Vector2.Zero;
        // Adding the length before the remainder turns -1 into the last point of a closed band.
        var way = points[(from + 1) % points.Length].Place - points[(from + points.Length) % points.Length].Place;
        var flat = new Vector2(way.X, way.Y);
        return flat.LengthSquared() < 1e-12f ? Vector2.Zero : Vector2.Normalize(flat);
    }
}
