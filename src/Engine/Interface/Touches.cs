namespace Engine;

/// <summary>
/// Hands each touch to the interface, by drawing order, and where nothing of that lies under it to the colliders of the
/// world. Who took the press also gets the release.
/// </summary>
public sealed class Touches : IDisposable
{
    /// <summary>In seconds, from one quick tap to the next on the same spot.</summary>
    private const double HastyPause = 0.6;

    /// <summary>The size of such a spot.</summary>
    private const float HastyInches = 0.5f;

    /// <summary>In seconds. By then also the hastiest finger has seen what is new.</summary>
    private const double LongestHaste = 3;

    /// <summary>The same for who has only just begun to tap: the second half of a double click comes sooner.</summary>
    private const double LongestDoubleClick = 1;

    private readonly Game _game;
    private readonly Dictionary<int, TouchEvent> _touches = [];
    private readonly TouchEvent _mouse = new(Touch.MouseId);
    private readonly List<TouchHit> _hits = [];
    private readonly List<Raycaster?> _raycasters = [];
    private readonly List<SceneObject> _path = [];
    private Vector2 _hovered;
    private int _treeVersion;
    private double _lastPress = double.NegativeInfinity;
    private Vector2 _lastPressPosition;

    /// <summary>The first of the last quick taps.</summary>
    private double _firstPress;

    internal Touches(Game game)
    {
        _game = game;
        Input.Touched += Take;
    }

    /// <summary>Way in pixels after which a touch is a drag.</summary>
    public int DragThreshold { get; set; } = 10;

    /// <summary>What keys and text go to; a touch elsewhere ends it.</summary>
    [AlwaysAlive]
    public SceneObject? Selected { get => field.Alive(); private set; }

    /// <summary>The player wants to go back: escape, or the back button of a phone, unless it ended a selection such as an open list or writing.</summary>
    public bool WantsBack { get; private set; }

    public void Dispose() => Input.Touched -= Take;

    /// <summary>Something of the interface lies under this touch. It takes part in listeners of <see cref="Input.Touched"/> too.</summary>
    public bool IsOverInterface(int id = Touch.MouseId) => Get(id).Hit is { IsThere: true, Canvas: not null };

    /// <summary>
    /// Quick taps on one spot go on that began before something came, at this moment of <see cref="Time.RealNow"/>, or have brought
    /// it: they are meant for what was there before it.
    /// </summary>
    public bool AreOlderThan(double coming) =>
        _firstPress <= coming && Time.RealNow - _lastPress <= HastyPause
        && Time.RealNow - coming <= (coming - _firstPress <= HastyPause ? LongestDoubleClick : LongestHaste);

    public void Select(SceneObject? target)
    {
        var last = Selected;
        if (last == target)
            return;
        Selected = target;
        if (last is not null)
            Tell<ISelectable>(last, static (s, _) => s.OnDeselected(), _mouse);
        if (target is not null)
            Tell<ISelectable>(target, static (s, _) => s.OnSelected(), _mouse);
    }

    /// <summary>What a touch at this point of the screen would hit.</summary>
    public TouchHit Find(Vector2 point)
    {
        var last = _mouse.Position;
        _mouse.Position = point;
        var hit = Raycast(_mouse);
        _mouse.Position = last;
        return hit;
    }

    /// <summary>Hands an event on to the nearest handler upwards from an object, which is returned.</summary>
    public static SceneObject? PassUp<T>(SceneObject? from, TouchEvent touch, Action<T, TouchEvent> call) where T : class
    {
        var target = FindHandler<T>(from);
        if (target is not null)
            Tell(target, call, touch);
        return target;
    }

    /// <summary>The nearest object upwards with a running handler.</summary>
    public static SceneObject? FindHandler<T>(SceneObject? from) where T : class
    {
        for (var o = from; o is not null; o = o.Parent)
        {
            var components = o.Components;
            for (int i = 0; i < components.Count; i++)
            {
                if (components[i] is T && components[i].IsRunning)
                    return o;
            }
        }
        return null;
    }

    /// <summary>As if a finger had clicked the object.</summary>
    public static void Click(SceneObject target) =>
        Tell<ITouchClick>(target, static (handler, touch) => handler.OnTouchClick(touch), new TouchEvent(Touch.MouseId));

    internal void Frame()
    {
        WantsBack = Input.WasPressed(Key.Escape) && Selected is null && _game.Gui.Alive()?.GoBack() != true;
        if (Input.WasPressed(Key.Escape))
            Select(null);
        bool hasMoved = Input.MousePosition != _hovered;
        if (!_mouse.IsDown && (hasMoved || _treeVersion != _game.TreeVersion))
        {
            (_hovered, _treeVersion) = (Input.MousePosition, _game.TreeVersion);
            Move(_mouse, hasMoved ? _hovered : _mouse.Position);
        }
        if (Input.Wheel == Vector2.Zero)
            return;
        _mouse.Wheel = Input.Wheel;
        PassUp<ITouchWheel>(_mouse.Hit.Target.Alive(), _mouse, static (handler, touch) => handler.OnTouchWheel(touch));
    }

    private TouchEvent Get(int id)
    {
        if (id == Touch.MouseId)
            return _mouse;
        if (!_touches.TryGetValue(id, out var touch))
            _touches[id] = touch = new TouchEvent(id);
        return touch;
    }

    private void Take(TouchStep step)
    {
        if (!step.Touch.IsMain)
            return;
        var touch = Get(step.Touch.Id);
        switch (step.Phase)
        {
            case TouchPhase.Began:
                Move(touch, step.Position);
                Press(touch);
                break;
            case TouchPhase.Moved:
                Move(touch, step.Position);
                Drag(touch);
                break;
            case TouchPhase.Ended:
                if (step.Position != touch.Position)
                {
                    Move(touch, step.Position);
                    Drag(touch);
                }
                Release(touch);
                break;
            default:
                touch.CanClick = false;
                touch.Hit = default;
                Release(touch);
                break;
        }
    }

    private void Move(TouchEvent touch, Vector2 position)
    {
        touch.Delta = position - touch.Position;
        touch.Position = position;
        touch.Hit = Raycast(touch);
        Enter(touch, touch.Hit.Target.Alive());
    }

    private void Press(TouchEvent touch)
    {
        if (Time.RealNow - _lastPress > HastyPause || Vector2.Distance(touch.Position, _lastPressPosition) > Screen.DotsPerInch * HastyInches)
            _firstPress = Time.RealNow;
        (_lastPress, _lastPressPosition) = (Time.RealNow, touch.Position);
        var target = touch.Hit.Target;
        (touch.Press, touch.PressPosition, touch.Delta) = (touch.Hit, touch.Position, default);
        (touch.IsDown, touch.IsDragging, touch.CanClick, touch.WaitsForDrag) = (true, false, true, true);
        if (FindHandler<ISelectable>(target) != Selected)
            Select(null);
        touch.ClickTarget = FindHandler<ITouchClick>(target);
        touch.Dragged = FindHandler<IDrag>(target);
        touch.Pressed = PassUp<ITouchDown>(target, touch, static (handler, t) => handler.OnTouchDown(t));
        if (touch.Dragged is { } dragged)
            Tell<IDragPrepare>(dragged, static (handler, t) => handler.OnDragPrepare(t), touch);
    }

    private void Drag(TouchEvent touch)
    {
        if (!touch.IsDown || touch.Dragged is not { } dragged)
            return;
        if (!touch.IsDragging)
        {
            if (touch.WaitsForDrag && Vector2.Distance(touch.Position, touch.PressPosition) < DragThreshold)
                return;
            touch.IsDragging = true;
            Tell<IDragStart>(dragged, static (handler, t) => handler.OnDragStart(t), touch);
            if (touch.Pressed != touch.Dragged)
            {
                // The press ends here: it has become a drag of something else.
                touch.CanClick = false;
                End(touch);
            }
        }
        if (touch.Dragged is { } still)
            Tell<IDrag>(still, static (handler, t) => handler.OnDrag(t), touch);
    }

    private void Release(TouchEvent touch)
    {
        if (!touch.IsDown)
            return;
        touch.IsDown = false;
        End(touch);
        if (touch.CanClick && touch.ClickTarget is { } target && FindHandler<ITouchClick>(touch.Hit.Target) == target)
            Tell<ITouchClick>(target, static (handler, t) => handler.OnTouchClick(t), touch);
        if (touch.IsDragging)
        {
            PassUp<IDrop>(touch.Hit.Target.Alive(), touch, static (handler, t) => handler.OnDrop(t));
            touch.IsDragging = false;
            if (touch.Dragged is { } dragged)
                Tell<IDragEnd>(dragged, static (handler, t) => handler.OnDragEnd(t), touch);
        }
        (touch.Dragged, touch.ClickTarget) = (null, null);
        if (touch.Id != Touch.MouseId)
        {
            Enter(touch, null);
            _touches.Remove(touch.Id);
        }
    }

    private static void End(TouchEvent touch)
    {
        if (touch.Pressed is { } pressed)
            Tell<ITouchUp>(pressed, static (handler, t) => handler.OnTouchUp(t), touch);
        touch.Pressed = null;
    }

    /// <summary>All objects upwards count as entered, so that a button stays entered over its own label.</summary>
    private void Enter(TouchEvent touch, SceneObject? target)
    {
        if ((touch.Entered.Count > 0 ? touch.Entered[0] : null) == target)
            return;
        _path.Clear();
        for (var o = target; o is not null; o = o.Parent)
            _path.Add(o);
        var entered = touch.Entered;
        for (int i = 0; i < entered.Count; i++)
        {
            if (entered[i].IsAlive() && !_path.Contains(entered[i]))
                Tell<ITouchExit>(entered[i], static (handler, t) => handler.OnTouchExit(t), touch);
        }
        for (int i = 0; i < _path.Count; i++)
        {
            if (!entered.Contains(_path[i]))
                Tell<ITouchEnter>(_path[i], static (handler, t) => handler.OnTouchEnter(t), touch);
        }
        entered.Clear();
        entered.AddRange(_path);
    }

    private TouchHit Raycast(TouchEvent touch)
    {
        var order = _game.Drawing.Order;
        order.Refresh();
        var best = default(TouchHit);
        _raycasters.Clear();
        foreach (ref readonly var drawn in order.All)
        {
            if (drawn.Unit is Canvas canvas && !_raycasters.Contains(canvas.Raycaster))
                _raycasters.Add(canvas.Raycaster);
        }
        foreach (var raycaster in _raycasters)
        {
            if (raycaster is null)
                Raycaster.Collect(touch.Position, null, _hits);
            else if (raycaster.IsRunning)
                raycaster.Raycast(touch, _hits);
            foreach (var hit in _hits)
            {
                if (hit.IsThere && (!best.IsThere || hit.Place > best.Place))
                    best = hit;
            }
            _hits.Clear();
        }
        return best.IsThere ? best : Physics.Touch(touch.Position);
    }

    private static void Tell<T>(SceneObject target, Action<T, TouchEvent> call, TouchEvent touch) where T : class
    {
        var components = target.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is not T handler || !components[i].IsRunning)
                continue;
            try
            {
                call(handler, touch);
            }
            catch (Exception e)
            {
                EngineLog.Exception(e);
            }
        }
    }
}
