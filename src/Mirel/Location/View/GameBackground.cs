using Kernova.Isometry;
using Mirel.Location.Config;

namespace Mirel.Location;

/// <summary>Fills what lies behind a location with one repeated picture. A location that names none has surroundings of its own.</summary>
public sealed class GameBackground : RootObject
{
    private const float Side = 5000;

    private SpriteRenderer Picture => Owner.GetOrAdd<SpriteRenderer>();

    public void UpdateBackground(JConfigLocation? config)
    {
        Owner.Position = new Vector3(0, config?.Size is { } size ? (size.X + size.Y) * Iso.CellY / 3 : 0, ObjectsZSorter.BACKGROUND_Z);
        Picture.Sprite = config?.Background?.Name is { } name ? Find(config, name) : null;
        (Picture.Fill, Picture.Size) = (SpriteFill.Tiled, new Vector2(Side));
        Owner.Active = Picture.Sprite is not null;
    }

    private Sprite? Find(JConfigLocation config, string name)
    {
        var sprite = SpriteCache.GetSprite(name);
        if (sprite is null)
            Log.Error(this, $"Location '{config.Self}' background sprite '{name}' not exists in cache!");
        return sprite;
    }
}
