using System.Diagnostics.CodeAnalysis;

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
    /// <returns>Whether it was delivered at once.</returns>
    public bool GetSprite(ITokenImage image, Action<string, IDisposableSprite?> completeHandler)
    {
        if (TryGetAtHand(image, out var sprite))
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

    private bool TryGetAtHand(ITokenImage image, [NotNullWhen(true)] out IDisposableSprite? sprite)
    {
        string path = image.GetPath();
        if (_memoryCache.TryGetFromCache(path, out sprite))
            return true;
        if (_asyncRequestsCache.ContainsKey(path))
            return false;
        if (_memoryCache.AddSpriteToCache(path, Assets.Get<Sprite>(RESOURCES_FOLDER + path) ?? Assets.Get<Sprite>(path), EImageSource.Resources, out sprite))
            return true;
        if (FindOnLocation(image) is { } tile)
            sprite = new DisposableUntrackedSprite(tile);
        return sprite is not null;
    }

    /// <summary>Things of a location stand for themselves: the first tile that they are drawn with.</summary>
    private static Sprite? FindOnLocation(ITokenImage image)
    {
        if (!ConfigManager.IsReady)
            return null;
        var visual = VisualsManager.GetToken(image.GetVisualTokenName(), out bool isError);
        return isError
            ? null
            : visual.SelectTokens("states..tile").Select(static tile => SpriteCache.GetSprite($"{tile}")).OfType<Sprite>().FirstOrDefault();
    }
}
