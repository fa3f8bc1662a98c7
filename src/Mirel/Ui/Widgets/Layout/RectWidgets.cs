using System.Numerics;
using Engine;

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

/// <summary>Scales and shifts its object for narrow or wide screens, once.</summary>
[Requires(typeof(Area))]
public sealed class AspectRatioScaler : Component
{
    /// <summary>The first that fits counts.</summary>
    [Authored] private List<Scaler> _settings = [];

    protected override void OnStart()
    {
        float ratio = (float)Screen.Width / Screen.Height;
        if (_settings.Find(entry => entry.MinAspectRatio <= ratio && ratio <= entry.MaxAspectRatio) is not { } found)
            return;
        Owner.LocalScale = found.Scale;
        Owner.Area!.AnchoredPosition += found.Offset;
    }

    public sealed class Scaler
    {
        public float MinAspectRatio;
        public float MaxAspectRatio;
        public Vector3 Scale = Vector3.One;
        public Vector2 Offset;
    }
}

/// <summary>Moves its object to a place once it starts: templates can keep it where it is easy to draw.</summary>
[Requires(typeof(Area))]
public sealed class ResetAnchorPositionComponent : Component
{
    [Authored] private Vector2 _anchoredPosition;

    public void ResetAnchor() => Owner.Area!.AnchoredPosition = _anchoredPosition;

    protected override void OnStart() => ResetAnchor();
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

/// <summary>Brings its object in front of or behind its neighbours, for as long as it is switched on.</summary>
public sealed class CanvasComponent : Component
{
    [Authored] private int _sortingOrder = 1;

    private Canvas? _canvas;

    protected override void OnEnabled()
    {
        _canvas = Owner.Add<Canvas>();
        (_canvas.HasOwnOrder, _canvas.Order) = (true, _sortingOrder);
    }

    protected override void OnDisabled() => _canvas.Alive()?.DestroyNow();
}

/// <summary>Keeps its object away on some systems.</summary>
public sealed class PlatformDependentVisibility : Component
{
    /// <summary>Names such as "Windows", "macOS", "Linux", "Android".</summary>
    [Authored] private List<string> _hideOn = [];

    protected override void OnEnabled()
    {
        if (_hideOn.Exists(OperatingSystem.IsOSPlatform))
            Owner.Active = false;
    }
}
