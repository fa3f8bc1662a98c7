namespace Engine;

/// <summary>One corner of a mesh.</summary>
public struct Vertex
{
    public Vector3 Position;

    /// <summary>Place in the texture, (0, 0) is its lower left corner.</summary>
    public Vector2 Uv;

    public Tint Tint;

    /// <summary>Layer of the texture. Glyphs also name their channel in it.</summary>
    public ushort Layer;

    /// <summary>For glyphs: units over which the stored distance runs from 0 to 1. 0 for pictures, <see cref="Plain"/> for colour alone.</summary>
    public float Spread;

    /// <summary>For glyphs: the stored distance at which the ink ends.</summary>
    public float Edge;

    /// <summary>For glyphs: units over which the ink fades at its end; 0 for a sharp one.</summary>
    public float Softness;

    /// <summary>Shows no texture, so that it can be drawn together with any.</summary>
    public const float Plain = -1;
}

/// <summary>Triangles that a graphic keeps and can change. Their order is the drawing order; both sides show.</summary>
public sealed class Mesh : DataAsset
{
    /// <summary>Most meshes are one picture: they share this. It is full, so that whatever is added makes a copy first.</summary>
    private static readonly int[] OneQuad = [0, 1, 2, 0, 2, 3];

    private Vertex[] _vertices = [];
    private int[] _triangles = [];
    private MeshPart[] _parts = [];
    private Bounds _bounds;
    private bool _isMeasured;

    public int VertexCount { get; private set; }

    /// <summary>Writable. Call <see cref="MarkChanged"/> after moving corners.</summary>
    public Span<Vertex> Vertices => _vertices.AsSpan(0, VertexCount);

    /// <summary>Three numbers of corners each.</summary>
    public ReadOnlySpan<int> Triangles => _triangles.AsSpan(0, TriangleNumbers);

    /// <summary>One for each corner, or none: only lit models need them.</summary>
    public Vector3[] Normals { get; set; } = [];

    /// <summary>Changes with every change; the card keeps copies of large models by it.</summary>
    public int Version { get; private set; }

    public Bounds Bounds
    {
        get
        {
            if (_isMeasured)
                return _bounds;
            _bounds = Bounds.None;
            foreach (ref readonly var vertex in Vertices)
                _bounds = _bounds.Join(vertex.Position);
            _isMeasured = true;
            return _bounds;
        }
    }

    internal int TriangleNumbers { get; private set; }

    internal ReadOnlySpan<MeshPart> Parts => _parts.AsSpan(0, PartCount);

    private int PartCount { get; set; }

    /// <summary>What is added from here on shows this texture. Without any, the colours show alone.</summary>
    public void Use(Texture texture)
    {
        if (PartCount > 0 && _parts[PartCount - 1].Texture == texture)
            return;
        if (PartCount == _parts.Length)
            Array.Resize(ref _parts, Math.Max(1, PartCount * 2));
        _parts[PartCount] = new MeshPart(texture, PartCount == 0 ? 0 : TriangleNumbers);
        PartCount++;
    }

    public void Clear()
    {
        VertexCount = TriangleNumbers = 0;
        Array.Clear(_parts);
        PartCount = 0;
        if (_triangles == OneQuad)
            _triangles = [];
        Normals = [];
        MarkChanged();
    }

    /// <param name="texture">For what names none itself.</param>
    public void CopyFrom(Mesh other, Texture? texture = null)
    {
        Clear();
        _vertices = [.. other.Vertices];
        _triangles = [.. other.Triangles];
        (VertexCount, TriangleNumbers, Normals) = (other.VertexCount, other.TriangleNumbers, other.Normals);
        (_parts, PartCount) = ([.. other.Parts], other.PartCount);
        if (texture is null || PartCount > 0)
            return;
        Use(texture);
        foreach (ref var vertex in Vertices)
            vertex.Spread = 0;
    }

    public void MarkChanged()
    {
        _isMeasured = false;
        Version++;
    }

    /// <returns>The number of the corner.</returns>
    public int Add(in Vertex vertex)
    {
        if (VertexCount == _vertices.Length)
            Array.Resize(ref _vertices, Math.Max(4, VertexCount * 2));
        _vertices[VertexCount] = vertex;
        _isMeasured = false;
        return VertexCount++;
    }

    public int Add(Vector3 position, Vector2 uv, Tint tint) =>
        Add(new Vertex { Position = position, Uv = uv, Tint = tint, Spread = PartCount == 0 ? Vertex.Plain : 0 });

    /// <summary>The common part of corners that show a picture.</summary>
    public Vertex Start(Sprite sprite, Tint tint)
    {
        if (sprite.Texture == Texture.White)
            return new Vertex { Tint = tint, Spread = Vertex.Plain };
        Use(sprite.Texture);
        return new Vertex { Tint = tint, Layer = (ushort)sprite.Layer };
    }

    public void AddTriangle(int a, int b, int c)
    {
        if (TriangleNumbers + 3 > _triangles.Length)
            Array.Resize(ref _triangles, Math.Max(6, TriangleNumbers * 2));
        _triangles[TriangleNumbers++] = a;
        _triangles[TriangleNumbers++] = b;
        _triangles[TriangleNumbers++] = c;
    }

    /// <summary>Joins the last four corners, which go round: two triangles.</summary>
    public void CloseQuad()
    {
        int first = VertexCount - 4;
        if (first == 0 && _triangles.Length == 0)
        {
            (_triangles, TriangleNumbers) = (OneQuad, OneQuad.Length);
            return;
        }
        AddTriangle(first, first + 1, first + 2);
        AddTriangle(first, first + 2, first + 3);
    }

    /// <summary>A plain rectangle in the plane.</summary>
    public void Add(Rect target, Tint tint) => Add(Sprite.White, new Rect(0, 0, 1, 1), target, tint);

    /// <summary>A picture, whole, in a rectangle.</summary>
    public void Add(Sprite sprite, Rect target, Tint tint) => Add(sprite, new Rect(0, 0, sprite.Size.X, sprite.Size.Y), target, tint);

    /// <summary>A part of a picture, in its pixels, stretched over a rectangle. Margins that packing cut off stay free.</summary>
    public void Add(Sprite sprite, Rect source, Rect target, Tint tint)
    {
        var kept = source.Intersect(sprite.Kept);
        if (kept.Width <= 0 || kept.Height <= 0 || source.Width <= 0 || source.Height <= 0)
            return;
        var scale = target.Size / source.Size;
        var low = target.Min + (kept.Min - source.Min) * scale;
        var high = target.Min + (kept.Max - source.Min) * scale;
        var vertex = Start(sprite, tint);
        Corner(low.X, low.Y, kept.X, kept.Y);
        Corner(high.X, low.Y, kept.Right, kept.Y);
        Corner(high.X, high.Y, kept.Right, kept.Top);
        Corner(low.X, high.Y, kept.X, kept.Top);
        CloseQuad();

        void Corner(float x, float y, float pixelX, float pixelY)
        {
            vertex.Position = new Vector3(x, y, 0);
            vertex.Uv = sprite.ToTexture(new Vector2(pixelX, pixelY));
            Add(vertex);
        }
    }

    /// <summary>Keeps the picture's borders as they are and stretches the rest.</summary>
    /// <param name="unitsPerPixel">Size of a border's pixel on the target.</param>
    public void AddSliced(Sprite sprite, Rect target, Tint tint, float unitsPerPixel, bool fillCenter = true)
    {
        var (size, border) = (sprite.Size, sprite.Border);
        // Borders that don't fit shrink together, so that corners keep their form.
        float scale = Math.Min(unitsPerPixel, Math.Min(target.Width / Math.Max(border.Left + border.Right, 1e-6f), target.Height / Math.Max(border.Bottom + border.Top, 1e-6f)));
        ReadOnlySpan<float> toX = [target.X, target.X + border.Left * scale, target.Right - border.Right * scale, target.Right];
        ReadOnlySpan<float> toY = [target.Y, target.Y + border.Bottom * scale, target.Top - border.Top * scale, target.Top];
        var (cutX, cutY) = (Cut(size.X - border.Left - border.Right, toX), Cut(size.Y - border.Bottom - border.Top, toY));
        ReadOnlySpan<float> fromX = [0, border.Left, size.X - border.Right, size.X];
        ReadOnlySpan<float> fromY = [0, border.Bottom, size.Y - border.Top, size.Y];
        for (int y = 0; y < 3; y++)
        {
            for (int x = 0; x < 3; x++)
            {
                if (x != 1 || y != 1 || fillCenter)
                {
                    var (skipX, skipY) = (x == 1 ? cutX : 0, y == 1 ? cutY : 0);
                    Add(sprite, Rect.FromCorners(new(fromX[x] + skipX, fromY[y] + skipY), new(fromX[x + 1] - skipX, fromY[y + 1] - skipY)),
                        Rect.FromCorners(new(toX[x], toY[y]), new(toX[x + 1], toY[y + 1])), tint);
                }
            }
        }

        // A middle part with less room than pixels shows its own middle; squeezed, it would blur.
        float Cut(float pixels, ReadOnlySpan<float> to) => Math.Max(0, pixels - Math.Max((to[2] - to[1]) / scale, 0.5f)) / 2;
    }

    /// <summary>Repeats the picture at its own size from the lower left; the last ones are cut.</summary>
    public void AddTiled(Sprite sprite, Rect target, Tint tint, float unitsPerPixel)
    {
        var tile = sprite.Size * unitsPerPixel;
        if (tile.X <= 0 || tile.Y <= 0)
            return;
        for (float y = target.Y; y < target.Top - tile.Y * 1e-3f; y += tile.Y)
        {
            for (float x = target.X; x < target.Right - tile.X * 1e-3f; x += tile.X)
            {
                var piece = new Rect(x, y, Math.Min(tile.X, target.Right - x), Math.Min(tile.Y, target.Top - y));
                Add(sprite, new Rect(0, 0, piece.Width / unitsPerPixel, piece.Height / unitsPerPixel), piece, tint);
            }
        }
    }
}

/// <summary>Triangles from here on show this texture.</summary>
internal readonly record struct MeshPart(Texture Texture, int FirstNumber);
