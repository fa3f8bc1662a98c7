using Kernova.ABTests;
using Kernova.Utils.Compress;
using Kernova.Utils.Cryptography;

namespace Kernova.UI;

/// <summary>Windows from packages: those of tests first, then the unpacked ones. What is missing or damaged is unpacked again.</summary>
public sealed partial class UILoader
{
    private readonly BunldesReferences _references = new();
    private JConfigUIPrefabsCollection? _collectionConfig;
    private bool _isLocalConfig = true;

    /// <summary>The unpacked packages.</summary>
    public static string UiBundlesPath => Path.Combine(Storage.DataFolder, "UI");

    /// <summary>What the game came with, until the store of records is ready; from then on a server may have another one.</summary>
    private JConfigUIPrefabsCollection? CollectionConfig
    {
        get
        {
            if (_collectionConfig is null || (_isLocalConfig && ConfigManager.IsReady))
            {
                _isLocalConfig = !ConfigManager.IsReady;
                Log.Debug(_isLocalConfig ? "Loaded local ui_prefabs" : $"Loaded global ui_prefabs, local {(_collectionConfig is null ? "was not" : "was")} loaded");
                if (_collectionConfig is not null)
                    ConfigManager.DropCacheFor(JConfigUIPrefabsCollection.CONFIG_NAME);
                _collectionConfig = _isLocalConfig
                    ? ConfigManager.GetConfigWithoutCheck<JConfigUIPrefabsCollection>(JConfigUIPrefabsCollection.CONFIG_NAME)
                    : ConfigManager.GetConfig<JConfigUIPrefabsCollection>(JConfigUIPrefabsCollection.CONFIG_NAME);
            }
            return _collectionConfig;
        }
    }

    /// <summary>A window of this key is gone. The last one closes its package.</summary>
    public void UnloadWindow(string key)
    {
        if (IsUIAssetBundlesUsed && CollectionConfig is { } config && config.BundleInfoForSetup(key) is { } info)
            _references.RemoveReferenceRecursive(info.Bundle, config);
    }

    public void UnloadEverything() => _references.UnloadAll();

    /// <summary>A window of this key is there, and its package open.</summary>
    private bool IsAlreadyLoaded(string key) => CollectionConfig?.BundleInfoForSetup(key) is { } info && _references.IsOpen(info.Bundle);

    private SceneObject? GetPrefabFromStreamingAssets(string key)
    {
        if (CollectionConfig is not { } config || config.BundleInfoForSetup(key) is not { } info)
        {
            Log.Error($"Can't find info for {key} config is {(_isLocalConfig ? "local" : "global")}");
            return null;
        }
        if (_references.Use(info.Bundle) is { } open)
            return open.Get<SceneObject>();
        if (LoadExtractedBundle(info) is not { } bundle)
        {
            Log.Error(this, "load returned null from", UiBundlesPath, "subfolder", info.Bundle);
            return null;
        }
        foreach (string needed in config.GetAllDependencies(info.Bundle))
        {
            if (_references.Use(needed) is null && config.ArtBundleInfoForPath(needed) is { } art && LoadExtractedBundle(art) is { } loaded)
                _references.AddReference(needed, loaded);
        }
        _references.AddReference(info.Bundle, bundle);
        return bundle.Get<SceneObject>();
    }

    private static AssetPackage? LoadExtractedBundle(TokenBundleInfo info)
    {
        var folders = info.IsUpdate
            ? ABTestsFacade.GetTestsByIdDescending()
                .Select(static test => Path.Combine(Storage.DataFolder, "abtests", test.FilePostfix, "UI"))
                .Where(Directory.Exists)
            : [];
        return folders.Append(UiBundlesPath).Select(folder => LoadBundle(folder, info)).FirstOrDefault(static bundle => bundle is not null);
    }

    private static AssetPackage? LoadBundle(string folder, TokenBundleInfo info)
    {
        string path = Path.GetFullPath(Path.Combine(folder, info.Bundle.Replace('\\', '/')));
        if (!path.StartsWith(Path.GetFullPath(folder) + Path.DirectorySeparatorChar, StringComparison.Ordinal))
        {
            Log.Error("Bundle", info.Bundle, "leads out of", folder);
            return null;
        }
        if (File.Exists(path) && Open(path, info.Crc) is { } found)
            return found;
        Log.Warning("Bundle", path, "is missing or damaged, trying re-extraction");
        ExtractSingleBundleFromInternalArchive(info.Bundle);
        // A record can be older than the package: what can be read serves.
        return File.Exists(path) ? Open(path, info.Crc) ?? Open(path, 0) : null;
    }

    /// <summary>Null for a file that is none, or not the one that is meant.</summary>
    private static AssetPackage? Open(string path, uint crc)
    {
        try
        {
            byte[] bytes = File.ReadAllBytes(path);
            return crc == 0 || (uint)OptimizedCRC32.Compute(bytes) == crc ? AssetPackage.Open(bytes, Path.GetFileName(path)) : null;
        }
        catch (Exception e) when (e is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            Log.Warning("Can't open", path, e.Message);
            return null;
        }
    }

    private static void ExtractSingleBundleFromInternalArchive(string bundle) =>
        CompressFacade.GetLzmaCompressor.Decompress7ZipFile(ExtractUIBundlesCommand.ArchivePath, UiBundlesPath, bundle);
}

/// <summary>Tells the loader when a window is gone, whoever destroys it.</summary>
public sealed class BundleLease : Component
{
    public string Key { get; set; } = "";

    protected override void OnDestroyed()
    {
        if (UILoader.HasInstance())
            UILoader.Instance.UnloadWindow(Key);
    }
}
