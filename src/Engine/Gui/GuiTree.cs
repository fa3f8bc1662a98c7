namespace Engine;

internal enum GuiKind
{
    Item,
    Space,
    Row,
    Column,

    /// <summary>A column that may be larger than the room it shows in.</summary>
    Scroll,

    /// <summary>A column at a place of its own; what it is named in takes no notice.</summary>
    Area,
}

/// <summary>One part of a panel with the room that it got. Its children follow it, up to <see cref="End"/>.</summary>
internal sealed class GuiNode
{
    public GuiKind Kind;
    public GuiStyle Style = GuiTree.Plain;
    public GuiSize Size;
    public GuiContent Content;
    public int End;

    /// <summary>Upper left corner in the space of the area or scroll view around it.</summary>
    public Vector2 Place;

    public Vector2 Extent;

    /// <summary>Of all that scrolls.</summary>
    public Vector2 Inner;

    public bool HasBar;
    public Vector2 Least;
    public Vector2 Wish;

    public bool OpensSpace => Kind is GuiKind.Area or GuiKind.Scroll;
}

/// <summary>The parts of a panel as its code has named them, and their places. Nodes are used again in the next frame.</summary>
internal sealed class GuiTree(GuiTexts texts)
{
    public static readonly GuiStyle Plain = new();

    private const int X = 0;
    private const int Y = 1;

    private readonly List<GuiNode> _nodes = [];

    public int Count { get; private set; }

    public GuiNode this[int index] => _nodes[index];

    public void Clear() => Count = 0;

    public GuiNode Add(GuiKind kind, GuiStyle? style, in GuiSize size, in GuiContent content = default)
    {
        if (Count == _nodes.Count)
            _nodes.Add(new GuiNode());
        var node = _nodes[Count++];
        (node.Kind, node.Style, node.Size, node.Content) = (kind, style ?? Plain, size, content);
        (node.End, node.HasBar, node.Place, node.Extent) = (Count, false, default, default);
        return node;
    }

    /// <summary>Places everything inside an area whose own place and extent are set.</summary>
    public void Arrange(int area)
    {
        while (true)
        {
            for (int axis = X; axis <= Y; axis++)
            {
                Measure(area, axis);
                PlaceChildren(area, axis);
            }
            // A bar takes room, and only the heights tell whether there is one.
            bool isSettled = true;
            for (int i = area; i < _nodes[area].End; i++)
            {
                var node = _nodes[i];
                if (node.Kind != GuiKind.Scroll || node.HasBar || node.Inner.Y <= node.Extent.Y + 0.5f)
                    continue;
                node.HasBar = true;
                isSettled = false;
            }
            if (isSettled)
                return;
        }
    }

    public Vector2 Measure(in GuiContent content, GuiStyle style, float width = float.PositiveInfinity)
    {
        var size = new Vector2(style.Padding.Left + style.Padding.Right, 0);
        float height = style.FontSize * Gui.LineHeight;
        if (content.Icon is { } icon)
        {
            float side = style.IconSize > 0 ? style.IconSize : height;
            size.X += icon.Size.X / icon.Size.Y * side + (content.Text is { Length: > 0 } ? style.FontSize * Gui.IconGap : 0);
            height = Math.Max(height, side);
        }
        if (content.Text is { Length: > 0 } text)
        {
            var letters = texts.Get(text, style, style.Wraps ? width - size.X : float.PositiveInfinity).Size;
            size.X += letters.X;
            height = Math.Max(height, letters.Y);
        }
        return size with { Y = height + style.Padding.Top + style.Padding.Bottom };
    }

    private static float PaddingOf(GuiStyle style, int axis) =>
        axis == X ? style.Padding.Left + style.Padding.Right : style.Padding.Top + style.Padding.Bottom;

    private static bool RunsAlong(GuiNode node, int axis) => node.Kind == GuiKind.Row == (axis == X);

    private void Measure(int index, int axis)
    {
        var node = _nodes[index];
        var (least, wish) = (0f, 0f);
        if (node.Kind == GuiKind.Item)
        {
            wish = MathF.Ceiling(Measure(node.Content, node.Style, axis == X ? float.PositiveInfinity : node.Extent.X)[axis]);
            least = axis == X && node.Style.Wraps ? 0 : wish;
        }
        else if (node.Kind != GuiKind.Space)
        {
            bool runs = RunsAlong(node, axis);
            for (int i = index + 1; i < node.End; i = _nodes[i].End)
            {
                var child = _nodes[i];
                if (child.Kind == GuiKind.Area)
                    continue;
                Measure(i, axis);
                float margins = child.Style.Margin * 2;
                least = runs ? least + child.Least[axis] + margins : Math.Max(least, child.Least[axis] + margins);
                wish = runs ? wish + child.Wish[axis] + margins : Math.Max(wish, child.Wish[axis] + margins);
            }
            least += PaddingOf(node.Style, axis);
            wish += PaddingOf(node.Style, axis);
        }
        if (node.Kind == GuiKind.Scroll)
            (node.Inner[axis], least) = (axis == X ? least : wish, 0);
        if (FixedSize(node, axis) is { } size)
            least = wish = size;
        wish = Math.Min(Math.Max(wish, axis == X ? node.Size.MinWidth : node.Size.MinHeight), MostOf(node, axis));
        (node.Least[axis], node.Wish[axis]) = (Math.Min(least, wish), wish);
    }

    private static float? FixedSize(GuiNode node, int axis)
    {
        float? own = axis == X ? node.Size.Width : node.Size.Height;
        // The style of a scroll view is that of its bars.
        return own ?? (node.Kind == GuiKind.Scroll ? null : axis == X ? node.Style.Width : node.Style.Height);
    }

    private static float MostOf(GuiNode node, int axis) => (axis == X ? node.Size.MaxWidth : null) ?? float.PositiveInfinity;

    /// <summary>Gives the children of a node their places along an axis, and theirs to them.</summary>
    private void PlaceChildren(int index, int axis)
    {
        var node = _nodes[index];
        float start = (node.OpensSpace ? 0 : node.Place[axis]) + (axis == X ? node.Style.Padding.Left : node.Style.Padding.Top);
        float room = node.Extent[axis];
        if (node.Kind == GuiKind.Scroll)
        {
            room = Math.Max(room - (axis == X && node.HasBar ? Gui.BarWidthOf(node.Style) : 0), node.Inner[axis]);
            node.Inner[axis] = room;
        }
        room -= PaddingOf(node.Style, axis);
        bool runs = RunsAlong(node, axis);
        var (extra, lack) = runs ? Share(index, axis, room) : default;
        for (int i = index + 1; i < node.End; i = _nodes[i].End)
        {
            var child = _nodes[i];
            if (child.Kind == GuiKind.Area)
                continue;
            var (least, wish, margin) = (child.Least[axis], child.Wish[axis], child.Style.Margin);
            float length = runs ? Math.Min(wish + (child.Size.Stretch ? extra : 0), MostOf(child, axis)) - (wish - least) * lack
                : Fills(child, axis) ? Math.Min(room - margin * 2, MostOf(child, axis))
                : wish;
            (child.Place[axis], child.Extent[axis]) = (start + margin, length);
            if (runs)
                start += length + margin * 2;
            if (child.Kind is not (GuiKind.Item or GuiKind.Space))
                PlaceChildren(i, axis);
        }
    }

    /// <summary>Across its row or column: widths fill what there is, heights only where asked for.</summary>
    private static bool Fills(GuiNode child, int axis) => FixedSize(child, axis) is null && (axis == X || child.Size.Stretch);

    /// <summary>What each that stretches gets in addition, or which part of what they can spare all have to give.</summary>
    private (float Extra, float Lack) Share(int index, int axis, float room)
    {
        float wish = 0, spare = 0;
        int stretching = 0;
        for (int i = index + 1; i < _nodes[index].End; i = _nodes[i].End)
        {
            var child = _nodes[i];
            if (child.Kind == GuiKind.Area)
                continue;
            wish += child.Wish[axis] + child.Style.Margin * 2;
            spare += child.Wish[axis] - child.Least[axis];
            stretching += child.Size.Stretch ? 1 : 0;
        }
        if (wish <= room)
            return (stretching > 0 ? (room - wish) / stretching : 0, 0);
        return (0, spare > 0 ? Math.Min(1, (wish - room) / spare) : 0);
    }
}
