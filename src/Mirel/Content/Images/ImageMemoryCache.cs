using System.Diagnostics.CodeAnalysis;

namespace Mirel.Content;

/// <summary>Pictures in memory, by path. What somebody shows always stays; the rest makes room when it gets tight or old.</summary>
public sealed class ImageMemoryCache
{
    /// <summary>In pixels.</summary>
    public const long MAX_CACHED_TEXTURES_SIZE = 5_000_000;

    public const int TIME_SECOND_TO_OBSOLETE_SPRITE = 60;

    private readonly Dictionary<string, CachedSprite> _cachedSprites = [];

    public bool HasAnything => _cachedSprites.Count > 0;

    public bool Exists(string path) => _cachedSprites.ContainsKey(path);

    public bool TryGetFromCache(string path, [NotNullWhen(true)] out IDisposableSprite? disposableSprite)
    {
        disposableSprite = null;
        if (!_cachedSprites.TryGetValue(path, out var cached))
            return false;
        if (cached.IsGone)
        {
            // Its package was closed. When that is open again, it has a new one.
            _cachedSprites.Remove(path);
            return false;
        }
        cached.UpdateTime();
        disposableSprite = cached.GetDisposableSprite();
        return true;
    }

    /// <summary>A picture that is there already stays, and the handle is one to it.</summary>
    public bool AddSpriteToCache(string path, Sprite? sprite, EImageSource source, [NotNullWhen(true)] out IDisposableSprite? disposableSprite)
    {
        disposableSprite = null;
        if (sprite is null)
            return false;
        if (TryGetFromCache(path, out disposableSprite))
            return true;
        RemoveObsoleteSprites();
        var added = new CachedSprite(sprite, TIME_SECOND_TO_OBSOLETE_SPRITE, source);
        disposableSprite = added.GetDisposableSprite();
        if (IsCacheOverloadWithNewSprite(added.GetSize()))
            RemoveFromCache(MAX_CACHED_TEXTURES_SIZE / 2f);
        _cachedSprites.Add(path, added);
        return true;
    }

    public bool IsCacheOverloadWithNewSprite(long size) => _cachedSprites.Values.Sum(static cached => cached.GetSize()) + size > MAX_CACHED_TEXTURES_SIZE;

    /// <summary>Frees more than so many pixels, if that much is unused; what was used longest ago goes first.</summary>
    public void RemoveFromCache(float amount)
    {
        long freed = 0;
        foreach (var entry in _cachedSprites.OrderBy(static entry => entry.Value).ToList())
        {
            if (freed > amount)
                return;
            if (!entry.Value.IsInaccessible())
                continue;
            freed += entry.Value.GetSize();
            RemoveAndDestroy(entry);
        }
    }

    public void RemoveObsoleteSprites()
    {
        var now = Time.Clock.GetUtcNow().UtcDateTime;
        foreach (var entry in _cachedSprites)
        {
            if (entry.Value.IsObsolete(now))
                RemoveAndDestroy(entry);
        }
    }

    public void RemoveAndDestroy(KeyValuePair<string, CachedSprite> entry)
    {
        entry.Value.UnloadTexture();
        _cachedSprites.Remove(entry.Key);
    }
}
