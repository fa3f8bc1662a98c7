namespace Mirel.Location.Drawables;

/// <summary>A picture as tiles need it.</summary>
/// <param name="Sprite">Without its empty margins; its middle is its pivot.</param>
/// <param name="Source">Where that lies in the whole picture: from the upper left corner, y down.</param>
/// <param name="Size">Of the whole picture.</param>
/// <param name="Outlines">Around what it shows, from the middle.</param>
public sealed record TilePicture(Sprite Sprite, Rect Source, Vector2 Size, Vector2[][] Outlines)
{
    private static readonly Dictionary<string, TilePicture> Known = [];

    /// <summary>Null where there is no such picture.</summary>
    public static TilePicture? Find(string? name)
    {
        if (name is null || SpriteCache.GetSprite(name) is not { } whole)
            return null;
        return Known.TryGetValue(name, out var known) && known.Sprite.Texture == whole.Texture ? known : Known[name] = Cut(whole);
    }

    private static TilePicture Cut(Sprite whole)
    {
        float unit = whole.PixelsPerUnit;
        var kept = whole.Kept;
        var sprite = new Sprite(whole.Texture, whole.Region, whole.Layer)
        {
            Name = whole.Name,
            Turned = whole.Turned,
            Size = kept.Size,
            PixelsPerUnit = unit,
        };
        return new TilePicture(
            sprite,
            new Rect(kept.X / unit, (whole.Size.Y - kept.Top) / unit, kept.Width / unit, kept.Height / unit),
            whole.Size / unit,
            [.. whole.Outlines.Select(outline => outline.Select(point => (point - kept.Size / 2) / unit).ToArray())]);
    }
}
