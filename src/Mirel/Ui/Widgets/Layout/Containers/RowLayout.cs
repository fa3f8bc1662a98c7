/*
 * Sets a container's children next to each other in their order, the first at the left padding.
 * Arrange places and measures them, then Shift moves the whole row for hAlign, and AlignEach sets
 * posY for each child unless vAlign is NONE. Child sizes are only read, so a child that changes
 * size needs another Arrange.
 */
namespace ui.layout;

/// <summary>Children side by side. Heights count down from the top.</summary>
public sealed class RowLayout(float hPadding, float vPadding, float hSpacing, string hAlign, string vAlign) : ILayout
{
    public float width { get; private set; }

    public float height { get; private set; }

    public void Arrange(Container container)
    {
        (width, height) = (hPadding, 2 * vPadding);
        foreach (var child in container.Children)
        {
            child.posX = width;
            width += child.width + hSpacing;
            height = MathF.Max(height, child.height + 2 * vPadding);
        }
        // Takes back the spacing added after the last child: widths 50 and 30 with hPadding 10 and
        // hSpacing 5 reach 100 in the loop and end at 105.
        width += hPadding - hSpacing;
        Shift(container);
        if (vAlign != VAlign.NONE)
            AlignEach(container);
    }

    private void Shift(Container container)
    {
        // A row wider than UserWidth makes this negative, so right alignment moves it left until
        // its end meets UserWidth.
        float room = container.UserWidth == 0 ? 0 : container.UserWidth - width;
        float shift = hAlign switch
        {
            HAlign.CENTER => room / 2,
            HAlign.RIGHT => room,
            _ => 0,
        };
        foreach (var child in container.Children)
            child.posX += shift;
    }

    private void AlignEach(Container container)
    {
        float y = 0;
        foreach (var child in container.Children)
        {
            float room = container.UserHeight - child.height;
            // A child too high for both paddings goes to the top padding. Otherwise, with
            // UserHeight 80, vPadding 5 and a child 20 high, middle gives 30 and bottom 55.
            y = room <= 2 * vPadding ? vPadding : vAlign switch
            {
                VAlign.TOP => vPadding,
                VAlign.MIDDLE => room / 2,
                VAlign.BOTTOM => room - vPadding,
                _ => y,
            };
            child.posY = y;
        }
    }
}
