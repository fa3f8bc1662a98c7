using SharpGLTF.Schema2;

namespace Engine;

/// <summary>
/// 3D models (glTF): scene objects named like the model's nodes, with their meshes, below one <see cref="Solid"/>.
/// The files are right-handed and the world is not, so z is turned over while reading.
/// </summary>
internal sealed class ModelKind : AssetKind
{
    private static readonly string[] Extensions = [".glb", ".gltf"];

    public override Type Type => typeof(SceneObject);

    public override IEnumerable<string> Paths(AssetPackage package) =>
        package.Files.Where(IsModel).Select(static file => file.Path[..^file.Extension.Length]);

    public override object? Read(AssetPackage package, string path) =>
        package.FilesAt(path).FirstOrDefault(IsModel) is { } file ? Read(file) : null;

    internal override bool Serves(Type type) => type == typeof(SceneObject);

    private static bool IsModel(AssetFile file) => Extensions.Contains(file.Extension, StringComparer.OrdinalIgnoreCase);

    private static SceneObject Read(AssetFile file)
    {
        var context = ReadContext.Create(name => FindNeighbour(file, name));
        using var stream = new MemoryStream(file.ReadBytes());
        var model = context.ReadSchema2(stream);
        var root = SceneObject.CreateOriginal(Path.GetFileNameWithoutExtension(file.Path));
        root.Add<Solid>();
        var textures = new Dictionary<int, Texture>();
        foreach (var node in model.DefaultScene.VisualChildren)
            Add(node, root, textures);
        return root;
    }

    private static ArraySegment<byte> FindNeighbour(AssetFile file, string name)
    {
        string path = Path.Combine(Path.GetDirectoryName(file.Path) ?? "", name).Replace('\\', '/');
        return file.Package.Files.FirstOrDefault(other => other.Path.Equals(path, StringComparison.OrdinalIgnoreCase))?.ReadBytes()
            ?? throw new InvalidDataException($"the model needs {name}");
    }

    private static void Add(Node node, SceneObject parent, Dictionary<int, Texture> textures)
    {
        var placed = new SceneObject(node.Name ?? $"Node {node.LogicalIndex}", parent);
        var place = node.LocalTransform.GetDecomposed();
        placed.LocalPosition = TurnOver(place.Translation);
        placed.LocalRotation = new Quaternion(-place.Rotation.X, -place.Rotation.Y, place.Rotation.Z, place.Rotation.W);
        placed.LocalScale = place.Scale;
        foreach (var part in node.Mesh?.Primitives ?? [])
        {
            var owner = part.LogicalIndex == 0 ? placed : new SceneObject($"{placed.Name} {part.LogicalIndex}", placed);
            var renderer = owner.Add<MeshRenderer>();
            renderer.Shape = ReadMesh(part);
            if (part.Material?.FindChannel("BaseColor") is { } channel)
            {
                renderer.Color = Color.FromVector(channel.Color);
                renderer.Texture = ReadTexture(channel.Texture, textures);
            }
        }
        foreach (var child in node.VisualChildren)
            Add(child, placed, textures);
    }

    private static Mesh ReadMesh(MeshPrimitive part)
    {
        var mesh = new Mesh();
        var positions = part.GetVertexAccessor("POSITION").AsVector3Array();
        var normals = part.GetVertexAccessor("NORMAL")?.AsVector3Array();
        var places = part.GetVertexAccessor("TEXCOORD_0")?.AsVector2Array();
        var colors = part.GetVertexAccessor("COLOR_0")?.AsColorArray();
        for (int i = 0; i < positions.Count; i++)
        {
            var uv = places?[i] ?? Vector2.Zero;
            mesh.Add(TurnOver(positions[i]), new Vector2(uv.X, 1 - uv.Y), colors is null ? Tint.White : Color.FromVector(colors[i]));
        }
        if (normals is not null)
            mesh.Normals = [.. normals.Select(TurnOver)];
        foreach (var (a, b, c) in part.GetTriangleIndices())
            mesh.AddTriangle(a, b, c);
        return mesh;
    }

    private static Texture? ReadTexture(SharpGLTF.Schema2.Texture? source, Dictionary<int, Texture> textures)
    {
        if (source?.PrimaryImage is not { } image)
            return null;
        if (!textures.TryGetValue(image.LogicalIndex, out var texture))
            textures[image.LogicalIndex] = texture = Texture.FromFile(image.Content.Content.ToArray(), TextureWrap.Repeat);
        return texture;
    }

    private static Vector3 TurnOver(Vector3 v) => v with { Z = -v.Z };
}
