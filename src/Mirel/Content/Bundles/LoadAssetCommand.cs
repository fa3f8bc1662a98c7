/*
 * Brings a single asset from the first source that has it. LoadAssetCommand runs its sources in
 * the order given, and LoadFromBundleCommand can be one of them, reading a package through
 * GamePackages.Source. Both end in Finish, which ties success to a non-null asset.
 */
namespace Bundles;

/// <summary>Brings one asset; success means that it is there.</summary>
public abstract class AssetCommand<T> : AbstractCommand where T : class
{
    protected internal T? Asset { get; private set; }

    protected void Finish(T? asset)
    {
        // Set before completion is notified, so that handlers can already read it.
        Asset = asset;
        if (asset is null)
            NotifyComplete();
        else
            NotifySuccess();
    }
}

/// <summary>Asks one source after another.</summary>
public abstract class LoadAssetCommand<T>(params AssetCommand<T>[] sources) : AssetCommand<T> where T : class
{
    protected override void ExecInternal() => Ask(0);

    private void Ask(int source)
    {
        // With two sources that both fail, Ask(0) leads to Ask(1) and then Ask(2), which equals
        // the length and finishes with null.
        if (source == sources.Length)
            Finish(null);
        else
            sources[source].ExecuteThen(asked => AfterAnswer(asked, source));
    }

    private void AfterAnswer(AssetCommand<T> asked, int source)
    {
        if (asked.Success)
            Finish(asked.Asset);
        else
            Ask(source + 1);
    }
}

/// <summary>Takes the first asset of its kind out of the package with its name.</summary>
public abstract class LoadFromBundleCommand<T>(string assetName, BundleType type) : AssetCommand<T> where T : class
{
    protected override void ExecInternal()
    {
        double start = Time.RealNow;
        GamePackages.Source.Load(assetName, type, mayBeBuiltIn: true, package =>
        {
            // The asset has to be taken inside this callback, because the package is closed once
            // it returns.
            var asset = package?.Get<T>();
            if (asset is null)
                LogError(package is null ? "There is no" : "There is nothing in the", type, "package", assetName, "after", Time.RealNow - start, "seconds");
            Finish(asset);
        });
    }
}
