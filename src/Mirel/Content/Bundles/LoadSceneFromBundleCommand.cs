/*
 * Finds the package file of a scene, opens it and hands it to BundlesCache, which closes the one
 * before. GetForScene looks up the cluster, FindPackage chooses between the installed and the
 * built-in file, and ExecInternal loads the result. The open package lives in a static field until
 * the next SetSceneBundle or UnloadSceneBundle, so it outlasts the command.
 */
using Kernova.ABTests;
using Kernova.Analytics;
using Kernova.Utils.Files;

namespace Kernova.Bundles;

/// <summary>
/// Holds the package of the current place; there is never more than one. It has the place's own pictures, so it stays open
/// until the player leaves.
/// </summary>
public static class BundlesCache
{
    private static AssetPackage? _currentSceneBundle;

    public static void SetSceneBundle(AssetPackage? bundle)
    {
        // A failed load passes null: the former package is closed all the same and none is held.
        UnloadSceneBundle(withContainedAssets: true);
        _currentSceneBundle = bundle;
        bundle?.LoadPicturesAhead("atlas");
    }

    public static void UnloadSceneBundle(bool withContainedAssets)
    {
        _currentSceneBundle.Alive()?.Close(withContainedAssets);
        _currentSceneBundle = null;
    }
}

/// <summary>Opens the package of a place. Then its scene can be loaded by name.</summary>
public sealed class LoadSceneFromBundleCommand(string? scene, string? cluster) : AbstractProgressCommand
{
    /// <param name="scene">Without "location/".</param>
    public static LoadSceneFromBundleCommand GetForScene(string scene)
    {
        if (ClustersInfo.GetPackNameForScene(scene) is { } cluster)
            return new LoadSceneFromBundleCommand(scene, cluster);
        Log.Warning($"LoadClusterPackCommand:: Cluster for scene '{scene}' not defined in the cluster config file");
        // The null scene makes ExecInternal complete without success, so callers get a command in
        // either case.
        return new LoadSceneFromBundleCommand(null, null);
    }

    protected override void ExecInternal()
    {
        if (scene is null)
        {
            NotifyComplete();
            return;
        }
        string path = FindPackage(scene);
        LogInfo("Load path=" + path);
        RunThen(new LoadAssetBundleFromFileCommand(path), load =>
        {
            // Stored before NotifyComplete, so the package is in place when those who wait go on
            // to load the scene.
            BundlesCache.SetSceneBundle(load.Bundle);
            Success = load.Success;
            if (!Success)
                LogWarning("Loaded bundle is null");
            NotifyComplete();
        });
    }

    protected override string GetLogName() => $"{base.GetLogName()} Cluster = {cluster} scene = {scene}";

    protected override void CompleteWithTime(float time) =>
        TrackLoadingCommand.CompletePhaseWithTime(LoadingPhaseTypes.Get(PhaseName.LOAD_SCENE_FROM_PACK), time);

    private string FindPackage(string name)
    {
        string installed = Path.Combine(Storage.DataFolder, BundlesSysConst.LOCATION_BUNDLES_FOLDER, name);
        string builtIn = Path.Combine(Storage.ContentFolder, BundlesSysConst.LOCATION_BUNDLES_FOLDER, BundlesSysConst.ANDROID_CONTENT_FOLDER, name);
        if (AssetsDebugger.UseSourceLocations && File.Exists(builtIn))
            return builtIn;
        // For a pack that is not built in, the installed path is returned unchecked; a missing
        // file shows up as a failed load. For a built-in one, the installed file counts only when
        // the built-in content is outdated and the file exists.
        if (!ClustersInfo.IsBuiltInPack(cluster) || (!BundlesModel.Instance.IsBuiltInClusterUpToDate(cluster!) && File.Exists(installed)))
            return installed;
        // The highest test id with a file of its own wins: if tests 7 and 3 both have one, that of
        // 7 is taken. Without any, the plain built-in file is used.
        return ABTestsFacade.GetTestsByIdDescending()
            .Where(static test => DataPath.IsFileName(test.Name))
            .Select(test => builtIn + BundlesSysConst.BUILT_IN_NAME_AB_DELIMITER + test.Name)
            .FirstOrDefault(File.Exists) ?? builtIn;
    }
}
