namespace Engine;

/// <summary>Says how large its object would like to be, over what its texts, pictures and groups say; −1 leaves it to them.</summary>
[Requires(typeof(Area))]
public class LayoutElement : Component, IGivesSizes
{
    [Authored]
    public float MinWidth { get => field; set => Change(ref field, value); } = -1;

    [Authored]
    public float MinHeight { get => field; set => Change(ref field, value); } = -1;

    [Authored]
    public float PreferredWidth { get => field; set => Change(ref field, value); } = -1;

    [Authored]
    public float PreferredHeight { get => field; set => Change(ref field, value); } = -1;

    /// <summary>Its share of the room that is left over.</summary>
    [Authored]
    public float FlexibleWidth { get => field; set => Change(ref field, value); } = -1;

    [Authored]
    public float FlexibleHeight { get => field; set => Change(ref field, value); } = -1;

    /// <summary>The group around it leaves this object alone.</summary>
    [Authored]
    public bool Ignore { get => field; set => Change(ref field, value); }

    [Authored]
    public int Priority { get => field; set => Change(ref field, value); } = 1;

    public Lengths Measure(Axis axis) => axis == Axis.X
        ? new Lengths(MinWidth, PreferredWidth, FlexibleWidth)
        : new Lengths(MinHeight, PreferredHeight, FlexibleHeight);

    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Owner.Area?.MarkForLayout();
    }

    private protected override void Join() => Owner.Area!.MarkForLayout();

    private protected override void Leave() => Owner.Area!.MarkForLayout();
}

/// <summary>Makes its object as large as what it shows wishes: texts, pictures, layout groups.</summary>
[Requires(typeof(Area))]
public sealed class Fitter : Component, ISizesItself
{
    [Authored]
    public bool Width { get; set; }

    [Authored]
    public bool Height { get; set; }

    public void SizeItself(Axis axis)
    {
        if (!(axis == Axis.X ? Width : Height))
            return;
        var area = Owner.Area!;
        var wish = axis == Axis.X ? area.WidthWish : area.HeightWish;
        float length = MathF.Max(0, MathF.Max(wish.Preferred, wish.Min));
        area.Size = axis == Axis.X ? area.Size with { X = length } : area.Size with { Y = length };
    }

    private protected override void Join() => Owner.Area!.MarkForLayout();
}
