/*
 * Lays out children in a line, one axis at a time. MeasureChildren sums their wishes along Line
 * and takes the largest across it; Arrange then shares out the real length along Line, or fits
 * each child by itself across it. Both read children through ReadWish, so measuring and placing
 * work from the same sizes. Row and Column differ only in the axis they give as Line.
 */
namespace Engine;

/// <summary>Places children one after the other. They keep their own sizes unless the group is told to control them.</summary>
public abstract class LineGroup : LayoutGroup
{
    [Authored]
    public float Spacing { get => field; set => Change(ref field, value); }

    /// <summary>Children become as wide as they wish, between minimum and preferred width.</summary>
    [Authored]
    public bool ControlsWidth { get => field; set => Change(ref field, value); }

    [Authored]
    public bool ControlsHeight { get => field; set => Change(ref field, value); }

    /// <summary>Children share the room that is left, even those that don't ask for it.</summary>
    [Authored]
    public bool ExpandsWidth { get => field; set => Change(ref field, value); }

    [Authored]
    public bool ExpandsHeight { get => field; set => Change(ref field, value); }

    /// <summary>The last child comes first.</summary>
    [Authored]
    public bool Reversed { get => field; set => Change(ref field, value); }

    private protected abstract Axis Line { get; }

    protected override Lengths MeasureChildren(Axis axis)
    {
        float min = 0, preferred = 0, flexible = 0;
        foreach (var child in Children)
        {
            var wish = ReadWish(child, axis);
            if (axis == Line)
                (min, preferred, flexible) = (min + wish.Min, preferred + wish.Preferred, flexible + wish.Flexible);
            else
                (min, preferred, flexible) = (MathF.Max(min, wish.Min), MathF.Max(preferred, wish.Preferred), MathF.Max(flexible, wish.Flexible));
        }
        // Gaps lie only between children: three with spacing 10 add 20, and an empty group adds
        // none.
        float around = PaddingAlong(axis) + (axis == Line ? Spacing * Math.Max(Children.Length - 1, 0) : 0);
        return new Lengths(min + around, MathF.Max(min, preferred) + around, flexible);
    }

    protected override void Arrange(Axis axis)
    {
        if (axis == Line)
            ArrangeAlong(axis);
        else
            ArrangeAcross(axis);
    }

    private void ArrangeAlong(Axis axis)
    {
        var whole = MeasureChildren(axis);
        float room = LengthOf(axis);
        float spare = room - whole.Preferred;
        // Flexible children use up the spare room, so their slots begin at the padding; otherwise
        // the block is aligned as a whole, measured without padding.
        float start = spare > 0 && whole.Flexible > 0 ? PaddingBefore(axis) : StartOf(axis, whole.Preferred - PaddingAlong(axis));
        if (spare < 0 && Controls(axis))
            start = PaddingBefore(axis);
        // Too little room: all go down towards their minimum together.
        float part = whole.Preferred > whole.Min ? Math.Clamp((room - whole.Min) / (whole.Preferred - whole.Min), 0, 1) : 1;
        for (int i = 0; i < Children.Length; i++)
        {
            var child = Children[Reversed ? Children.Length - 1 - i : i];
            var wish = ReadWish(child, axis);
            // With room 150, no padding, spacing 10 and two children of minimum 20 and preferred
            // 100, part is (150 - 50) / (210 - 50) = 0.625 and each slot 70.
            float slot = wish.Min + (wish.Preferred - wish.Min) * part;
            if (spare > 0 && whole.Flexible > 0)
                slot += spare * wish.Flexible / whole.Flexible;
            PlaceIn(child, axis, start, slot, 0.5f);
            start += slot + Spacing;
        }
    }

    private void ArrangeAcross(Axis axis)
    {
        float room = LengthOf(axis) - PaddingAlong(axis);
        foreach (var child in Children)
        {
            var wish = ReadWish(child, axis);
            // A flexible child fills the room, another stops at its preferred length, and neither
            // goes below its minimum. The inner Max calls keep the upper bound from falling below
            // the lower one, where Math.Clamp would throw.
            float slot = Math.Clamp(room, wish.Min, wish.Flexible > 0 ? MathF.Max(room, wish.Min) : MathF.Max(wish.Preferred, wish.Min));
            PlaceIn(child, axis, StartOf(axis, slot), slot, AlignAlong(axis));
        }
    }

    private void PlaceIn(Area child, Axis axis, float start, float slot, float align)
    {
        if (Controls(axis))
        {
            child.Place(axis, start, slot);
            return;
        }
        float own = Along(child.Size, axis);
        child.Place(axis, start + (slot - own) * align, own);
    }

    private Lengths ReadWish(Area child, Axis axis)
    {
        Lengths wish;
        if (Controls(axis))
        {
            wish = WishOf(child, axis);
            float min = MathF.Max(wish.Min, 0);
            wish = new Lengths(min, MathF.Max(wish.Preferred, min), MathF.Max(wish.Flexible, 0));
        }
        else
        {
            // Minimum and preferred are both the present size, so such a child never shrinks;
            // expanding only widens the slot around it.
            float own = Along(child.Size, axis);
            wish = new Lengths(own, own, 0);
        }
        // The weight becomes at least 1, so a child that asks for 3 still gets three times the
        // share of one that asks for none.
        return (axis == Axis.X ? ExpandsWidth : ExpandsHeight) ? wish with { Flexible = MathF.Max(wish.Flexible, 1) } : wish;
    }

    private bool Controls(Axis axis) => axis == Axis.X ? ControlsWidth : ControlsHeight;
}

/// <summary>Children side by side.</summary>
public class Row : LineGroup
{
    private protected override Axis Line => Axis.X;
}

/// <summary>Children from top to bottom.</summary>
public class Column : LineGroup
{
    private protected override Axis Line => Axis.Y;
}
