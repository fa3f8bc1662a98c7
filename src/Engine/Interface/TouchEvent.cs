namespace Engine;

/// <summary>What was found under a touch.</summary>
/// <param name="Target">Null where there is nothing.</param>
/// <param name="Canvas">Null for things of the world.</param>
/// <param name="WorldPosition">The touched point.</param>
/// <param name="Place">In the drawing order; the highest one is touched.</param>
public readonly record struct TouchHit(SceneObject? Target, Canvas? Canvas, Camera? Camera, Vector3 WorldPosition, int Place)
{
    internal bool IsThere => Target.IsAlive();
}

/// <summary>One touch on its way from press to release. The same object comes with all its events.</summary>
public sealed class TouchEvent
{
    internal TouchEvent(int id) => Id = id;

    public int Id { get; }

    /// <summary>In pixels of the screen, from the lower left.</summary>
    public Vector2 Position { get; internal set; }

    /// <summary>Since the last event.</summary>
    public Vector2 Delta { get; internal set; }

    public Vector2 PressPosition { get; internal set; }

    /// <summary>Under the touch now.</summary>
    public TouchHit Hit { get; internal set; }

    /// <summary>Where it went down.</summary>
    public TouchHit Press { get; internal set; }

    /// <summary>Who took the press.</summary>
    [AlwaysAlive]
    public SceneObject? Pressed { get => field.Alive(); internal set; }

    /// <summary>What the touch drags or would drag.</summary>
    [AlwaysAlive]
    public SceneObject? Dragged { get => field.Alive(); set; }

    public bool IsDown { get; internal set; }

    public bool IsDragging { get; internal set; }

    /// <summary>It still is a click when released.</summary>
    public bool CanClick { get; set; }

    /// <summary>A drag starts only after some way. Sliders switch this off when a drag prepares.</summary>
    public bool WaitsForDrag { get; set; }

    public Vector2 Wheel { get; internal set; }

    internal List<SceneObject> Entered { get; } = [];

    [AlwaysAlive]
    internal SceneObject? ClickTarget { get => field.Alive(); set; }

    /// <summary>Something else is dragged from now on, as if the touch had found it first.</summary>
    public void HandDragTo(SceneObject target)
    {
        Dragged = target;
        Touches.PassUp<IDragPrepare>(target, this, static (handler, touch) => handler.OnDragPrepare(touch));
        Touches.PassUp<IDragStart>(target, this, static (handler, touch) => handler.OnDragStart(touch));
    }

    /// <summary>The touched point on the plane of an object, in its own space.</summary>
    public Vector2 PositionOn(SceneObject target) =>
        Raycaster.ToLocal(target, Position, Canvas.Around(target) is { } canvas ? canvas.TouchCamera : Press.Camera.Alive() ?? Hit.Camera.Alive()) ?? default;
}
