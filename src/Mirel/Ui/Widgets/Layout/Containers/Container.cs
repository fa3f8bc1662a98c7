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

/// <summary>Things in a row or a column that need not be part of the interface. Adding and removing moves nothing: <see cref="Arrange"/> does.</summary>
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
        _children.Remove(child);
        _children.Insert(Math.Clamp(index, 0, Count), child);
        return child;
    }

    public ILayoutObject? Remove(ILayoutObject child) => _children.Remove(child) ? child : null;

    public ILayoutObject? RemoveAt(int index) => _children.ElementAtOrDefault(index) is { } child ? Remove(child) : null;

    public void RemoveAll() => _children.Clear();

    public float GetChildWidth(int index) => _children.ElementAtOrDefault(index)?.width ?? 0;

    public float GetChildHeight(int index) => _children.ElementAtOrDefault(index)?.height ?? 0;

    public SceneObject? GetChildTransform(int index) => _children.ElementAtOrDefault(index)?.transform;
}
