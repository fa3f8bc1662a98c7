namespace Bundles;

/// <summary>
/// Gives the <see cref="ClipPlayer"/> on its object a clip from a package. A template of the same name beside the clip holds
/// the parts that it moves.
/// </summary>
[Requires(typeof(ClipPlayer))]
public sealed class ClipResourceLoadFromBundle : Component
{
    private AssetPackage? _bundle;

    /// <param name="completeHandler">Hears whether the clip is ready, perhaps before this returns.</param>
    /// <param name="isIncludedInResourcesFolder">The package may have come with the game.</param>
    public void LoadClip(string assetName, Action<bool> completeHandler, bool isIncludedInResourcesFolder)
    {
        if (assetName.Length == 0 || Get<ClipPlayer>()?.Clip is not null)
        {
            completeHandler(true);
            return;
        }
        GamePackages.Source.Load(assetName, BundleType.Animation, isIncludedInResourcesFolder, package =>
        {
            if (IsDestroyed)
                return;
            _bundle = package;
            completeHandler(SetUpClip(assetName));
        });
    }

    public bool SetUpClip(string assetName)
    {
        if (!_bundle.IsAlive())
            return false;
        if (_bundle.Get<Clip>(assetName) is not { } clip)
        {
            string names = string.Join(",", _bundle.Files.Select(static file => file.Name));
            BugTrack.NotifyError(BugData.Get(this).Add($"Can't load from bundle asset with name ={assetName} All assets={names}"));
            return false;
        }
        foreach (var part in _bundle.Get<SceneObject>(assetName)?.Children ?? default)
            part.Copy(Owner);
        var player = Get<ClipPlayer>()!;
        player.Clip = clip;
        player.Sample(0);
        return true;
    }

    /// <summary>A picture of the clip, while its package is open.</summary>
    public Sprite? GetResource(string resourceName) => _bundle.Alive()?.Get<Sprite>(resourceName);

    protected override void OnDestroyed() => _bundle.Alive()?.Close(withAssets: true);
}
