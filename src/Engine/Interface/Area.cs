namespace Engine;

/// <summary>
/// The rectangle of an object among the interface. It hangs on its parent's rectangle by its anchors and is computed when
/// read, so it is right on inactive objects too. A layout group above can place it.
/// </summary>
public sealed class Area : Component
{
    private Vector2 _anchored;
    private Vector2 _sizeDelta;
    private float _depth;
    private Border? _margin;
    private Vector2 _size;
    private Vector3 _localPosition;
    private Vector3? _scale;
    private bool _isStale = true;
    private Action? _sizeChanged;
    private Anchors _anchors = Anchors.Center;
    private bool? _hasRole;

    /// <summary>The points of the parent's rectangle that the corners hang on.</summary>
    [Authored("anchor")]
    public Anchors Anchors
    {
        get => _anchors;
        set
        {
            if (_anchors == value)
                return;
            _anchors = value;
            Change();
        }
    }

    /// <summary>The point of the rectangle that lies on the object's place and that it turns and grows around.</summary>
    [Authored]
    public Vector2 Pivot
    {
        get;
        set
        {
            field = value;
            ApplyMargin();
            Change();
        }
    } = new(0.5f);

    /// <summary>How much larger it is than what its anchors span; its plain size where they lie on one point.</summary>
    [Authored("size")]
    public Vector2 SizeDelta
    {
        get => _sizeDelta;
        set
        {
            _margin = null;
            if (_sizeDelta == value)
                return;
            _sizeDelta = value;
            Change();
        }
    }

    /// <summary>From its anchors to its pivot.</summary>
    public Vector2 AnchoredPosition
    {
        get => _anchored;
        set
        {
            _margin = null;
            Shift(value - _anchored);
        }
    }

    /// <summary>In files: distances of the four sides from the anchors, "left bottom right top", in place of position and size.</summary>
    [Authored("margin")]
    private Border? Margin
    {
        get => _margin;
        set
        {
            if (value is null)
                return;
            _margin = value;
            ApplyMargin();
            Change();
        }
    }

    /// <summary>The z within the parent.</summary>
    public float Depth
    {
        get => _depth;
        set
        {
            _depth = value;
            _localPosition.Z = value;
            Owner.MarkMoved();
        }
    }

    /// <summary>For copies, and for clips, which can move it. Templates say it as the object's "position".</summary>
    [Authored]
    private Vector3 AnchoredPlace
    {
        get => new(_anchored, _depth);
        set
        {
            _depth = value.Z;
            _anchored = new Vector2(value.X, value.Y);
            Change();
        }
    }

    /// <summary>Lower left corner, from the lower left anchor.</summary>
    public Vector2 OffsetMin
    {
        get => _anchored - _sizeDelta * Pivot;
        set => SetOffsets(value, OffsetMax);
    }

    /// <summary>Upper right corner, from the upper right anchor.</summary>
    public Vector2 OffsetMax
    {
        get => _anchored + _sizeDelta * (Vector2.One - Pivot);
        set => SetOffsets(OffsetMin, value);
    }

    /// <summary>Width and height. Setting it keeps the anchors.</summary>
    public Vector2 Size
    {
        get
        {
            Resolve();
            return _size;
        }
        set
        {
            // What rounding leaves is no change.
            if (Vector2.DistanceSquared(value, Size) > 1e-7f)
                SizeDelta += value - Size;
        }
    }

    /// <summary>In the object's own space, around its pivot.</summary>
    public Rect Rect
    {
        get
        {
            Resolve();
            return new Rect(-Pivot.X * _size.X, -Pivot.Y * _size.Y, _size.X, _size.Y);
        }
    }

    /// <summary>Of the pivot, within the parent; the same value as <see cref="AnchoredPosition"/>, seen from the parent's pivot.</summary>
    public Vector3 LocalPosition
    {
        get
        {
            Resolve();
            return _localPosition;
        }
        set
        {
            Resolve();
            AnchoredPosition += new Vector2(value.X - _localPosition.X, value.Y - _localPosition.Y);
            Depth = value.Z;
        }
    }

    /// <summary>The upright box around it in the world.</summary>
    public Rect WorldRect
    {
        get
        {
            Span<Vector3> corners = stackalloc Vector3[4];
            GetWorldCorners(corners);
            var bounds = Bounds.None;
            foreach (var corner in corners)
                bounds = bounds.Join(corner);
            return bounds.Rect;
        }
    }

    /// <summary>Its size is another one than at the last notice. Comes after the layout, before drawing, once a frame.</summary>
    public event Action SizeChanged
    {
        add
        {
            if (_sizeChanged is null)
                ToldSize = Size;
            _sizeChanged += value;
        }
        remove => _sizeChanged -= value;
    }

    /// <summary>The canvas that gives this rectangle its place on the screen.</summary>
    [AlwaysAlive]
    internal Canvas? Canvas { get => field.Alive(); set; }

    [AlwaysAlive]
    internal Area? Above => Owner.Parent?.Area;

    internal Vector2 ToldSize { get; private set; }

    /// <summary>What its content was last placed for.</summary>
    internal Vector2 ArrangedSize { get; set; } = new(float.NaN);

    internal Lengths WidthWish { get; set; }

    internal Lengths HeightWish { get; set; }

    internal bool IsMarked { get; set; }

    internal bool IsWatched { get; set; }

    internal bool HasListeners => _sizeChanged is not null;

    /// <summary>Lower left, upper left, upper right, lower right.</summary>
    public void GetWorldCorners(Span<Vector3> corners)
    {
        var rect = Rect;
        ref readonly var toWorld = ref Owner.ToWorld;
        corners[0] = Vector3.Transform(new Vector3(rect.X, rect.Y, 0), toWorld);
        corners[1] = Vector3.Transform(new Vector3(rect.X, rect.Top, 0), toWorld);
        corners[2] = Vector3.Transform(new Vector3(rect.Right, rect.Top, 0), toWorld);
        corners[3] = Vector3.Transform(new Vector3(rect.Right, rect.Y, 0), toWorld);
    }

    /// <summary>The sizes that it wishes for along an axis, measured anew.</summary>
    public Lengths Measure(Axis axis) => Layout.Gather(this, axis);

    /// <summary>Lays out all that lies on and below it now, on inactive objects too.</summary>
    public void LayOut() => Layout.Rebuild(this);

    /// <summary>What it shows has other sizes now: the layout it belongs to is done anew before the next drawing.</summary>
    public void MarkForLayout()
    {
        if (IsRunning)
            Game.Current.Layout.Mark(this);
    }

    /// <summary>Hangs one axis on the parent's left or top edge.</summary>
    /// <param name="start">Distance from there to the nearer side.</param>
    public void Place(Axis axis, float start, float length)
    {
        var (anchors, delta, anchored) = (_anchors, _sizeDelta, _anchored);
        if (axis == Axis.X)
        {
            anchors = new Anchors(anchors.Min with { X = 0 }, anchors.Max with { X = 0 });
            (delta.X, anchored.X) = (length, start + length * Pivot.X);
        }
        else
        {
            anchors = new Anchors(anchors.Min with { Y = 1 }, anchors.Max with { Y = 1 });
            (delta.Y, anchored.Y) = (length, -start - length * (1 - Pivot.Y));
        }
        if (anchors == _anchors && delta == _sizeDelta)
        {
            Shift(anchored - _anchored);
            return;
        }
        (_anchors, _sizeDelta, _anchored, _margin) = (anchors, delta, anchored, null);
        MarkStale();
    }

    private protected override void OnAttached()
    {
        Owner.Area = this;
        Owner.MarkMoved();
        var children = Owner.Children;
        for (int i = 0; i < children.Count; i++)
            children[i].Area?.MarkStale();
    }

    private protected override void Join()
    {
        MarkForLayout();
        if (HasListeners && !IsWatched)
            Game.Current.Layout.Watch(this);
    }

    internal Vector3 ScaleOf(Vector3 own)
    {
        if (Canvas is null)
            return own;
        Resolve();
        return _scale ?? own;
    }

    /// <summary>The rectangle and all below hang on something that has changed.</summary>
    internal void MarkStale()
    {
        Owner.MarkMoved();
        if (_isStale)
            return;
        _isStale = true;
        if (IsRunning && !IsWatched && (HasListeners || HasRole))
            Game.Current.Layout.Watch(this);
        var children = Owner.Children;
        for (int i = 0; i < children.Count; i++)
            children[i].Area?.MarkStale();
    }

    /// <summary>A component here has a say in the layout.</summary>
    internal bool HasRole
    {
        get
        {
            if (_hasRole is { } known)
                return known;
            var components = Owner.Components;
            bool found = false;
            for (int i = 0; i < components.Count; i++)
                found |= components[i] is IPlacesChildren or ISizesItself;
            _hasRole = found;
            return found;
        }
    }

    /// <summary>The object has other components now.</summary>
    internal void ForgetRole() => _hasRole = null;

    internal void TellSize()
    {
        if (ToldSize == Size)
            return;
        ToldSize = _size;
        foreach (var listener in Delegate.EnumerateInvocationList(_sizeChanged))
            EngineLog.Guard(listener);
    }

    private void SetOffsets(Vector2 min, Vector2 max)
    {
        _margin = null;
        _sizeDelta = max - min;
        _anchored = min + _sizeDelta * Pivot;
        Change();
    }

    private void ApplyMargin()
    {
        if (_margin is not { } margin)
            return;
        _sizeDelta = new Vector2(-margin.Left - margin.Right, -margin.Bottom - margin.Top);
        _anchored = new Vector2(margin.Left, margin.Bottom) + _sizeDelta * Pivot;
    }

    private void Shift(Vector2 by)
    {
        if (by == Vector2.Zero)
            return;
        _anchored += by;
        _localPosition += new Vector3(by, 0);
        Owner.MarkMoved();
    }

    private void Change()
    {
        MarkStale();
        if (IsRunning && Above is { } above)
            above.MarkForLayout();
    }

    private void Resolve()
    {
        if (!_isStale)
            return;
        _isStale = false;
        if (Canvas is { FillsScreen: true } canvas)
        {
            (_size, _localPosition, float scale) = canvas.Frame;
            _scale = new Vector3(scale);
            return;
        }
        _scale = null;
        _size = _sizeDelta;
        _localPosition = new Vector3(_anchored, _depth);
        if (Above is not { } above)
            return;
        var room = above.Rect;
        var (low, high) = (_anchors.Min * room.Size, _anchors.Max * room.Size);
        _size += high - low;
        _localPosition += new Vector3(room.Min + low + (high - low) * Pivot, 0);
    }
}
