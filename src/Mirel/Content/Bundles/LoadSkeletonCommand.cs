namespace Bundles;

/// <summary>A skeleton of that name: the game's own, else the one in its package.</summary>
public sealed class LoadSkeletonCommand(string assetName)
    : LoadAssetCommand<SkeletonData>(new LoadSkeletonResourceCommand(assetName, RESOURCES_LOAD_PATH), new LoadSkeletonBundleCommand(assetName))
{
    public const string RESOURCES_LOAD_PATH = "Visuals/Skeleton";

    public SkeletonData? SkeletonAsset => Asset;
}

/// <param name="path">The folder of the built-in skeletons. Each has a folder of its own in there, with its name.</param>
public sealed class LoadSkeletonResourceCommand(string assetName, string path) : AssetCommand<SkeletonData>
{
    public SkeletonData? SkeletonAsset => Asset;

    protected override void ExecInternal() => Finish(Assets.Get<SkeletonData>(Path.Combine(path, assetName, assetName)));
}

public sealed class LoadSkeletonBundleCommand(string assetName) : LoadFromBundleCommand<SkeletonData>(assetName, BundleType.Skeleton)
{
    public SkeletonData? SkeletonAsset => Asset;
}
