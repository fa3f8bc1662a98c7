using System.Collections.Concurrent;

namespace Engine;

/// <summary>One kind of asset and how it is read from a package.</summary>
public abstract class AssetKind
{
    /// <summary>The class that callers ask for.</summary>
    public abstract Type Type { get; }

    /// <summary>Read once and shared from then on; otherwise read anew at each call.</summary>
    public virtual bool IsKept => true;

    /// <summary>Reading needs neither the main thread nor the graphics card.</summary>
    public virtual bool ReadsAnywhere => false;

    /// <summary>Of all assets of this kind in the package, without extension.</summary>
    public abstract IEnumerable<string> Paths(AssetPackage package);

    /// <summary>Null where the package has none under this path.</summary>
    public abstract object? Read(AssetPackage package, string path);

    internal virtual bool Serves(Type type) => type.IsAssignableFrom(Type) || Type.IsAssignableFrom(type);

    /// <summary>The asset as the type that was asked for, or null.</summary>
    internal virtual object? Pick(object? asset, Type type) => type.IsInstanceOfType(asset) ? asset : null;
}

/// <summary>Assets that are one file each, told by its extension; without any extension every file counts.</summary>
public class FileKind<T>(Func<AssetFile, T?> read, params string[] extensions) : AssetKind where T : class
{
    public override Type Type => typeof(T);

    public override IEnumerable<string> Paths(AssetPackage package) =>
        package.Files.Where(Fits).Select(static file => file.Path[..^file.Extension.Length]);

    public override object? Read(AssetPackage package, string path) =>
        package.FilesAt(path).FirstOrDefault(Fits) is { } file ? read(file) : null;

    private bool Fits(AssetFile file) =>
        extensions.Length == 0 || extensions.Contains(file.Extension, StringComparer.OrdinalIgnoreCase);
}

/// <summary>Texts and bytes: cheap to read, so they are not kept.</summary>
internal sealed class RawKind<T>(Func<AssetFile, T> read, params string[] extensions) : FileKind<T>(read, extensions) where T : class
{
    public override bool IsKept => false;

    public override bool ReadsAnywhere => true;
}

/// <summary>All kinds of assets that the engine knows. Copies of scene objects share values of these classes.</summary>
public static class AssetKinds
{
    private static readonly AssetKind[] All =
    [
        new TemplateKind(),
        new ModelKind(),
        new SpriteKind(),
        new FontKind(),
        new FileKind<Texture>(static file => Texture.FromFile(file.ReadBytes()), ".png", ".jpg"),
        new FileKind<Clip>(ClipReader.Read, ".clip"),
        new FileKind<StateMachine>(StateMachine.Read, ".states"),
        new FileKind<SkeletonData>(SkeletonReader.Read, ".skeleton"),
        new FileKind<Sound>(static file => new Sound(file.Open, file.Name), SoundFile.Extension),
        new FileKind<SoundBank>(SoundBank.Read, ".bank"),
        new RawKind<string>(static file => file.ReadText(), ".txt", ".json", ".csv", ".xml", ".md", ".bytes"),
        new RawKind<byte[]>(static file => file.ReadBytes(), ".bytes"),
        new RawKind<byte[]>(static file => file.ReadBytes()),
    ];

    private static readonly ConcurrentDictionary<Type, AssetKind[]> ByType = new();

    public static bool IsAsset(Type type) => Array.Exists(All, kind => kind.Type != typeof(object) && kind.Type.IsAssignableFrom(type))
        || typeof(DataAsset).IsAssignableFrom(type);

    internal static AssetKind[] For(Type type) => ByType.GetOrAdd(type, static t => [.. All.Where(kind => kind.Serves(t))]);
}
