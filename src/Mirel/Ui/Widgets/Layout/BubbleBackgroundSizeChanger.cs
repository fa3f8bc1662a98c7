namespace Kernova.UI;

/// <summary>Makes a bubble as large as the lines of its text, with a margin around them.</summary>
[Requires(typeof(Area))]
public sealed class BubbleBackgroundSizeChanger : Component, ISizesItself, IPlacesChildren
{
    /// <summary>Its own rectangle says how wide lines may become.</summary>
    [Authored] private Text _text;
    [Authored] private Border _margin;

    public void SizeItself(Axis axis)
    {
        var area = Owner.Area!;
        var lines = _text.Layout.Size;
        area.Size = axis == Axis.X
            ? area.Size with { X = lines.X + _margin.Left + _margin.Right }
            : area.Size with { Y = lines.Y + _margin.Bottom + _margin.Top };
    }

    /// <summary>The text stays in the middle; being asked is how the bubble hears of a new one.</summary>
    public void PlaceChildren(Axis axis) { }
}
