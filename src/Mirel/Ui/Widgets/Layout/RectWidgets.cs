namespace Kernova.UI;

/// <summary>Makes a bubble as large as the lines of its text, with a margin around them.</summary>
[Requires(typeof(Area))]
public sealed class BubbleBackgroundSizeChanger : Component, ISizesItself, IPlacesChildren
{
    /// <summary>Its own rectangle says how wide lines may become.</summary>
    [Authored] private Text _text = null!;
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
            field = value;
            Owner.Area?.MarkForLayout();
        }
    }

    public void SizeItself(Axis axis)
    {
        var area = Owner.Area!;
        if (axis == Axis.X && MaxSize.X > 0 && area.Size.X > MaxSize.X)
            area.Size = area.Size with { X = MaxSize.X };
        if (axis == Axis.Y && MaxSize.Y > 0 && area.Size.Y > MaxSize.Y)
            area.Size = area.Size with { Y = MaxSize.Y };
    }
}

/// <summary>Shows one of several pages.</summary>
public sealed class UIFoldController : Component
{
    [Authored] private List<SceneObject> _foldObjects = [];

    /// <summary>A number without a page hides all.</summary>
    public void ShowFolder(int foldId)
    {
        for (int i = 0; i < _foldObjects.Count; i++)
        {
            if (_foldObjects[i].IsAlive())
                _foldObjects[i].Active = i == foldId;
        }
    }
}
