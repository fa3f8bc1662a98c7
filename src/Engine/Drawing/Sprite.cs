namespace Engine;

/// <summary>
/// A picture: part of a texture, with all that is needed to place it. Sizes are pixels of the picture as it was painted, before
/// packing cut its empty margins.
/// </summary>
public sealed class Sprite
{
    /// <param name="region">Where the kept part lies in the texture, in pixels from the lower left.</param>
    public Sprite(Texture texture, Rect region, int layer = 0)
    {
        (Texture, Region, Layer) = (texture, region, layer);
        Size = region.Size;
    }

    /// <summary>The whole texture.</summary>
    public Sprite(Texture texture)
        : this(texture, new Rect(0, 0, texture.Width, texture.Height)) { }

    public static Sprite White { get; } = new(Texture.White);

    public string Name { get; init; } = "";

    public Texture Texture { get; }

    public int Layer { get; }

    public Rect Region { get; }

    /// <summary>The part lies in the texture turned clockwise by a quarter.</summary>
    public bool Turned { get; init; }

    /// <summary>Of the whole picture, margins included.</summary>
    public Vector2 Size { get; init; }

    /// <summary>From the picture's lower left corner to that of the kept part.</summary>
    public Vector2 Trim { get; init; }

    /// <summary>The point that lies on the object's place; (0, 0) is the lower left corner, (1, 1) the upper right.</summary>
    public Vector2 Pivot { get; init; } = new(0.5f);

    /// <summary>Sides that keep their width when the picture is stretched.</summary>
    public Border Border { get; init; }

    public float PixelsPerUnit { get; init; } = 1;

    /// <summary>Around what shows something, roughly: pixels from the lower left corner of the kept part.</summary>
    public IReadOnlyList<Vector2[]> Outlines { get; init; } = [];

    /// <summary>The kept part inside the whole picture.</summary>
    public Rect Kept => Turned ? new(Trim.X, Trim.Y, Region.Height, Region.Width) : new(Trim.X, Trim.Y, Region.Width, Region.Height);

    /// <summary>The whole picture around its pivot, in units.</summary>
    public Rect Frame => new(-Pivot.X * Size.X / PixelsPerUnit, -Pivot.Y * Size.Y / PixelsPerUnit, Size.X / PixelsPerUnit, Size.Y / PixelsPerUnit);

    /// <summary>From a point of the picture, in pixels, to the texture's coordinates from 0 to 1.</summary>
    public Vector2 ToTexture(Vector2 pixel)
    {
        var inside = pixel - Trim;
        var place = Turned ? new Vector2(inside.Y, Region.Height - inside.X) : inside;
        return (Region.Min + place) / new Vector2(Texture.Width, Texture.Height);
    }

    public override string ToString() => Name;
}
