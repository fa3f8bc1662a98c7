using Bundles;

namespace Kernova.Bundles;

/// <summary>Packages from the disk, from the game itself or from the server.</summary>
public sealed class DeliveredPackages : IGamePackages
{
    public void Load(string assetName, BundleType type, bool mayBeBuiltIn, Action<AssetPackage?> whenOpen)
    {
        var load = LoadGameBundleCommand.Get(assetName, type);
        load.AllowSearchInResourcesFolder |= mayBeBuiltIn;
        load.AddCompleteHandler(_ => whenOpen(load.Bundle.Alive()));
        load.Execute();
    }
}
