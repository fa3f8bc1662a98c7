/*
 * Stores 3D models in a binary form and turns them into scene objects. The Read and Write methods
 * of ModelPart and ModelPiece are the two ends of one format, so they must keep the same fields in
 * the same order. ModelKind.Read passes a file's bytes to ModelPart.Read, makes an object for each
 * part below a common root, and has MakeMesh turn each piece into a mesh.
 */
namespace Engine;

/// <summary>A named part of a 3D model, made of pieces with one colour each.</summary>
public sealed record ModelPart(string Name, IReadOnlyList<ModelPiece> Pieces)
{
    /// <summary>
    /// Closes the stream as well, since disposing the reader disposes what it reads from; Write
    /// does the same through its writer.
    /// </summary>
    public static ModelPart[] Read(Stream stream)
    {
        using var reader = new BinaryReader(stream);
        var parts = new ModelPart[reader.ReadInt32()];
        for (int i = 0; i < parts.Length; i++)
        {
            string name = reader.ReadString();
            var pieces = new ModelPiece[reader.ReadInt32()];
            for (int k = 0; k < pieces.Length; k++)
                pieces[k] = ModelPiece.Read(reader);
            parts[i] = new ModelPart(name, pieces);
        }
        return parts;
    }

    public static void Write(Stream stream, IReadOnlyCollection<ModelPart> parts)
    {
        using var writer = new BinaryWriter(stream);
        writer.Write(parts.Count);
        foreach (var part in parts)
        {
            writer.Write(part.Name);
            writer.Write(part.Pieces.Count);
            foreach (var piece in part.Pieces)
                piece.Write(writer);
        }
    }
}

/// <param name="Corners">Each three are a triangle with a flat face. Seen from outside they go round against the clock.</param>
public sealed record ModelPiece(Color Color, Vector3[] Corners)
{
    internal static ModelPiece Read(BinaryReader reader)
    {
        // Arguments are evaluated from left to right, so the numbers are taken in the order in
        // which Write puts them.
        var color = new Color(reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle());
        var corners = new Vector3[reader.ReadInt32()];
        for (int i = 0; i < corners.Length; i++)
            corners[i] = new Vector3(reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle());
        return new ModelPiece(color, corners);
    }

    internal void Write(BinaryWriter writer)
    {
        foreach (float number in (ReadOnlySpan<float>)[Color.R, Color.G, Color.B, Color.A])
            writer.Write(number);
        writer.Write(Corners.Length);
        foreach (var corner in Corners)
        {
            foreach (float number in (ReadOnlySpan<float>)[corner.X, corner.Y, corner.Z])
                writer.Write(number);
        }
    }
}

/// <summary>3D models: scene objects named like the model's parts, with their meshes, below one <see cref="Solid"/>.</summary>
internal sealed class ModelKind() : FileKind<SceneObject>(Read, ".mesh")
{
    internal override bool Serves(Type type) => type == typeof(SceneObject);

    private static SceneObject Read(AssetFile file)
    {
        var root = SceneObject.CreateOriginal(file.Name);
        root.Add<Solid>();
        foreach (var part in ModelPart.Read(new MemoryStream(file.ReadBytes())))
        {
            var owner = new SceneObject(part.Name, root);
            // The first piece sits on the part's own object, later ones on children: "wheel" with
            // three pieces gives "wheel", "wheel 1" and "wheel 2". A part without pieces still
            // gets its object.
            foreach (var (number, piece) in part.Pieces.Index())
                (number == 0 ? owner : new SceneObject($"{part.Name} {number}", owner)).Add<MeshRenderer>().Shape = MakeMesh(piece);
        }
        return root;
    }

    /// <summary>
    /// Needs a multiple of three corners. Triangles share no vertices, because each has the normal
    /// of its own face; so corner k belongs to Normals[k].
    /// </summary>
    private static Mesh MakeMesh(ModelPiece piece)
    {
        var corners = piece.Corners;
        var mesh = new Mesh { Normals = new Vector3[corners.Length] };
        for (int i = 0; i < corners.Length; i += 3)
        {
            // The third corner leads in the product: (0,0,0), (1,0,0), (0,1,0) give (0,0,-1),
            // towards a viewer who sees them go round against the clock while z points away from
            // him.
            var normal = Vector3.Normalize(Vector3.Cross(corners[i + 2] - corners[i], corners[i + 1] - corners[i]));
            for (int k = i; k < i + 3; k++)
            {
                mesh.Add(corners[k], Vector2.UnitY, piece.Color);
                mesh.Normals[k] = normal;
            }
            mesh.AddTriangle(i, i + 1, i + 2);
        }
        return mesh;
    }
}
