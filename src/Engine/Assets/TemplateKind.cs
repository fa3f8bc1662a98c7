namespace Engine;

/// <summary>Several root objects in one file.</summary>
public sealed class SceneTemplate(string name, IReadOnlyList<SceneObject> roots)
{
    public string Name { get; } = name;

    /// <summary>Originals; the scene gets copies.</summary>
    public IReadOnlyList<SceneObject> Roots { get; } = roots;
}

/// <summary>XML files: templates of scene objects, scenes, and data assets. A template can be asked for as one of its root's components.</summary>
internal sealed class TemplateKind : AssetKind
{
    public override Type Type => typeof(SceneObject);

    public override IEnumerable<string> Paths(AssetPackage package) =>
        package.Files.Where(static file => file.Extension == ".xml").Select(static file => file.Path[..^4]);

    public override object? Read(AssetPackage package, string path)
    {
        var file = package.FilesAt(path).FirstOrDefault(static file => file.Extension == ".xml");
        return file is null ? null : new TemplateReader(file).Read(asset => package.Keep(this, path, asset));
    }

    internal override bool Serves(Type type) =>
        type == typeof(object) || type == typeof(SceneObject) || type == typeof(SceneTemplate)
        || typeof(Component).IsAssignableFrom(type) || typeof(DataAsset).IsAssignableFrom(type)
        || (type.IsInterface && typeof(IMortal).IsAssignableFrom(type));

    internal override object? Pick(object? asset, Type type) =>
        type.IsInstanceOfType(asset) ? asset : (asset as SceneObject)?.Get(type);
}
