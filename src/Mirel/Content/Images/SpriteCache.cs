using Engine;

namespace Mirel.Content;

/// <summary>
/// The pictures that locations are built of, by file name: those under "place/" and, in a scene that brings its own, the ones
/// listed here. The scene of a location holds one of these.
/// </summary>
public sealed class SpriteCache : Component
{
    /// <summary>The folder of the built-in pictures, read when a picture is first missing.</summary>
    private const string OBJECTS_SPRITESHEET = "place";

    private static SpriteCache? _instance;

    [Authored] private List<Sprite> _sprites = [];

    private readonly Dictionary<string, Sprite> _spritesCache = [];
    private bool _isObjectsLoaded;

    /// <summary>A loaded scene has one.</summary>
    public static bool IsPresent => Instance is not null;

    [AlwaysAlive]
    private static SpriteCache? Instance => _instance is { IsRunning: true } known ? known : _instance = Game.Current.Scenes.FindAll<SpriteCache>().FirstOrDefault();

    public static Sprite? GetSprite(string tile) => Instance?.Find(tile);

    public static TokenSpriteMetaFrame? GetSpriteMeta(string tile) => GetSprite(tile) is { } sprite ? new TokenSpriteMetaFrame(sprite) : null;

    /// <summary>The location is left.</summary>
    public static void Cleanup()
    {
        Instance?.Owner.Destroy();
        _instance = null;
    }

    /// <summary>For places that are put together without a scene of their own.</summary>
    public static void Create()
    {
        Cleanup();
        _instance = new SceneObject(nameof(SpriteCache)).Add<SpriteCache>();
    }

    protected override void OnCreated() => Add(_sprites);

    private Sprite? Find(string tile)
    {
        if (_spritesCache.TryGetValue(tile, out var sprite) || _isObjectsLoaded)
            return sprite;
        _isObjectsLoaded = true;
        Add(Assets.GetAll<Sprite>(OBJECTS_SPRITESHEET));
        return _spritesCache.GetValueOrDefault(tile);
    }

    /// <summary>The first picture of a name counts.</summary>
    private void Add(List<Sprite> sprites)
    {
        foreach (var sprite in sprites)
            _spritesCache.TryAdd(Path.GetFileName(sprite.Name), sprite);
    }
}

/// <summary>How a picture lies in its sheet. The engine draws trimmed and turned ones as they were painted, so all count as whole and upright.</summary>
public sealed class TokenSpriteMetaFrame(Sprite sprite)
{
    public bool rotated => false;

    /// <summary>What shows, inside the picture as it was painted; in units of the world, from the upper left.</summary>
    public Rect SpriteSourceSize { get; } = new(0, 0, sprite.Size.X / sprite.PixelsPerUnit, sprite.Size.Y / sprite.PixelsPerUnit);
}
