using System.Runtime.InteropServices;

namespace Engine;

public enum Alignment
{
    TopLeft,
    Top,
    TopRight,
    Left,
    Center,
    Right,
    BottomLeft,
    Bottom,
    BottomRight,
}

/// <summary>Places the children of its object. Inactive ones and those that ignore the layout take no room.</summary>
[Requires(typeof(Area))]
public abstract class LayoutGroup : Component, IGivesSizes, IPlacesChildren
{
    private readonly List<Area> _children = [];

    /// <summary>Free room at the sides, "left bottom right top".</summary>
    [Authored]
    public Border Padding { get => field; set => Change(ref field, value); }

    /// <summary>Where the children go when there is room left.</summary>
    [Authored]
    public Alignment Align { get => field; set => Change(ref field, value); }

    /// <summary>Those that take part, in their order; up to date inside a pass.</summary>
    protected ReadOnlySpan<Area> Children => CollectionsMarshal.AsSpan(_children);

    public Lengths Measure(Axis axis)
    {
        Collect();
        return MeasureChildren(axis);
    }

    public void PlaceChildren(Axis axis)
    {
        Collect();
        Arrange(axis);
    }

    /// <summary>What the children need together, padding included.</summary>
    protected abstract Lengths MeasureChildren(Axis axis);

    protected abstract void Arrange(Axis axis);

    protected float PaddingAlong(Axis axis) => axis == Axis.X ? Padding.Left + Padding.Right : Padding.Bottom + Padding.Top;

    protected float PaddingBefore(Axis axis) => axis == Axis.X ? Padding.Left : Padding.Top;

    /// <summary>0 for left or top, 0.5 for the middle, 1 for right or bottom.</summary>
    protected float AlignAlong(Axis axis) => (axis == Axis.X ? (int)Align % 3 : (int)Align / 3) / 2f;

    protected float LengthOf(Axis axis) => Along(Owner.Area!.Size, axis);

    /// <summary>Distance before the content when it needs so much of the room.</summary>
    protected float StartOf(Axis axis, float needed) =>
        PaddingBefore(axis) + (LengthOf(axis) - PaddingAlong(axis) - needed) * AlignAlong(axis);

    protected static float Along(Vector2 size, Axis axis) => axis == Axis.X ? size.X : size.Y;

    /// <summary>What a child wished for in this pass.</summary>
    protected static Lengths WishOf(Area child, Axis axis) => axis == Axis.X ? child.WidthWish : child.HeightWish;

    protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Owner.Area?.MarkForLayout();
    }

    private protected override void Join() => Owner.Area!.MarkForLayout();

    private void Collect()
    {
        _children.Clear();
        var all = Owner.Children;
        for (int i = 0; i < all.Count; i++)
        {
            if (all[i] is { Active: true, Area: { } area } && all[i].Get<LayoutElement>() is not { Enabled: true, Ignore: true })
                _children.Add(area);
        }
    }
}
