/*
 * Cuts the quads of a mesh down to the part that a fill amount leaves visible. Keep copies the
 * vertices out, clears the mesh and adds back what remains of each quad, clipped by one straight
 * line or, for round fills, by a sector around the middle of the target. The static lists are
 * scratch space shared by all calls, so calls must not overlap.
 */
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The side that a partly filled image grows from; round ones start at the top.</summary>
public enum FillFrom
{
    Left,
    Right,
    Bottom,
    Top,
    Clockwise,
    CounterClockwise,
}

/// <summary>Leaves only a part of a mesh that is made of quads.</summary>
internal static class MeshCut
{
    private static readonly List<Vertex> Corners = [];
    private static readonly List<Vertex> Piece = [];
    private static readonly List<Vertex> Rest = [];

    public static void Keep(Mesh mesh, Rect target, FillFrom from, float amount)
    {
        Corners.Clear();
        Corners.AddRange(mesh.Vertices);
        var texture = mesh.Parts.Length > 0 ? mesh.Parts[0].Texture : null;
        mesh.Clear();
        if (texture is not null)
            mesh.Use(texture);
        // Every four vertices are one quad, its corners in order around the edge; Slice throws if
        // the count is no multiple of four.
        for (int i = 0; i < Corners.Count; i += 4)
        {
            var quad = CollectionsMarshal.AsSpan(Corners).Slice(i, 4);
            if (from is FillFrom.Clockwise or FillFrom.CounterClockwise)
                KeepSector(mesh, quad, target.Center, amount, from == FillFrom.Clockwise ? 1 : -1);
            else
                Add(mesh, Clip(quad, LineOf(target, from, amount), Piece));
        }
    }

    /// <summary>
    /// Up to one half, the sector is where the first half and the side behind the hand overlap.
    /// Beyond that it is no longer convex, so the first half is added whole and only the other half
    /// is cut: 0.75 clockwise gives the right half and the lower left quarter.
    /// </summary>
    private static void KeepSector(Mesh mesh, ReadOnlySpan<Vertex> quad, Vector2 center, float amount, int direction)
    {
        float angle = amount * MathF.Tau;
        var firstHalf = LineThrough(center, new Vector2(direction, 0));
        var hand = LineThrough(center, new Vector2(-MathF.Cos(angle) * direction, MathF.Sin(angle)));
        if (amount <= 0.5f)
        {
            // The inner result is a view of Piece, so the outer cut must write to another list, or
            // it would clear its own input.
            Add(mesh, Clip(Clip(quad, firstHalf, Piece), hand, Rest));
            return;
        }
        Add(mesh, Clip(quad, firstHalf, Piece));
        Add(mesh, Clip(Clip(quad, -firstHalf, Piece), hand, Rest));
    }

    /// <summary>A line as (a, b, c); what it keeps has a·x + b·y + c ≥ 0.</summary>
    private static Vector3 LineThrough(Vector2 point, Vector2 normal) => new(normal, -Vector2.Dot(point, normal));

    private static Vector3 LineOf(Rect target, FillFrom from, float amount) => from switch
    {
        FillFrom.Left => new(-1, 0, target.X + target.Width * amount),
        FillFrom.Right => new(1, 0, -(target.Right - target.Width * amount)),
        FillFrom.Bottom => new(0, -1, target.Y + target.Height * amount),
        _ => new(0, 1, -(target.Top - target.Height * amount)),
    };

    private static ReadOnlySpan<Vertex> Clip(ReadOnlySpan<Vertex> polygon, Vector3 line, List<Vertex> result)
    {
        result.Clear();
        for (int i = 0; i < polygon.Length; i++)
        {
            ref readonly var a = ref polygon[i];
            ref readonly var b = ref polygon[(i + 1) % polygon.Length];
            float sideA = Vector3.Dot(a.Position with { Z = 1 }, line), sideB = Vector3.Dot(b.Position with { Z = 1 }, line);
            if (sideA >= 0)
                result.Add(a);
            // A corner exactly on the line is kept above and makes no second point here. With
            // sides 3 and -1, part is 3 / 4, three quarters of the way to b.
            if (sideA * sideB < 0)
            {
                float part = sideA / (sideA - sideB);
                result.Add(a with { Position = Vector3.Lerp(a.Position, b.Position, part), Uv = Vector2.Lerp(a.Uv, b.Uv, part) });
            }
        }
        return CollectionsMarshal.AsSpan(result);
    }

    private static void Add(Mesh mesh, ReadOnlySpan<Vertex> polygon)
    {
        int first = mesh.VertexCount;
        foreach (ref readonly var corner in polygon)
            mesh.Add(corner);
        // A fan from the first corner covers the piece because a convex quad stays convex when
        // cut; fewer than three corners give no triangle.
        for (int i = 2; i < polygon.Length; i++)
            mesh.AddTriangle(first, first + i - 1, first + i);
    }
}
