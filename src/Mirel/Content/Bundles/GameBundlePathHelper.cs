using Bundles;

namespace Kernova.Bundles;

/// <summary>All places where the package of one asset can lie.</summary>
public sealed class GameBundlePathHelper(string assetName, BundleType type)
{
    public PriorityRequest Priority => type switch
    {
        BundleType.Icon => PriorityRequest.IconBundles,
        BundleType.Objects => PriorityRequest.ObjectBundles,
        BundleType.MapObject => PriorityRequest.Default,
        _ => PriorityRequest.AnimBundles,
    };

    /// <summary>Among the built-in resources.</summary>
    public string ResourcesPath => $"{BundlesSysConst.GAME_BUNDLES}/{BundlesSysConst.ANDROID_CONTENT_FOLDER}/{type}/{assetName}";

    /// <summary>The same asset under two types is two packages.</summary>
    public string Key => assetName + type;

    public string GetRemoteFolderName() => type switch
    {
        BundleType.Animation => BundlesSysConst.REMOTE_ANIMS_FOLDER,
        BundleType.Skeleton => BundlesSysConst.REMOTE_SKELETON_FOLDER,
        BundleType.Icon => BundlesSysConst.REMOTE_ICONS_FOLDER,
        BundleType.Objects => BundlesSysConst.REMOTE_OBJECTS_FOLDER,
        BundleType.MapObject => BundlesSysConst.REMOTE_MAP_OBJECTS_FOLDER,
        BundleType.Prefab => BundlesSysConst.REMOTE_PREFABS_FOLDER,
        _ => throw new InvalidOperationException("Unsupported Bundle type = " + type),
    };

    public string GetCachedPath() => Path.Combine(Storage.DataFolder, BundlesSysConst.BUNDLES_CACHE_FOLDER, GetRemoteFolderName(), assetName);

    /// <summary>An address, or a file while content comes from this computer; null when there is no such folder here.</summary>
    public string? GetBundleUrl()
    {
        string? root = AssetsDebugger.UseLocalAssets ? LocalRepository.Find(BundlesModel.Instance.OfflineRepositoryPath) : BundlesModel.Instance.RepositoryURL;
        return root is null ? null : $"{root}{GetRemoteFolderName()}/{BundlesSysConst.ANDROID_CONTENT_FOLDER}/{assetName}";
    }

    public override string ToString() => $"AssetName: {assetName}, Type: {type}";
}
