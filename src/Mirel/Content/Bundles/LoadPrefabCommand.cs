namespace Bundles;

/// <summary>A template of that name: the game's own, else the one in its package.</summary>
public sealed class LoadPrefabCommand(string assetName)
    : LoadAssetCommand<SceneObject>(new LoadPrefabResourceCommand(assetName, RESOURCES_LOAD_PATH), new LoadPrefabBundleCommand(assetName))
{
    public const string RESOURCES_LOAD_PATH = "Visuals/Prefab";

    public SceneObject? PrefabAsset => Asset;
}

/// <param name="path">The folder of the built-in templates.</param>
public sealed class LoadPrefabResourceCommand(string assetName, string path) : AssetCommand<SceneObject>
{
    public SceneObject? PrefabAsset => Asset;

    protected override void ExecInternal() => Finish(Assets.Get<SceneObject>(Path.Combine(path, assetName)));
}

public sealed class LoadPrefabBundleCommand(string assetName) : LoadFromBundleCommand<SceneObject>(assetName, BundleType.Prefab)
{
    public SceneObject? PrefabAsset => Asset;
}
