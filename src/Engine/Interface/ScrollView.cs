namespace Engine;

/// <summary>
/// Moves its content under the finger, lets it glide on, and gives way softly beyond the ends. The content hangs in a
/// rectangle with an <see cref="AreaMask"/>, by its top or left side. A drag across the scrolling direction goes on to the
/// scroll view around this one.
/// </summary>
[Requires(typeof(Area))]
public class ScrollView : Component, IDragPrepare, IDragStart, IDrag, IDragEnd, ITouchWheel
{
    private const float Friction = 2;
    private const float SlowestGlide = 8;

    private Vector2 _grip;
    private Vector2 _gripped;
    private Vector2 _last;
    private Vector2? _aim;
    private int _finger;

    [Authored]
    public Area? Content { get; set; }

    [Authored]
    public bool Horizontal { get; set; }

    [Authored]
    public bool Vertical { get; set; } = true;

    /// <summary>Glides on when let go.</summary>
    [Authored]
    public bool Glides { get; set; } = true;

    /// <summary>Gives way beyond its ends and springs back.</summary>
    [Authored]
    public bool Elastic { get; set; } = true;

    /// <summary>Units for one turn of the wheel.</summary>
    [Authored]
    public float WheelStep { get; set; } = 90;

    [Authored]
    public ScrollBar? HorizontalBar { get; set; }

    [Authored]
    public ScrollBar? VerticalBar { get; set; }

    /// <summary>The position has changed.</summary>
    [Authored]
    public Listeners Scrolled { get; } = new();

    public bool IsDragging { get; private set; }

    /// <summary>In units a second.</summary>
    public Vector2 Velocity { get; set; }

    /// <summary>How far the upper left corner of the view lies inside the content, to the right and down.</summary>
    public Vector2 Position
    {
        get
        {
            if (Content.Alive() is not { } content)
                return Vector2.Zero;
            var (view, rect, place) = (View, content.Rect, content.LocalPosition);
            return new Vector2(view.X - place.X - rect.X, place.Y + rect.Top - view.Top);
        }
        set
        {
            if (Content.Alive() is not { } content)
                return;
            var by = value - Position;
            content.AnchoredPosition += new Vector2(-by.X, by.Y);
        }
    }

    /// <summary>The position at the far end.</summary>
    public Vector2 End => Content.Alive() is { } content ? Vector2.Max(content.Size - View.Size, Vector2.Zero) : Vector2.Zero;

    /// <summary>0 at the start, 1 at the end.</summary>
    public Vector2 NormalizedPosition
    {
        get => new(End.X > 0 ? Position.X / End.X : 0, End.Y > 0 ? Position.Y / End.Y : 0);
        set => Position = value * End;
    }

    /// <summary>The part that shows, in the space that the content is placed in.</summary>
    protected Rect View => Content.Alive()?.Owner.Parent?.Area?.Rect ?? Owner.Area!.Rect;

    /// <summary>Glides there and stops.</summary>
    public void ScrollTo(Vector2 position)
    {
        Velocity = Vector2.Zero;
        _aim = Vector2.Clamp(position, Vector2.Zero, End);
    }

    public void Stop() => (Velocity, _aim) = (Vector2.Zero, null);

    public virtual void OnDragPrepare(TouchEvent touch) => Stop();

    public virtual void OnDragStart(TouchEvent touch)
    {
        var way = Vector2.Abs(touch.Position - touch.PressPosition);
        bool isAcross = way.X > way.Y ? !Horizontal : !Vertical;
        if (isAcross && Touches.FindHandler<IDragStart>(Owner.Parent) is { } around)
        {
            touch.HandDragTo(around);
            return;
        }
        // A second finger takes over; the first one is no longer listened to.
        (IsDragging, _finger) = (true, touch.Id);
        (_grip, _gripped, _last) = (touch.PositionOn(Owner), Position, Position);
    }

    public virtual void OnDrag(TouchEvent touch)
    {
        if (!IsDraggedBy(touch))
            return;
        var way = touch.PositionOn(Owner) - _grip;
        var wanted = _gripped + new Vector2(Horizontal ? -way.X : 0, Vertical ? way.Y : 0);
        var (end, size) = (End, View.Size);
        Position = new Vector2(Yield(wanted.X, end.X, size.X), Yield(wanted.Y, end.Y, size.Y));
    }

    public virtual void OnDragEnd(TouchEvent touch)
    {
        if (!IsDraggedBy(touch))
            return;
        IsDragging = false;
        if (!Glides)
            Velocity = Vector2.Zero;
        _aim = FindRest(Position + Velocity / Friction);
    }

    public virtual void OnTouchWheel(TouchEvent touch)
    {
        // A wheel that turns one way only moves whatever there is to move.
        var turn = Vertical ? new Vector2(touch.Wheel.X, -touch.Wheel.Y) : new Vector2(-touch.Wheel.Y + touch.Wheel.X, 0);
        var to = Vector2.Clamp((_aim ?? Position) + turn * WheelStep, Vector2.Zero, End);
        if (to == Position && Touches.FindHandler<ITouchWheel>(Owner.Parent) is { } around)
            Touches.PassUp<ITouchWheel>(around, touch, static (handler, t) => handler.OnTouchWheel(t));
        else
            ScrollTo(FindRest(to) ?? to);
    }

    protected internal override void OnDisabled()
    {
        IsDragging = false;
        Stop();
    }

    protected internal override void OnLateFrame()
    {
        float time = Time.RealDelta;
        if (Content.Alive() is null || time <= 0)
            return;
        var position = Position;
        if (IsDragging)
            Velocity = Vector2.Lerp(Velocity, (position - _last) / time, MathF.Min(1, time * 15));
        else
            position = Glide(position, time);
        if (position != _last)
        {
            _last = position;
            Scrolled.Invoke();
        }
        ShowBars(position);
    }

    /// <summary>Where the content should come to rest when it would stop at a position; null for anywhere.</summary>
    protected virtual Vector2? FindRest(Vector2 position) => null;

    /// <summary>It stands still at the place that <see cref="FindRest"/> or <see cref="ScrollTo"/> gave.</summary>
    protected virtual void OnRest() { }

    private bool IsDraggedBy(TouchEvent touch) => IsDragging && touch.Id == _finger;

    private Vector2 Glide(Vector2 position, float time)
    {
        var nearest = Vector2.Clamp(position, Vector2.Zero, End);
        if (_aim is null && Velocity == Vector2.Zero && nearest == position)
            return position;
        Vector2 to;
        if (_aim is { } aim)
        {
            to = Vector2.Lerp(position, aim, 1 - MathF.Exp(-12 * time));
            if (Vector2.Distance(to, aim) < 0.3f)
                to = aim;
        }
        else
        {
            to = position + Velocity * time;
            Velocity *= MathF.Exp(-Friction * time);
            var inside = Vector2.Clamp(to, Vector2.Zero, End);
            if (to != inside)
            {
                // Beyond the end the glide dies quickly and the content springs back.
                Velocity *= MathF.Exp(-16 * time);
                to = Elastic ? Vector2.Lerp(to, inside, 1 - MathF.Exp(-12 * time)) : inside;
                if (Vector2.Distance(to, inside) < 0.3f)
                    to = inside;
            }
            if (Velocity.Length() < SlowestGlide)
                Velocity = Vector2.Zero;
        }
        Position = to;
        if (_aim == to)
        {
            Stop();
            OnRest();
        }
        return to;
    }

    /// <summary>Beyond the ends the content follows ever less.</summary>
    private float Yield(float position, float end, float size)
    {
        float inside = Math.Clamp(position, 0, end);
        float beyond = position - inside;
        if (beyond == 0 || !Elastic)
            return inside;
        return inside + MathF.Sign(beyond) * (1 - 1 / (MathF.Abs(beyond) * 0.55f / size + 1)) * size;
    }

    private void ShowBars(Vector2 position)
    {
        HorizontalBar.Alive()?.Show(this, position.X, View.Width, Content!.Size.X);
        VerticalBar.Alive()?.Show(this, position.Y, View.Height, Content!.Size.Y);
    }
}
