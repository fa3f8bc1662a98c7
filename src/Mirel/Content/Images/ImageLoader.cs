using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Mirel.Content;

/// <summary>
/// Finds the picture that a record names: in memory, among the game's own, among those of the location, on the disk, on the
/// content server. The first three answer inside the call. <c>SetSpriteToImage</c> is what most callers want.
/// </summary>
public sealed partial class ImageLoader : MBSingleton<ImageLoader>
{
    private const string RESOURCES_FOLDER = "icons/";
    private const string INVISIBLE_ICON = "icons/invisible";
    private const string ERROR_ICON = "icons/invisible";
    private const string LOADING_ICON = "icons/loading";
    private const string TIMER_ICON = "icons/timer";
    private const float MEMORY_CACHE_CLEAN_DELTA_SECONDS = 30;

    private readonly ImageMemoryCache _memoryCache = new();

    /// <summary>Who waits for a picture, by its path.</summary>
    private readonly Dictionary<string, Action<string, IDisposableSprite?>> _asyncRequestsCache = [];
    private double _nextMemoryCacheSeconds = MEMORY_CACHE_CLEAN_DELTA_SECONDS;

    /// <summary>Shows nothing.</summary>
    public static Sprite? InvisibleSprite => Assets.Get<Sprite>(INVISIBLE_ICON);

    /// <param name="completeHandler">Gets an error text, empty for success, and the handle, which is then its own. It may be called before this returns.</param>
    /// <param name="rotated">The picture has to be turned by a quarter.</param>
    /// <returns>Whether it was delivered at once.</returns>
    public bool GetSprite(ITokenImage image, Action<string, IDisposableSprite?> completeHandler, out bool rotated)
    {
        if (TryGetAtHand(image, out var sprite, out rotated))
        {
            completeHandler("", sprite);
            return true;
        }
        GetSpriteAsync(image, completeHandler);
        return false;
    }

    protected override void OnFrame()
    {
        if (_nextMemoryCacheSeconds >= Time.RealNow)
            return;
        _memoryCache.RemoveObsoleteSprites();
        _nextMemoryCacheSeconds = Time.RealNow + MEMORY_CACHE_CLEAN_DELTA_SECONDS;
    }

    private bool TryGetAtHand(ITokenImage image, [NotNullWhen(true)] out IDisposableSprite? sprite, out bool rotated)
    {
        string path = image.GetPath();
        rotated = false;
        if (_memoryCache.TryGetFromCache(path, out sprite))
            return true;
        if (_asyncRequestsCache.ContainsKey(path))
            return false;
        return _memoryCache.AddSpriteToCache(path, Assets.Get<Sprite>(RESOURCES_FOLDER + path), EImageSource.Resources, out sprite)
            || TryGetFromLocation(image, out sprite, out rotated);
    }

    /// <summary>Things of the location stand for themselves: the first tile that they are drawn with.</summary>
    private static bool TryGetFromLocation(ITokenImage image, [NotNullWhen(true)] out IDisposableSprite? sprite, out bool rotated)
    {
        (sprite, rotated) = (null, false);
        if (!SpriteCache.IsPresent)
            return false;
        var visual = VisualsManager.GetToken(image.GetVisualTokenName(), out bool isError);
        if (isError)
            return false;
        foreach (var tile in visual.SelectTokens("states[*].frames[*].tile"))
        {
            string name = tile.ToString();
            if (SpriteCache.GetSprite(name) is not { } found || SpriteCache.GetSpriteMeta(name) is not { } frame)
                continue;
            (sprite, rotated) = (new DisposableUntrackedSprite(found), frame.rotated);
            return true;
        }
        return false;
    }
}
