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

    /// <summary>Which of the call's clip rectangles holds; 0 for none.</summary>
    public ushort Clip;

    /// <summary>What is read from the texture is multiplied by the first and moved by the second: this turns distances into ink.</summary>
    public Vector2 Ink;
}

/// <summary>What all corners of one call to the card have in common.</summary>
/// <param name="Shape">Its alpha cuts what is drawn.</param>
/// <param name="Behind">A copy of what lies behind.</param>
internal readonly record struct Surface(Texture Texture, Material? Material, RenderImage? Shape, RenderImage? Behind)
{
    public bool IsSameAs(in Surface other) => ReferenceEquals(Texture, other.Texture) && ReferenceEquals(Material, other.Material)
        && ReferenceEquals(Shape, other.Shape) && ReferenceEquals(Behind, other.Behind);
}

/// <summary>Copies meshes into the frame's buffer, as many as possible for each call to the card.</summary>
internal sealed class Batch(GraphicsCard card)
{
    public const int MostClips = 64;

    /// <summary>The first holds everything, however far it reaches beyond the picture: software drawing bends pictures that it has to cut.</summary>
    private readonly Vector4[] _clips = [new Vector4(-1e6f, -1e6f, 1e6f, 1e6f), .. new Vector4[MostClips - 1]];

    private Corner[] _corners = new Corner[1 << 12];
    private uint[] _triangles = new uint[1 << 13];
    private int _cornerCount;
    private int _triangleCount;
    private int _clipCount = 1;
    private ShaderParts _parts;
    private Surface _surface;

    public void Add(Mesh mesh, in Projection projection, in Cutout clip, Tint tint, Material? material, RenderImage? behind = null)
    {
        var extent = projection.Place(mesh.Bounds);
        if (clip.IsEmpty || clip.Misses(extent))
            return;
        var parts = mesh.Parts;
        int count = mesh.TriangleNumbers;
        bool isClipped = !clip.Holds(extent) && clip is not { Min: { X: -1, Y: -1 }, Max: { X: 1, Y: 1 } };
        for (int i = 0; i == 0 || i < parts.Length; i++)
        {
            int from = parts.Length == 0 ? 0 : parts[i].FirstNumber;
            int to = i + 1 < parts.Length ? parts[i + 1].FirstNumber : count;
            if (from == to)
                continue;
            // What shows no texture joins whatever is being drawn.
            var texture = material?.Texture ?? (parts.Length > 0 ? parts[i].Texture : _surface.Texture.Alive() ?? Texture.White);
            Switch(new Surface(texture, material, clip.Shape, behind));
            Reserve(mesh.VertexCount, to - from);
            ushort clipNumber = isClipped ? NumberOf(clip) : (ushort)0;
            CopyTriangles(mesh.Triangles[from..to]);
            CopyCorners(mesh.Vertices, projection, tint, clipNumber, material?.Texture is null);
        }
    }

    /// <summary>Draws what is waiting. What comes next starts a call of its own.</summary>
    public void Flush()
    {
        Send();
        _surface = default;
    }

    private void Send()
    {
        if (_triangleCount > 0)
            card.Draw(_surface, _corners.AsSpan(0, _cornerCount), _triangles.AsSpan(0, _triangleCount), _clips.AsSpan(0, _clipCount), _parts);
        _cornerCount = _triangleCount = 0;
        _parts = ShaderParts.None;
        _clipCount = 1;
    }

    private void CopyTriangles(ReadOnlySpan<int> source)
    {
        var target = _triangles.AsSpan(_triangleCount, source.Length);
        for (int i = 0; i < source.Length; i++)
            target[i] = (uint)(source[i] + _cornerCount);
        _triangleCount += source.Length;
    }

    private void CopyCorners(ReadOnlySpan<Vertex> source, in Projection projection, Tint tint, ushort clip, bool mayBePlain)
    {
        var target = _corners.AsSpan(_cornerCount, source.Length);
        for (int i = 0; i < target.Length; i++)
        {
            ref readonly var vertex = ref source[i];
            ref var corner = ref target[i];
            corner.Place = projection.Place(vertex.Position);
            corner.Uv = vertex.Uv;
            corner.Tint = (vertex.Tint * tint).Bits;
            if (corner.Tint is > 0 and < 1 << 24)
                _parts |= ShaderParts.Glow;
            corner.Layer = vertex.Layer;
            corner.Clip = clip;
            if (vertex.Spread == 0 || (vertex.Spread < 0 && !mayBePlain))
            {
                corner.Ink = new Vector2(1, 0);
                continue;
            }
            corner.Ink = vertex.Spread > 0 ? Ink(vertex, projection) : new Vector2(0, 1);
            _parts |= ShaderParts.Ink;
        }
        _cornerCount += source.Length;
    }

    /// <summary>Distances become ink that ends within one pixel, whatever the size.</summary>
    private Vector2 Ink(in Vertex vertex, in Projection projection)
    {
        var (across, up) = (projection.X * card.HalfSize, projection.Y * card.HalfSize);
        float pixelsPerUnit = MathF.Sqrt(MathF.Abs(across.X * up.Y - across.Y * up.X));
        float slope = MathF.Max(vertex.Spread * pixelsPerUnit, 1);
        if (vertex.Softness > 0)
            slope = MathF.Min(slope, vertex.Spread / vertex.Softness);
        return new Vector2(slope, 0.5f - slope * vertex.Edge);
    }

    private void Switch(in Surface surface)
    {
        if (surface.IsSameAs(_surface))
            return;
        Send();
        _surface = surface;
    }

    private void Reserve(int corners, int triangles)
    {
        if (_cornerCount + corners <= _corners.Length && _triangleCount + triangles <= _triangles.Length && _clipCount < MostClips)
            return;
        Send();
        if (corners > _corners.Length)
            _corners = new Corner[corners];
        if (triangles > _triangles.Length)
            _triangles = new uint[triangles];
    }

    private ushort NumberOf(in Cutout clip)
    {
        var sides = new Vector4(clip.Min, clip.Max.X, clip.Max.Y);
        int known = Array.LastIndexOf(_clips, sides, _clipCount - 1, _clipCount - 1);
        if (known > 0)
            return (ushort)known;
        _clips[_clipCount] = sides;
        return (ushort)_clipCount++;
    }
}
