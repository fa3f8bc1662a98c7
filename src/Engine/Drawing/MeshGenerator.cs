/*
 * Gathers corners in parallel lists, with one entry per corner in each, and copies them into a new
 * mesh in Generate. The shorter AddQuad and AddTriangle overloads fill in normals, colours and
 * texture places, then hand over to the longest one of their kind, which writes to the lists.
 * Faces share no corners, so neighbours can keep different normals and colours. Nothing empties
 * the lists, so a later Generate returns the earlier faces too.
 */
namespace Engine;

/// <summary>What <see cref="MeshGenerator.Generate"/> writes besides places and triangles.</summary>
[Flags]
public enum MeshGenerationParams
{
    UseNormals = 1,
    /// <summary>
    /// Without it all corners are white.
    /// </summary>
    UseColors = 2,
    /// <summary>
    /// Without it all corners lie at (0, 0) in the texture.
    /// </summary>
    UseUvs = 4,
    Default = UseNormals,
}

/// <summary>Collects triangles and makes a mesh of them. Corners go round, and a quad begins at its upper left.</summary>
public sealed class MeshGenerator
{
    /// <summary>
    /// For a cross product this is twice the triangle's area: a right triangle with short sides of
    /// 0.003 gives 9e-6 and so has no normal.
    /// </summary>
    private const float LeastLength = 1e-5f;

    private static readonly Vector2[] QuadUvs = [new(0, 1), new(1, 1), new(1, 0), new(0, 0)];

    private readonly List<Vector3> _vertices = [];
    private readonly List<Vector3> _normals = [];
    private readonly List<Color> _colors = [];
    private readonly List<Vector2> _uvs = [];
    private readonly List<int> _faces = [];
    private readonly Color _defaultColor = Color.White;
    /// <summary>
    /// Counts corners, not faces: it is the number the next corner gets, and matches the length of
    /// each list except _faces.
    /// </summary>
    private int _faceCount;

    /// <summary>Sorts the places of a quad's corners in the texture by row, from the upper left.</summary>
    public static void ReorderQuadUvs(Vector2[] uvs)
    {
        // Sorts the caller's array itself: (0, 0), (1, 0), (1, 1), (0, 1) becomes (0, 1), (1, 1),
        // (0, 0), (1, 0). That runs row by row, while AddQuad takes its corners going round.
        if (uvs.Length == 4)
            Array.Sort(uvs, new UvComparer());
        else
            EngineLog.Error("Cannot reorder uvs for non-quad mesh.");
    }

    /// <summary>
    /// The order decides the side: (0, 0, 0), (1, 0, 0), (0, 1, 0) gives (0, 0, 1), and swapping
    /// two corners turns it round.
    /// </summary>
    public static Vector3 GetNormal(Vector3 a, Vector3 b, Vector3 c) => Normalize(Vector3.Cross(b - a, c - a));

    public void AddQuad(Vector3 topLeft, Vector3 topRight, Vector3 bottomRight, Vector3 bottomLeft) =>
        AddQuad(topLeft, topRight, bottomRight, bottomLeft, GetNormal(topLeft, topRight, bottomRight, bottomLeft));

    public void AddQuad(Vector3 topLeft, Vector3 topRight, Vector3 bottomRight, Vector3 bottomLeft, Vector3 normal) =>
        AddQuad(topLeft, topRight, bottomRight, bottomLeft, [normal, normal, normal, normal], [_defaultColor, _defaultColor, _defaultColor, _defaultColor]);

    public void AddQuad(
        Vector3 topLeft, Vector3 topRight, Vector3 bottomRight, Vector3 bottomLeft, ReadOnlySpan<Vector3> normals, ReadOnlySpan<Color> colors) =>
        AddQuad(topLeft, topRight, bottomRight, bottomLeft, normals, colors, QuadUvs);

    public void AddQuad(Vector3 topLeft, Vector3 topRight, Vector3 bottomRight, Vector3 bottomLeft, ReadOnlySpan<Vector2> uvs)
    {
        var normal = GetNormal(topLeft, topRight, bottomRight, bottomLeft);
        AddQuad(topLeft, topRight, bottomRight, bottomLeft, [normal, normal, normal, normal], [_defaultColor, _defaultColor, _defaultColor, _defaultColor], uvs);
    }

    /// <summary>
    /// Each span must hold four entries, in the order of the corners, because Generate reads all
    /// lists by the same index.
    /// </summary>
    public void AddQuad(
        Vector3 topLeft, Vector3 topRight, Vector3 bottomRight, Vector3 bottomLeft,
        ReadOnlySpan<Vector3> normals, ReadOnlySpan<Color> colors, ReadOnlySpan<Vector2> uvs)
    {
        _vertices.AddRange([topLeft, topRight, bottomRight, bottomLeft]);
        _colors.AddRange(colors);
        _uvs.AddRange(uvs);
        _normals.AddRange(normals);
        // Split from upper left to lower right: the first quad gives 0, 1, 2 and 0, 2, 3. The
        // count may advance only after this.
        _faces.AddRange([_faceCount, _faceCount + 1, _faceCount + 2, _faceCount, _faceCount + 2, _faceCount + 3]);
        _faceCount += 4;
    }

    public void AddColoredQuad(Vector3 topLeft, Vector3 topRight, Vector3 bottomRight, Vector3 bottomLeft, ReadOnlySpan<Color> colors)
    {
        var normal = GetNormal(topLeft, topRight, bottomRight, bottomLeft);
        AddQuad(topLeft, topRight, bottomRight, bottomLeft, [normal, normal, normal, normal], colors);
    }

    public void AddTriangle(Vector3 a, Vector3 b, Vector3 c)
    {
        var normal = GetNormal(a, b, c);
        AddTriangle(a, b, c, normal, normal, normal);
    }

    public void AddTriangle(Vector3 a, Vector3 b, Vector3 c, Vector3 normalA, Vector3 normalB, Vector3 normalC)
    {
        _vertices.AddRange([a, b, c]);
        _colors.AddRange([_defaultColor, _defaultColor, _defaultColor]);
        _uvs.AddRange([new Vector2(0, 0), new Vector2(0, 1), new Vector2(1, 1)]);
        _normals.AddRange([normalA, normalB, normalC]);
        _faces.AddRange([_faceCount, _faceCount + 1, _faceCount + 2]);
        _faceCount += 3;
    }

    /// <summary>Can be called again after more was added.</summary>
    public Mesh Generate(MeshGenerationParams parts)
    {
        var mesh = new Mesh();
        for (int i = 0; i < _faceCount; i++)
        {
            // No texture was named with Use, so Add marks the corners as Vertex.Plain, colour
            // alone.
            mesh.Add(_vertices[i], parts.HasFlag(MeshGenerationParams.UseUvs) ? _uvs[i] : default,
                parts.HasFlag(MeshGenerationParams.UseColors) ? _colors[i] : Tint.White);
        }
        for (int i = 0; i < _faces.Count; i += 3)
            mesh.AddTriangle(_faces[i], _faces[i + 1], _faces[i + 2]);
        // Otherwise Normals stays empty, which a mesh allows. The copy keeps later additions out
        // of meshes already made.
        if (parts.HasFlag(MeshGenerationParams.UseNormals))
            mesh.Normals = [.. _normals];
        return mesh;
    }

    /// <summary>The mean of both triangles.</summary>
    private static Vector3 GetNormal(Vector3 topLeft, Vector3 topRight, Vector3 bottomRight, Vector3 bottomLeft) =>
        Normalize((GetNormal(topLeft, topRight, bottomRight) + GetNormal(topLeft, bottomRight, bottomLeft)) * 0.5f);

    /// <summary>
    /// Normalizing a zero vector would give NaN. Zero also results for a quad folded so that its
    /// halves face opposite ways.
    /// </summary>
    private static Vector3 Normalize(Vector3 vector) => vector.Length() > LeastLength ? Vector3.Normalize(vector) : Vector3.Zero;

    private sealed class UvComparer : IComparer<Vector2>
    {
        /// <summary>
        /// Higher rows come first, then left before right. Only exactly equal heights count as one
        /// row.
        /// </summary>
        public int Compare(Vector2 a, Vector2 b) => a.Y == b.Y ? a.X.CompareTo(b.X) : b.Y.CompareTo(a.Y);
    }
}
