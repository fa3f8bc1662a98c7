using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A corner as the graphics card reads it.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct Corner
{
    public Vector2 Place;
    public Vector2 Uv;
    public uint Tint;
    public ushort Layer;
    public ushort Mask;

    /// <summary>What is read from the texture is multiplied by the first and moved by the second: this turns distances into ink.</summary>
    public Vector2 Ink;
}

/// <summary>What all corners of one call to the card have in common.</summary>
internal readonly record struct Surface(Texture Texture, Material? Material, bool IsSolid);

/// <summary>Copies meshes into the frame's buffer, as many as possible for each call to the card.</summary>
internal sealed class Painter(GraphicsCard card, DrawOrder order)
{
    private Corner[] _corners = new Corner[1 << 14];
    private uint[] _triangles = new uint[1 << 15];
    private int _cornerCount;
    private int _triangleCount;
    private Surface _surface;
    private Matrix4x4 _toPicture;
    private Vector2 _halfSize;

    public void Paint(ReadOnlySpan<Drawn> drawn, in Matrix4x4 toPicture, Texture target, Color? background)
    {
        if (background is { } color)
            card.Clear(color);
        _toPicture = toPicture;
        _halfSize = new Vector2(target.Width, target.Height) / 2;
        var scopes = order.Scopes;
        foreach (ref readonly var item in drawn)
        {
            float alpha = scopes[item.Scope].Alpha;
            if (alpha > 0 && item.Graphic.Color.A > 0)
                Add(item.Graphic, alpha);
        }
        Flush();
    }

    private void Add(Graphic graphic, float alpha)
    {
        var mesh = graphic.Mesh;
        int count = mesh.TriangleNumbers;
        if (count == 0)
            return;
        ref readonly var space = ref graphic.Space;
        var x = ToPicture(space.M11, space.M12, space.M13);
        var y = ToPicture(space.M21, space.M22, space.M23);
        var z = ToPicture(space.M31, space.M32, space.M33);
        var start = ToPicture(space.M41, space.M42, space.M43) + new Vector2(_toPicture.M41, _toPicture.M42);
        if (IsOutside(mesh.Bounds, x, y, z, start))
            return;

        var tint = Tint.From(graphic.Color, alpha, graphic.Additive);
        var parts = mesh.Parts;
        int first = Reserve(mesh.VertexCount, count);
        if (parts.Count <= 1)
        {
            Switch(new Surface(parts.Count == 0 ? Texture.White : parts[0].Texture, graphic.Material, false), ref first);
            Copy(mesh, 0, count, first);
        }
        else
        {
            // Rare: one mesh with several textures.
            for (int i = 0; i < parts.Count; i++)
            {
                int end = i + 1 < parts.Count ? parts[i + 1].FirstNumber : count;
                if (end == parts[i].FirstNumber)
                    continue;
                first = Reserve(mesh.VertexCount, count);
                Switch(new Surface(parts[i].Texture, graphic.Material, false), ref first);
                Copy(mesh, parts[i].FirstNumber, end, first);
                CopyCorners(mesh, x, y, z, start, tint, first);
            }
            return;
        }
        CopyCorners(mesh, x, y, z, start, tint, first);
    }

    private void Copy(Mesh mesh, int from, int to, int first)
    {
        var target = _triangles.AsSpan(_triangleCount, to - from);
        var source = mesh.Triangles[from..to];
        for (int i = 0; i < source.Length; i++)
            target[i] = (uint)(source[i] + first);
        _triangleCount += target.Length;
    }

    private void CopyCorners(Mesh mesh, Vector2 x, Vector2 y, Vector2 z, Vector2 start, Tint tint, int first)
    {
        var source = mesh.Vertices;
        var target = _corners.AsSpan(first, source.Length);
        for (int i = 0; i < target.Length; i++)
        {
            ref readonly var vertex = ref source[i];
            ref var corner = ref target[i];
            corner.Place = x * vertex.Position.X + y * vertex.Position.Y + z * vertex.Position.Z + start;
            corner.Uv = vertex.Uv;
            corner.Tint = (vertex.Tint * tint).Bits;
            corner.Layer = vertex.Layer;
            corner.Mask = 0;
            corner.Ink = vertex.Spread == 0 ? new Vector2(1, 0) : Ink(vertex, x, y);
        }
        _cornerCount = first + source.Length;
    }

    /// <summary>Distances become ink that ends within one pixel, whatever the size.</summary>
    private Vector2 Ink(in Vertex vertex, Vector2 x, Vector2 y)
    {
        var (across, up) = (x * _halfSize, y * _halfSize);
        float pixelsPerUnit = MathF.Sqrt(MathF.Abs(across.X * up.Y - across.Y * up.X));
        float slope = MathF.Max(vertex.Spread * pixelsPerUnit, 1);
        if (vertex.Softness > 0)
            slope = MathF.Min(slope, vertex.Spread / vertex.Softness);
        return new Vector2(slope, 0.5f - slope * vertex.Edge);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private Vector2 ToPicture(float x, float y, float z) => new(
        x * _toPicture.M11 + y * _toPicture.M21 + z * _toPicture.M31,
        x * _toPicture.M12 + y * _toPicture.M22 + z * _toPicture.M32);

    private static bool IsOutside(in Bounds bounds, Vector2 x, Vector2 y, Vector2 z, Vector2 start)
    {
        var (center, half) = ((bounds.Min + bounds.Max) / 2, (bounds.Max - bounds.Min) / 2);
        var middle = x * center.X + y * center.Y + z * center.Z + start;
        var reach = Vector2.Abs(x) * half.X + Vector2.Abs(y) * half.Y + Vector2.Abs(z) * half.Z;
        var gap = Vector2.Abs(middle) - reach;
        return gap.X > 1 || gap.Y > 1;
    }

    private int Reserve(int corners, int triangles)
    {
        if (_cornerCount + corners > _corners.Length || _triangleCount + triangles > _triangles.Length)
        {
            Flush();
            if (corners > _corners.Length)
                _corners = new Corner[corners];
            if (triangles > _triangles.Length)
                _triangles = new uint[triangles];
        }
        return _cornerCount;
    }

    private void Switch(in Surface surface, ref int first)
    {
        if (surface == _surface)
            return;
        Flush();
        first = 0;
        _surface = surface;
    }

    private void Flush()
    {
        if (_triangleCount > 0)
            card.Draw(_surface, _corners.AsSpan(0, _cornerCount), _triangles.AsSpan(0, _triangleCount));
        _cornerCount = _triangleCount = 0;
    }
}
