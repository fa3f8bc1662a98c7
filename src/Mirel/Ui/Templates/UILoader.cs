using Kernova.Bundles;
namespace Kernova.UI;

/// <summary>Finds the template of a window by the key of its setup, and makes windows of it that have not run yet.</summary>
[LogSegment(LogSegment.ui)]
public sealed partial class UILoader : MBSingleton<UILoader>
{
    public const string UI_PATH = "UI/";

    private readonly Dictionary<string, UIBaseElement?> _preloadedWindows = [];

    /// <summary>Where templates come from.</summary>
    public enum LoadType
    {
        /// <summary>The scene's own <see cref="UIPrefabsCollection"/>.</summary>
        Collection = 0,

        /// <summary>The built-in files templates/UI/KEY.xml.</summary>
        Resources = 1,

        /// <summary>Packages, which a server can replace one by one.</summary>
        AssetBundles = 2,
    }

    [Authored]
    public LoadType Source { get; set; } = LoadType.Resources;

    [Authored]
    public UIPrefabsCollection? Collection { get; set; }

    /// <summary>The packages of the interface could not be unpacked.</summary>
    public bool ErrorLoadingInterfaceBundles { get; set; }

    public bool IsUIAssetBundlesUsed => Source == LoadType.AssetBundles;

    /// <summary>The window that was loaded before, or a new one. It is inactive.</summary>
    public UIBaseElement? LoadWindow(string key) =>
        _preloadedWindows.Remove(key, out var window) && window.IsAlive() ? window : LoadFromPrefabOrPanic(key);

    /// <summary>Without packages only the scene's own templates are left.</summary>
    public SceneObject? GetPrefabOrPanic(string key) => Source switch
    {
        LoadType.Resources => Assets.Get<SceneObject>(UI_PATH + key),
        LoadType.AssetBundles when !ErrorLoadingInterfaceBundles => GetPrefabFromStreamingAssets(key),
        _ => Collection.Alive()?.GetWindowPrefab(key),
    };

    public bool HasWindowForKey(string key) => IsUIAssetBundlesUsed && !ErrorLoadingInterfaceBundles
        ? CollectionConfig?.BundleInfoForSetup(key) is not null
        : GetPrefabOrPanic(key) is not null;

    /// <summary>The most urgent ones first.</summary>
    public Dictionary<string, UIBaseElement?> PreloadWindows(List<UIBundleAndPriority> requests)
    {
        foreach (var (key, _) in requests.Concat(CollectionConfig?.GetWindowsToPreload() ?? []).OrderBy(static request => request.Priority))
        {
            if (!IsAlreadyLoaded(key) && !_preloadedWindows.ContainsKey(key))
                _preloadedWindows[key] = LoadWindow(key);
        }
        Log.Debug("UILoader preloaded windows", _preloadedWindows.Keys.ToDebugString());
        return _preloadedWindows;
    }

    protected override void OnQuit() => UnloadEverything();

    protected override void OnDestroyed() => UnloadEverything();

    private UIBaseElement? Make(SceneObject prefab, string key)
    {
        // Windows are set up before anything in them runs.
        prefab.Active = false;
        var made = prefab.Copy();
        if (IsUIAssetBundlesUsed && !ErrorLoadingInterfaceBundles)
            made.Add<BundleLease>().Key = key;
        return made.Get<UIBaseElement>();
    }

    private UIBaseElement? LoadFromPrefabOrPanic(string key)
    {
        if (string.IsNullOrEmpty(key))
        {
            Log.Error("string.IsNullOrEmpty(keyName)");
            return null;
        }
        return GetPrefabOrPanic(key) is { } prefab ? Make(prefab, key) : null;
    }
}
