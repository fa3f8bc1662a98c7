using System.Numerics;
using Kernova.Isometry;

namespace Mirel.Location;

/// <summary>The form of shadows, and whether one covers the base of another.</summary>
internal static class ShadowPolygon
{
    /// <summary>How far a picture may reach below its footprint before that counts.</summary>
    private const float OFFSET_BOUNDS = 4;

    /// <summary>Shadows are a little smaller than their cells, so that neighbours don't cover each other.</summary>
    private const float Gap = 2;

    /// <returns>Whether the last two corners are in use.</returns>
    public static bool Fill(Span<Vector2> corners, LocationObject obj)
    {
        var place = obj.Drawable.Owner.LocalPosition;
        var size = obj.Size;
        // The avatar's cells are smaller by the gap; all others stand in theirs with the gap around them.
        float cellX = obj.IsAvatar ? Iso.CellX - Gap : Iso.CellX, cellY = obj.IsAvatar ? Iso.CellY - Gap : Iso.CellY;
        float inset = obj.IsAvatar ? 0 : Gap;
        float bottom = place.Y - Iso.CellY + Gap;
        float top = place.Y + obj.GetShadowHeight() + Gap;
        float left = place.X - cellX / 2 * size.X + inset, right = place.X + cellX / 2 * size.Y - inset;
        corners[0] = new Vector2(left, bottom + cellY / 2 * size.X);
        corners[1] = new Vector2(place.X, bottom);
        corners[2] = new Vector2(right, bottom + cellY / 2 * size.Y);
        corners[3] = new Vector2(right, top);
        corners[4] = new Vector2(left, top);
        var bounds = obj.GetRenderersBounds();
        if (bounds == default || bounds.Y >= place.Y - Iso.CellY - OFFSET_BOUNDS)
        {
            corners[5] = corners[6] = default;
            return false;
        }
        corners[5] = new Vector2(left, bounds.Y);
        corners[6] = new Vector2(right, bounds.Y);
        return true;
    }

    /// <summary>Whether a shadow covers the base of another one.</summary>
    public static bool IsClosed(ShadowOfObject near, ShadowOfObject far)
    {
        ReadOnlySpan<Vector2> s = near.Poly, t = far.Poly;
        if (Contains(s, t[0]) || Contains(s, t[1]) || Contains(s, t[2])
            || BaseCrosses(t, s[4], s[3]) || BaseCrosses(t, s[3], s[2]) || BaseCrosses(t, s[4], s[0]))
        {
            return true;
        }
        return far.HasLowPart && (Contains(s, t[5]) || Contains(s, t[6]) || BaseCrosses(s, t[0], t[5]) || BaseCrosses(s, t[2], t[6]));
    }

    private static bool BaseCrosses(ReadOnlySpan<Vector2> poly, Vector2 a, Vector2 b) => Cross(poly[0], poly[1], a, b) || Cross(poly[1], poly[2], a, b);

    /// <summary>The upright sides make it simple: between them, over both lower edges and below the top.</summary>
    private static bool Contains(ReadOnlySpan<Vector2> poly, Vector2 point) =>
        point.X > poly[0].X && point.X < poly[2].X && point.Y < poly[3].Y
        && Rotate(poly[0], poly[1], point) > 0 && Rotate(poly[1], poly[2], point) > 0;

    private static bool Cross(Vector2 a1, Vector2 a2, Vector2 b1, Vector2 b2)
    {
        if (Math.Max(a1.Y, a2.Y) < Math.Min(b1.Y, b2.Y) || Math.Min(a1.Y, a2.Y) > Math.Max(b1.Y, b2.Y)
            || Math.Min(a1.X, a2.X) > Math.Max(b1.X, b2.X) || Math.Max(a1.X, a2.X) < Math.Min(b1.X, b2.X))
        {
            return false;
        }
        var (a, b, gap) = (a2 - a1, b2 - b1, a1 - b1);
        float d = a.X * b.Y - a.Y * b.X;
        if (d == 0)
            return false;
        float u = (gap.Y * b.X - gap.X * b.Y) / d, v = (a.X * gap.Y - a.Y * gap.X) / d;
        return u is >= 0 and <= 1 && v is >= 0 and <= 1;
    }

    private static float Rotate(Vector2 a, Vector2 b, Vector2 c) => (b.X - a.X) * (c.Y - b.Y) - (b.Y - a.Y) * (c.X - b.X);
}
