namespace Engine;

public enum ImageFill
{
    /// <summary>The borders of the picture keep their width; without borders it is stretched.</summary>
    Sliced,

    /// <summary>Stretched whole, borders too.</summary>
    Plain,

    /// <summary>Repeated at its own size.</summary>
    Tiled,
}

/// <summary>A picture that fills its rectangle; a plain one in its colour where it has no sprite.</summary>
[Requires(typeof(Area))]
public class Image : Graphic, IGivesSizes
{
    [Authored]
    public Sprite? Sprite { get => field; set => Change(ref field, value, isSize: true); }

    /// <summary>Shown in place of <see cref="Sprite"/> for as long as it is set.</summary>
    public Sprite? OverrideSprite { get => field; set => Change(ref field, value); }

    /// <summary>The one that shows.</summary>
    public Sprite? ActiveSprite => OverrideSprite ?? Sprite;

    [Authored]
    public ImageFill Fill { get => field; set => Change(ref field, value); }

    /// <summary>The picture keeps its shape and leaves the rest of the rectangle free.</summary>
    [Authored]
    public bool KeepsAspect { get => field; set => Change(ref field, value); }

    /// <summary>Of a sliced picture; without it only the frame shows.</summary>
    [Authored]
    public bool FillsCenter { get => field; set => Change(ref field, value); } = true;

    /// <summary>Greater values make borders and tiles smaller.</summary>
    [Authored]
    public float PixelsPerUnitFactor { get => field; set => Change(ref field, value); } = 1;

    /// <summary>How much of it shows, 0 to 1; bars and clocks change it.</summary>
    [Authored]
    public float FillAmount { get => field; set => Change(ref field, Math.Clamp(value, 0, 1)); } = 1;

    [Authored]
    public FillFrom FillFrom { get => field; set => Change(ref field, value); }

    /// <summary>Pixels of the picture on one unit of the canvas.</summary>
    public virtual float PixelsPerUnit => (ActiveSprite?.PixelsPerUnit ?? 1) * PixelsPerUnitFactor;

    /// <summary>Width and height of the picture in units.</summary>
    public Vector2 NativeSize => ActiveSprite is { } sprite ? sprite.Size / sprite.PixelsPerUnit : Vector2.Zero;

    /// <summary>The rectangle takes the picture's own size.</summary>
    public void SetNativeSize()
    {
        if (ActiveSprite is not null && Owner.Area is { } area)
            area.Size = NativeSize;
    }

    public Lengths Measure(Axis axis)
    {
        if (ActiveSprite is not { } sprite)
            return new Lengths(0, 0);
        var border = sprite.Border;
        var size = border.IsEmpty || Fill == ImageFill.Plain
            ? NativeSize
            : new Vector2(border.Left + border.Right, border.Bottom + border.Top) / PixelsPerUnit;
        return new Lengths(0, axis == Axis.X ? size.X : size.Y);
    }

    protected override void Build(Mesh mesh)
    {
        if (FillAmount <= 0 || Owner.Area is not { } area)
            return;
        var target = area.Rect;
        if (ActiveSprite is not { } sprite)
        {
            mesh.Add(target, Tint.White);
        }
        else
        {
            if (KeepsAspect)
                target = Fit(sprite.Size, target);
            if (Fill == ImageFill.Tiled)
                mesh.AddTiled(sprite, target, Tint.White, 1 / PixelsPerUnit);
            else if (Fill == ImageFill.Plain || sprite.Border.IsEmpty)
                mesh.Add(sprite, target, Tint.White);
            else
                mesh.AddSliced(sprite, target, Tint.White, 1 / PixelsPerUnit, FillsCenter);
        }
        if (FillAmount < 1)
            MeshCut.Keep(mesh, target, FillFrom, FillAmount);
    }

    private static Rect Fit(Vector2 size, Rect room)
    {
        float scale = MathF.Min(room.Width / size.X, room.Height / size.Y);
        return Rect.Around(room.Center, size * scale);
    }

    private void Change<T>(ref T field, T value, bool isSize = false)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        MarkChanged();
        if (isSize)
            Owner.Area?.MarkForLayout();
    }
}
