namespace Engine;

/// <summary>
/// The game's resources, by path without extension and without regard to case: <c>Assets.Get&lt;SceneObject&gt;("ui/button")</c>.
/// Those of open packages count, too.
/// </summary>
public static class Assets
{
    [AlwaysAlive]
    private static AssetPackage? _builtIn;

    public static AssetPackage BuiltIn => _builtIn ??= AssetPackage.OfFolder(Storage.ContentFolder);

    /// <summary>The asset, or null where there is none.</summary>
    public static T? Get<T>(string path) where T : class => (T?)Resolve(typeof(T), path, BuiltIn);

    /// <summary>All of this type in a folder and below it.</summary>
    public static List<T> GetAll<T>(string folder) where T : class => BuiltIn.GetAll<T>(folder);

    /// <summary>Loads without holding up the frame. The answer never comes inside this call.</summary>
    public static AssetRequest<T> Request<T>(string path, Action<T?>? whenDone = null) where T : class => BuiltIn.Request(path, whenDone);

    /// <summary>Takes the built-in resources from another folder; tests and tools do.</summary>
    public static void UseFolder(string folder)
    {
        _builtIn?.Close(withAssets: true);
        _builtIn = AssetPackage.OfFolder(folder);
    }

    /// <summary>What a reference inside a package means: looked up there, then in the other open packages, then among the built-in files.</summary>
    internal static object? Resolve(Type type, string path, AssetPackage? from)
    {
        if (from?.Get(type, path) is { } own)
            return own;
        foreach (var package in AssetPackage.Opened)
        {
            if (package != from && package.Get(type, path) is { } found)
                return found;
        }
        return from is not null && from == _builtIn ? null : BuiltIn.Get(type, path);
    }
}
