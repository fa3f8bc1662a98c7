using System.IO.Compression;

namespace Engine;

/// <summary>One file of a package.</summary>
/// <param name="path">Below the package's root, with extension and forward slashes.</param>
/// <param name="onDisk">Where it lies when it is a file of its own.</param>
public sealed class AssetFile(AssetPackage package, string path, Func<byte[]> read, string? onDisk = null)
{
    public AssetPackage Package { get; } = package;

    public string Path { get; } = path;

    /// <summary>Without folders and extension.</summary>
    public string Name { get; } = System.IO.Path.GetFileNameWithoutExtension(path);

    /// <summary>With the leading point.</summary>
    public string Extension { get; } = System.IO.Path.GetExtension(path);

    public byte[] ReadBytes() => read();

    /// <summary>For long files that are needed bit by bit.</summary>
    public Stream Open() => onDisk is null ? new MemoryStream(read(), writable: false) : File.OpenRead(onDisk);

    public string ReadText()
    {
        using var reader = new StreamReader(new MemoryStream(read()));
        return reader.ReadToEnd();
    }

    public override string ToString() => $"{Package.Name}/{Path}";
}

/// <summary>
/// Built files under one root: a folder, or a zip of the same files under the same paths. Assets are asked for by path
/// without extension and without regard to case.
/// </summary>
public sealed class AssetPackage : IMortal
{
    private static readonly List<AssetPackage> OpenOnes = [];

    private readonly Dictionary<string, List<AssetFile>> _byPath = new(StringComparer.OrdinalIgnoreCase);
    private readonly List<AssetFile> _files = [];
    private readonly Dictionary<(AssetKind Kind, string Path), object?> _loaded = [];
    private readonly Dictionary<Type, object> _parts = [];
    private readonly ZipArchive? _zip;

    private AssetPackage(string name, ZipArchive? zip = null)
    {
        Name = name;
        _zip = zip;
        if (zip is null)
            return;
        foreach (var entry in zip.Entries)
        {
            if (!entry.FullName.EndsWith('/'))
                Add(entry.FullName, () => ReadEntry(entry));
        }
    }

    public string Name { get; }

    /// <summary>In the order of the archive; its main file comes first.</summary>
    public IReadOnlyList<AssetFile> Files => _files;

    public bool IsDestroyed { get; private set; }

    /// <summary>Opened packages, oldest first, without the built-in one.</summary>
    internal static IReadOnlyList<AssetPackage> Opened => OpenOnes;

    /// <exception cref="InvalidDataException">The file is no package.</exception>
    public static AssetPackage Open(string file) => Open(File.ReadAllBytes(file), Path.GetFileName(file));

    /// <exception cref="InvalidDataException">The bytes are no package.</exception>
    public static AssetPackage Open(byte[] bytes, string name = "package")
    {
        var package = new AssetPackage(name, new ZipArchive(new MemoryStream(bytes, writable: false)));
        OpenOnes.Add(package);
        return package;
    }

    internal static AssetPackage OfFolder(string folder)
    {
        var package = new AssetPackage(Path.GetFileName(Path.TrimEndingDirectorySeparator(folder)));
        if (!Directory.Exists(folder))
            return package;
        foreach (string file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
            package.Add(Path.GetRelativePath(folder, file).Replace('\\', '/'), () => File.ReadAllBytes(file), file);
        return package;
    }

    /// <summary>The asset of this type under the path, or null.</summary>
    public T? Get<T>(string path) where T : class => (T?)Get(typeof(T), path);

    /// <summary>The first asset of this type in the package, or null.</summary>
    public T? Get<T>() where T : class => (T?)Paths(typeof(T)).Select(path => Get(typeof(T), path)).FirstOrDefault(static a => a is not null);

    /// <summary>All assets of this type, or only those in a folder and below it.</summary>
    public List<T> GetAll<T>(string folder = "") where T : class
    {
        string start = folder.Length == 0 ? "" : Clean(folder).TrimEnd('/') + "/";
        return [.. Paths(typeof(T))
            .Where(path => path.StartsWith(start, StringComparison.OrdinalIgnoreCase))
            .Select(path => Get(typeof(T), path)).OfType<T>()];
    }

    /// <summary>Loads without holding up the frame. The answer never comes inside this call.</summary>
    public AssetRequest<T> Request<T>(string path, Action<T?>? whenDone = null) where T : class
    {
        var request = new AssetRequest<T>(whenDone);
        if (AssetKinds.For(typeof(T)).All(static kind => kind.ReadsAnywhere))
        {
            Task.Run(() =>
            {
                var asset = Get<T>(path);
                MainThread.Post(() => request.Complete(asset));
            });
        }
        else
        {
            MainThread.Post(() => request.Complete(Get<T>(path)));
        }
        return request;
    }

    /// <summary>Reads sheets of pictures on other threads, one after the other. Otherwise the first picture that shows has to wait for its sheet.</summary>
    public void LoadPicturesAhead(params ReadOnlySpan<string> sheets)
    {
        foreach (string sheet in sheets)
            PictureSheets.Of(this).LoadAhead(sheet);
    }

    /// <summary>Does something as soon as these sheets can be drawn without a wait.</summary>
    public void WhenPicturesAreLoaded(Action action, params ReadOnlySpan<string> sheets)
    {
        LoadPicturesAhead(sheets);
        if (Game.Current.Drawing.Card is { } card)
            card.WhenExpectedAreTaken(action);
        else
            action();
    }

    /// <summary>Takes sheets that are no longer on the screen from the graphics card. They are read anew when they show again.</summary>
    public void FreePictures(params ReadOnlySpan<string> sheets)
    {
        foreach (string sheet in sheets)
            PictureSheets.Of(this).Free(sheet);
    }

    /// <param name="withAssets">Also give up what was taken from the package; otherwise that stays usable.</param>
    public void Close(bool withAssets)
    {
        if (IsDestroyed)
            return;
        IsDestroyed = true;
        OpenOnes.Remove(this);
        if (withAssets)
        {
            foreach (object? asset in _loaded.Values)
            {
                (asset as SceneObject)?.Destroy();
                (asset as IDisposable)?.Dispose();
            }
            foreach (object part in _parts.Values)
                (part as IDisposable)?.Dispose();
        }
        _loaded.Clear();
        _parts.Clear();
    }

    /// <summary>Something that many assets of this package share, such as the sheet that holds its pictures; made when first asked for.</summary>
    public T Part<T>(Func<T> create) where T : class
    {
        if (!_parts.TryGetValue(typeof(T), out object? part))
            _parts[typeof(T)] = part = create();
        return (T)part;
    }

    /// <summary>The files that share a path without extension.</summary>
    public IReadOnlyList<AssetFile> FilesAt(string path) => _byPath.GetValueOrDefault(Clean(path)) ?? [];

    internal object? Get(Type type, string path)
    {
        if (IsDestroyed)
            return null;
        path = Clean(path);
        foreach (var kind in AssetKinds.For(type))
        {
            if (kind.Pick(Load(kind, path), type) is { } asset)
                return asset;
        }
        return null;
    }

    /// <summary>For assets that refer to each other in a circle: others find this one while it is still being read.</summary>
    internal void Keep(AssetKind kind, string path, object asset) => _loaded[(kind, Clean(path).ToLowerInvariant())] = asset;

    private object? Load(AssetKind kind, string path)
    {
        if (!kind.IsKept)
            return Read(kind, path);
        var key = (kind, path.ToLowerInvariant());
        if (!_loaded.TryGetValue(key, out object? asset))
            _loaded[key] = asset = Read(kind, path);
        return asset;
    }

    private object? Read(AssetKind kind, string path)
    {
        try
        {
            return kind.Read(this, path);
        }
        catch (Exception e)
        {
            EngineLog.Error($"{Name}/{path}: {e.Message}");
            return null;
        }
    }

    private IEnumerable<string> Paths(Type type) =>
        AssetKinds.For(type).SelectMany(kind => kind.Paths(this)).Distinct(StringComparer.OrdinalIgnoreCase);

    private void Add(string path, Func<byte[]> read, string? onDisk = null)
    {
        var file = new AssetFile(this, path, read, onDisk);
        _files.Add(file);
        string key = path[..^file.Extension.Length];
        if (!_byPath.TryGetValue(key, out var files))
            _byPath[key] = files = [];
        files.Add(file);
    }

    private byte[] ReadEntry(ZipArchiveEntry entry)
    {
        lock (_zip!)
        {
            byte[] bytes = new byte[entry.Length];
            using var stream = entry.Open();
            stream.ReadExactly(bytes);
            return bytes;
        }
    }

    private static string Clean(string path) => path.Replace('\\', '/').Trim('/');

    public override string ToString() => Name;
}
