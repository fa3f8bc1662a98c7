/*
 * Stacks a container's children from the bottom up, so the first one is the lowest. Arrange places
 * and measures them in one pass, then Shift moves the whole stack for vAlign, and AlignEach sets
 * posX for each child. The width and height are those of the last Arrange and don't follow later
 * changes.
 */
namespace ui.layout;

/// <summary>Children one after the other. Heights count up from the bottom.</summary>
public sealed class ColumnLayout(float hPadding, float vPadding, float vSpacing, string hAlign, string vAlign) : ILayout
{
    public float width { get; private set; }

    public float height { get; private set; }

    public void Arrange(Container container)
    {
        (width, height) = (2 * hPadding, vPadding);
        foreach (var child in container.Children)
        {
            child.posY = height;
            height += child.height + vSpacing;
            width = MathF.Max(width, child.width + 2 * hPadding);
        }
        // The loop adds spacing after the last child too, so one is taken back. Heights 20 and 30
        // with vPadding 5 and vSpacing 4 reach 63 in the loop and end at 64.
        height += vPadding - vSpacing;
        Shift(container);
        if (hAlign != HAlign.NONE)
            AlignEach(container);
    }

    private void Shift(Container container)
    {
        // Needs the finished height, so it can't be worked out while the children are being
        // placed.
        float room = container.UserHeight == 0 ? 0 : container.UserHeight - height;
        float shift = vAlign switch
        {
            VAlign.MIDDLE => room / 2,
            VAlign.TOP => room,
            _ => 0,
        };
        foreach (var child in container.Children)
            child.posY += shift;
    }

    private void AlignEach(Container container)
    {
        float x = 0;
        foreach (var child in container.Children)
        {
            float room = container.UserWidth - child.width;
            // A child without room for both paddings starts at the left padding, whatever the
            // alignment. With UserWidth 100, hPadding 10 and a child 40 wide, room is 60: left
            // gives 10, centre 30, right 50.
            x = room <= 2 * hPadding ? hPadding : hAlign switch
            {
                HAlign.LEFT => hPadding,
                HAlign.CENTER => room / 2,
                HAlign.RIGHT => room - hPadding,
                _ => x,
            };
            child.posX = x;
        }
    }
}
