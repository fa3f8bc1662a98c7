using Kernova.Bundles;
using Kernova.Utils.Compress;

/// <summary>The package of a place, as it lies beside the game.</summary>
public static class PlacePackage
{
    private static readonly LzmaImplementation Archives = new();

    /// <summary>Its pictures are there from now on, as when the game has led the player to the place.</summary>
    public static void Open(string place)
    {
        string builtIn = Path.Combine(Storage.ContentFolder, BundlesSysConst.LOCATION_BUNDLES_FOLDER, BundlesSysConst.ANDROID_CONTENT_FOLDER, place);
        byte[]? package = File.Exists(builtIn)
            ? File.ReadAllBytes(builtIn)
            : Directory.GetFiles(Path.Combine(Storage.ContentFolder, BundlesSysConst.CLUSTERS_GAME_FOLDER, BundlesSysConst.ANDROID_CONTENT_FOLDER))
                .Select(archive => Archives.DecompressBuffer(archive, $"{BundlesSysConst.LOCATION_BUNDLES_FOLDER}/{place}"))
                .FirstOrDefault(static found => found is not null);
        BundlesCache.SetSceneBundle(package is null ? null : AssetPackage.Open(package, place));
    }
}
