namespace Bundles;

/// <summary>The kinds of asset packages.</summary>
public enum BundleType
{
    Animation = 0,
    Skeleton = 1,
    Icon = 2,
    Objects = 3,
    MapObject = 4,
    Prefab = 5,
}

/// <summary>Opens asset packages, one for each asset, wherever they come from.</summary>
public interface IGamePackages
{
    /// <param name="whenOpen">Gets the package, or null where there is none. It is closed right after the call; what was taken out stays.</param>
    void Load(string assetName, BundleType type, bool mayBeBuiltIn, Action<AssetPackage?> whenOpen);
}

public static class GamePackages
{
    /// <summary>Until packages are delivered, those that came with the game.</summary>
    public static IGamePackages Source { get; set; } = new BuiltInPackages();

    private sealed class BuiltInPackages : IGamePackages
    {
        public void Load(string assetName, BundleType type, bool mayBeBuiltIn, Action<AssetPackage?> whenOpen)
        {
            if (!mayBeBuiltIn || Assets.Get<byte[]>($"GameBundles/Android/{type}/{assetName}") is not { } bytes)
            {
                whenOpen(null);
                return;
            }
            var package = AssetPackage.Open(bytes, assetName);
            whenOpen(package);
            package.Close(withAssets: false);
        }
    }
}
