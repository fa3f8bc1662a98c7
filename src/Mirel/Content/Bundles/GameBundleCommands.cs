using Bundles;
using Kernova.Utils.Files;

namespace Kernova.Bundles;

/// <summary>Fetches the package of an asset, so that it is on the disk when somebody needs it.</summary>
public class PreloadGameBundleCommand : AbstractProgressCommand
{
    private static readonly CommandsDictionary<PreloadGameBundleCommand> ActiveCommands = new();

    private readonly string _assetName;
    private readonly BundleType _type;

    protected PreloadGameBundleCommand(string assetName, BundleType type)
    {
        _assetName = assetName;
        _type = type;
        PathHelper = new GameBundlePathHelper(assetName, type);
    }

    /// <summary>The package may also be one that came with the game.</summary>
    public bool AllowSearchInResourcesFolder { get; set; }

    public bool ExistInCache => FileFacade.IsFileExists(PathHelper.GetCachedPath());

    public bool ExistInResources => Assets.BuiltIn.FilesAt(PathHelper.ResourcesPath).Count > 0;

    public bool IsPreloaded => ExistInCache || ExistInResources;

    protected GameBundlePathHelper PathHelper { get; }

    /// <summary>All who ask for the same package at the same time share one command.</summary>
    public static PreloadGameBundleCommand Get(string assetName, BundleType type) =>
        ActiveCommands.GetOrAdd(new GameBundlePathHelper(assetName, type).Key, () => new(assetName, type));

    public override void NotifyComplete()
    {
        // Before the handlers run: one that asks for the same package again gets a new command.
        ActiveCommands.Release(PathHelper.Key, this);
        base.NotifyComplete();
    }

    protected override void ExecInternal()
    {
        if (ExistInCache || (AllowSearchInResourcesFolder && ExistInResources))
            NotifySuccess();
        else
            RunThen(new LoadAssetBundleFromWebCommand(PathHelper), OnDownloaded);
    }

    protected bool CacheBundleOnDisk(byte[] bytes)
    {
        string path = PathHelper.GetCachedPath();
        return FileFacade.CreateDirectorySafe(Path.GetDirectoryName(path)!) && FileFacade.WriteAllBytesSafe(path, bytes);
    }

    protected override string GetLogName() =>
        $"{base.GetLogName()}{(AllowSearchInResourcesFolder ? " [in Resources]" : "")} assetName = {_assetName} bundleType = {_type}";

    private void OnDownloaded(LoadAssetBundleFromWebCommand download)
    {
        Success = download.LoadedBundlesBytes is { } bytes && CacheBundleOnDisk(bytes);
        download.Bundle.Alive()?.Close(withAssets: true);
        NotifyComplete();
    }
}

/// <summary>Opens the package of an asset: the one on the disk, one that came with the game, or the server's.</summary>
public sealed class LoadGameBundleCommand : PreloadGameBundleCommand
{
    private static readonly CommandsDictionary<LoadGameBundleCommand> ActiveCommands = new();

    private LoadGameBundleCommand(string assetName, BundleType type) : base(assetName, type)
    {
    }

    /// <summary>For completion handlers: afterwards it is closed. What they have taken out of it stays.</summary>
    public AssetPackage? Bundle { get; private set; }

    /// <inheritdoc cref="PreloadGameBundleCommand.Get"/>
    public static new LoadGameBundleCommand Get(string assetName, BundleType type) =>
        ActiveCommands.GetOrAdd(new GameBundlePathHelper(assetName, type).Key, () => new(assetName, type));

    public override void NotifyComplete()
    {
        ActiveCommands.Release(PathHelper.Key, this);
        base.NotifyComplete();
        Bundle.Alive()?.Close(withAssets: false);
    }

    protected override void ExecInternal()
    {
        if (ExistInCache)
            RunThen(new LoadAssetBundleFromFileCommand(PathHelper.GetCachedPath()), OnCacheOpened);
        else
            LoadFromElsewhere();
    }

    private void OnCacheOpened(LoadAssetBundleFromFileCommand cached)
    {
        if (cached.Success)
        {
            Finish(cached.Bundle);
            return;
        }
        FileFacade.DeleteSafe(PathHelper.GetCachedPath());
        LoadFromElsewhere();
    }

    private void LoadFromElsewhere()
    {
        if (AllowSearchInResourcesFolder && OpenBuiltIn() is { } builtIn)
            Finish(builtIn);
        else if (PathHelper.GetBundleUrl() is null)
            Finish(null);
        else
            RunThen(new LoadAssetBundleFromWebCommand(PathHelper), OnDownloaded);
    }

    private AssetPackage? OpenBuiltIn()
    {
        if (Assets.Get<byte[]>(PathHelper.ResourcesPath) is not { } bytes)
        {
            Log.Debug("Bundle not found in resources: " + PathHelper.ResourcesPath);
            return null;
        }
        try
        {
            return AssetPackage.Open(bytes, PathHelper.Key);
        }
        catch (InvalidDataException)
        {
            Log.Debug("Bundle could not load from asset in resources: " + PathHelper.ResourcesPath);
            return null;
        }
    }

    private void OnDownloaded(LoadAssetBundleFromWebCommand download)
    {
        if (download.LoadedBundlesBytes is { } bytes)
            CacheBundleOnDisk(bytes);
        Finish(download.Bundle);
    }

    private void Finish(AssetPackage? bundle)
    {
        Bundle = bundle;
        Success = bundle.IsAlive();
        NotifyComplete();
    }
}
