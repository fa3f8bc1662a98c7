using Kernova.Isometry;

namespace Mirel.Location.Drawables;

/// <summary>Floor pictures cut to exactly one cell. Floors of one kind share theirs.</summary>
internal static class LozengeMesh
{
    private static readonly Dictionary<(Sprite, bool, bool), Mesh> Known = [];

    /// <summary>Whether a picture is meant to fill a cell; it may lie on its side.</summary>
    public static bool Fits(Vector2 size) => IsCell(size.X, size.Y) || IsCell(size.Y, size.X);

    public static Mesh Get(Sprite sprite, bool mirrorX, bool mirrorY)
    {
        if (!Known.TryGetValue((sprite, mirrorX, mirrorY), out var mesh))
            Known[(sprite, mirrorX, mirrorY)] = mesh = Create(sprite, mirrorX, mirrorY);
        return mesh;
    }

    private static Mesh Create(Sprite sprite, bool mirrorX, bool mirrorY)
    {
        var mesh = new Mesh();
        var vertex = mesh.Start(sprite, Tint.White);
        Corner(0, -1);
        Corner(1, 0);
        Corner(0, 1);
        Corner(-1, 0);
        mesh.CloseQuad();
        return mesh;

        void Corner(float x, float y)
        {
            vertex.Position = new Vector3(x * Iso.CellX / 2, y * Iso.CellY / 2, 0);
            var inPicture = new Vector2(mirrorX ? -x : x, mirrorY ? -y : y);
            vertex.Uv = sprite.ToTexture((inPicture + Vector2.One) / 2 * sprite.Size);
            mesh.Add(vertex);
        }
    }

    private static bool IsCell(float width, float height) => width is > 95 and < 105 && height is > 48 and < 56;
}
