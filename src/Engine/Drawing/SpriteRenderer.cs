namespace Engine;

public enum SpriteFill
{
    /// <summary>The borders keep their width, the rest is stretched.</summary>
    Stretched,

    /// <summary>The picture is repeated.</summary>
    Tiled,
}

/// <summary>A picture in the world.</summary>
public class SpriteRenderer : Graphic
{
    [Authored]
    public Sprite? Sprite
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            MarkChanged();
        }
    }

    /// <summary>Drawn size in units, apart from the object's scale; null takes the picture's own.</summary>
    [Authored]
    public Vector2? Size
    {
        get;
        set
        {
            field = value;
            MarkChanged();
        }
    }

    [Authored]
    public SpriteFill Fill
    {
        get;
        set
        {
            field = value;
            MarkChanged();
        }
    }

    protected override void Build(Mesh mesh)
    {
        if (Sprite is not { } sprite)
            return;
        if (Size is not { } size)
        {
            mesh.Add(sprite, sprite.Frame, Tint.White);
            return;
        }
        var target = new Rect(-sprite.Pivot.X * size.X, -sprite.Pivot.Y * size.Y, size.X, size.Y);
        if (Fill == SpriteFill.Tiled)
            mesh.AddTiled(sprite, target, Tint.White, 1 / sprite.PixelsPerUnit);
        else if (sprite.Border.IsEmpty)
            mesh.Add(sprite, target, Tint.White);
        else
            mesh.AddSliced(sprite, target, Tint.White, 1 / sprite.PixelsPerUnit);
    }
}
