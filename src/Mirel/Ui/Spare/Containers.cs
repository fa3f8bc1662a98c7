/*
 * Places objects in a row or a column. A Container keeps the ordered children and passes itself to
 * its ILayout, which sets their posX and posY and records the room they take. Both layouts work in
 * two passes: the first lines the children up and measures, the second shifts them all along the
 * line and aligns each one across it. After adding or removing children, call Arrange; until then
 * positions and measured sizes are the old ones.
 */
namespace ui.layout;

/// <summary>Something that rows and columns can place.</summary>
public interface ILayoutObject
{
    SceneObject? transform { get; }

    float posX { get; set; }

    float posY { get; set; }

    float width { get; }

    float height { get; }
}

/// <summary>Places the children of a container and knows how much room they take.</summary>
public interface ILayout
{
    float width { get; }

    float height { get; }

    void Arrange(Container container);
}

public static class HAlign
{
    public const string LEFT = "left";
    public const string CENTER = "center";
    public const string RIGHT = "right";
    /// <summary>
    /// Along a row this acts like LEFT, with no shift. Across a column it leaves each child's posX
    /// untouched.
    /// </summary>
    public const string NONE = "none";
}

public static class VAlign
{
    public const string TOP = "top";
    public const string MIDDLE = "middle";
    public const string BOTTOM = "bottom";
    public const string NONE = "none";
}

/// <summary>Holds what a layout places. Adding and removing moves nothing: <see cref="Arrange"/> does.</summary>
/// <param name="userWidth">0 for as wide as the children need.</param>
/// <param name="userHeight">0 for as high as the children need.</param>
public sealed class Container(ILayout layout, float userWidth = 0, float userHeight = 0)
{
    private readonly List<ILayoutObject> _children = [];
    private ILayout _layout = layout;

    public float UserWidth { get; } = userWidth;

    public float UserHeight { get; } = userHeight;

    public IReadOnlyList<ILayoutObject> Children => _children;

    public int Count => _children.Count;

    /// <summary>A new one arranges the children at once.</summary>
    public ILayout layout
    {
        get => _layout;
        set
        {
            // Set before Arrange, which works through this field.
            _layout = value;
            Arrange();
        }
    }

    public void Arrange() => _layout.Arrange(this);

    /// <summary>Where it is in here already, it moves.</summary>
    public ILayoutObject? Add(ILayoutObject? child, int index)
    {
        if (child is null)
            return null;
        // Already at this place, so the order needs no change.
        if (index >= 0 && index < Count && _children[index] == child)
            return child;
        // Taken out first, so that a child is never in the list twice and the index counts in the
        // list without it. With A, B, C, adding A at 2 first leaves B, C and then gives B, C, A.
        // Count is read after the removal, so an index too large means the end and a negative one
        // the start.
        _children.Remove(child);
        _children.Insert(Math.Clamp(index, 0, Count), child);
        return child;
    }

    public ILayoutObject? Remove(ILayoutObject child) => _children.Remove(child) ? child : null;

    public ILayoutObject? RemoveAt(int index)
    {
        // An index outside the list gives null, not an exception.
        var child = _children.ElementAtOrDefault(index);
        return child is null ? null : Remove(child);
    }

    public void RemoveAll() => _children.Clear();

    public float GetChildWidth(int index) => _children.ElementAtOrDefault(index)?.width ?? 0;

    public float GetChildHeight(int index) => _children.ElementAtOrDefault(index)?.height ?? 0;

    public SceneObject? GetChildTransform(int index) => _children.ElementAtOrDefault(index)?.transform;
}

/// <summary>Children side by side.</summary>
public sealed class RowLayout(float hPadding, float vPadding, float hSpacing, string hAlign, string vAlign) : ILayout
{
    /// <summary>
    /// Belongs to the last container arranged, and is 0 before the first Arrange. Two containers
    /// that share a layout would overwrite each other's sizes.
    /// </summary>
    public float width { get; private set; }

    public float height { get; private set; }

    public void Arrange(Container container)
    {
        (width, height) = (hPadding, 2 * vPadding);
        foreach (var child in container.Children)
        {
            // While the loop runs, width is the place of the next child.
            child.posX = width;
            width += child.width + hSpacing;
            height = MathF.Max(height, child.height + 2 * vPadding);
        }
        // Takes back the spacing after the last child and adds the right padding. With padding 10,
        // spacing 5 and children 30 and 20 wide, they stand at 10 and 45, and the width becomes 70
        // + 10 - 5 = 75.
        width += hPadding - hSpacing;
        // Needs the full width, hence the second loop. For 75 in a UserWidth of 100, CENTER shifts
        // by 12.5 and RIGHT by 25; a UserWidth of 0 shifts nothing.
        float shift = Line.ShiftOf(hAlign, container.UserWidth, width);
        foreach (var child in container.Children)
        {
            child.posX += shift;
            // NONE keeps the posY that the child has. Otherwise, with UserHeight 40, padding 4 and
            // a child 20 high, MIDDLE gives 10 and BOTTOM 16. A child that leaves no spare room,
            // or a UserHeight of 0, gets just the padding.
            if (vAlign != VAlign.NONE)
                child.posY = Line.PlaceOf(vAlign, container.UserHeight, child.height, vPadding);
        }
    }
}

/// <summary>Children below each other.</summary>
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
        // As in a row: the last spacing goes, the bottom padding comes.
        height += vPadding - vSpacing;
        float shift = Line.ShiftOf(vAlign, container.UserHeight, height);
        foreach (var child in container.Children)
        {
            child.posY += shift;
            if (hAlign != HAlign.NONE)
                child.posX = Line.PlaceOf(hAlign, container.UserWidth, child.width, hPadding);
        }
    }
}

/// <summary>What rows and columns share.</summary>
file static class Line
{
    /// <summary>Moves all children together where there is room left.</summary>
    public static float ShiftOf(string align, float room, float needed) => room == 0 ? 0 : align switch
    {
        HAlign.CENTER or VAlign.MIDDLE => (room - needed) / 2,
        HAlign.RIGHT or VAlign.BOTTOM => room - needed,
        _ => 0,
    };

    /// <summary>One child across the line.</summary>
    public static float PlaceOf(string align, float room, float length, float padding) => room <= length + 2 * padding ? padding : align switch
    {
        HAlign.CENTER or VAlign.MIDDLE => (room - length) / 2,
        HAlign.RIGHT or VAlign.BOTTOM => room - length - padding,
        _ => padding,
    };
}
