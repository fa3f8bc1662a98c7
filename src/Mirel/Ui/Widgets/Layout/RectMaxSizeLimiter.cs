/*
 * Cuts an area down to MaxSize during layout, one axis at a time, and never enlarges it.
 */
namespace Kernova.UI;

/// <summary>Keeps a rectangle from growing beyond a size.</summary>
[Requires(typeof(Area))]
public sealed class RectMaxSizeLimiter : Component, ISizesItself
{
    /// <summary>0 for no limit.</summary>
    [Authored]
    public Vector2 MaxSize
    {
        get;
        set
        {
            // The new limit takes effect only in SizeItself, so a layout is asked for.
            field = value;
            Owner.Area?.MarkForLayout();
        }
    }

    public void SizeItself(Axis axis)
    {
        var area = Owner.Area!;
        // With MaxSize (200, 0), an area of 300 by 80 becomes 200 by 80.
        if (axis == Axis.X && MaxSize.X > 0 && area.Size.X > MaxSize.X)
            area.Size = area.Size with { X = MaxSize.X };
        if (axis == Axis.Y && MaxSize.Y > 0 && area.Size.Y > MaxSize.Y)
            area.Size = area.Size with { Y = MaxSize.Y };
    }
}
