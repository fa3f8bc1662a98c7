namespace Mirel.Content;

/// <summary>The pictures that locations are built of. The engine keeps their sheets, and draws trimmed and turned ones as they were painted.</summary>
public static class SpriteCache
{
    /// <param name="tile">The picture's path, such as "place/house".</param>
    public static Sprite? GetSprite(string tile) => Assets.Get<Sprite>(tile);
}
