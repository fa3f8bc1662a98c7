using Kernova.Isometry;
using UI.Drop;

namespace Mirel.Location;

/// <summary>
/// What the player's fingers do on a location: one that moves drags the view, two zoom it, a short touch is a tap. What
/// begins on the interface never reaches the world.
/// </summary>
public sealed partial class InteractionController : RootObject
{
    private const float CentimetresInInch = 2.54f;

    /// <summary>A finger that has moved further no longer taps.</summary>
    private const float MOVEMENT_CM_THRESHOLD = 0.3f;

    /// <summary>Part of an inch after which the interface takes a touch for a drag.</summary>
    private const float InterfaceDragInches = 0.08f;

    /// <summary>Directions in which a tap beside an object looks for it, in degrees.</summary>
    private static readonly float[] SideAngles = [-20, 70, 160, 250];

    private readonly List<int> _touchesOnUi = [];
    private readonly FingerSpeed _finger = new();
    private readonly WheelZoom _wheel = new();
    private bool _isMoving;
    private bool _isZooming;
    private Vector2 _movementDelta;
    private float _distanceBetweenTouches;
    private float _totalMoveDistance;

    [AlwaysAlive]
    public static InteractionController? Instance { get => field.Alive(); private set; }

    private static float MovementThreshold => Screen.DotsPerInch / CentimetresInInch * MOVEMENT_CM_THRESHOLD;

    protected override void OnCreated()
    {
        Instance = this;
        InterfaceNeighbours.World = WorldInteraction.Instance;
        Game.Current.Touches.DragThreshold = (int)MathF.Round(Screen.DotsPerInch * InterfaceDragInches);
    }

    protected override void OnEnabled()
    {
        Input.Touched += HandleTouch;
        WorldInteraction.ResetTouches();
    }

    protected override void OnDisabled()
    {
        Input.Touched -= HandleTouch;
        _touchesOnUi.Clear();
        EndGestures();
    }

    protected override void OnFrame()
    {
        if (Input.Touches.Count == 0)
            EndGestures();
        bool isOpen = WorldInteraction.Instance.IsWorldInteractionEnabled && !Game.Current.Touches.IsOverInterface();
        _wheel.Turn(isOpen ? Input.Wheel.Y : 0);
    }

    /// <summary>The object under a tap, or the nearest one close beside it.</summary>
    public static SceneObject? GetHitTransform(Vector2 tapPosition)
    {
        uint layers = Layers.Mask("Default");
        if (Physics.Find(tapPosition, layers) is { } hit)
            return hit.Owner;
        SceneObject? best = null;
        float reach = Iso.CellY / 6;
        foreach (float angle in SideAngles)
        {
            var (sin, cos) = MathF.SinCos(angle * (MathF.PI / 180));
            if (Physics.Raycast(tapPosition, new Vector2(-sin, cos), reach, layers) is { } side && side.Distance < reach)
                (best, reach) = (side.Collider.Owner, side.Distance);
        }
        return best;
    }

    /// <summary>What a tap at this place of the world does.</summary>
    public static void SendTouchInWorldSpace(Vector2 tapPos)
    {
        var hit = GetHitTransform(tapPos);
        if (!TrySpeedupDrop(hit, tapPos))
            LocationController.Current?.Interactor.TryAcceptTap(hit, tapPos);
    }

    private static bool TrySpeedupDrop(SceneObject? hitTransform, Vector2 tapPos)
    {
        if (hitTransform?.GetInParents<DropItem>() is null)
            return false;
        DropPool.Instance.ClearAll();
        TapAnimationManager.Instance.Play(TapAnimationEnum.collecting, new Vector3(tapPos, 0));
        return true;
    }

    private void HandleTouch(TouchStep step)
    {
        switch (step.Phase)
        {
            case TouchPhase.Began:
                TouchBeganHandler(step);
                break;
            case TouchPhase.Moved:
                TouchMovedHandler(step);
                break;
            default:
                TouchCompleteHandler(step);
                break;
        }
    }

    private void TouchBeganHandler(TouchStep step)
    {
        SignalsContext.Dispatch(EventEnum.TouchStarted);
        if (!Time.IsHeld)
            CameraController.Instance?.TryStopMovingByTouch();
        if (Game.Current.Touches.IsOverInterface(step.Touch.Id) || Game.Current.Touches.Selected is not null)
            _touchesOnUi.Add(step.Touch.Id);
        if (Input.Touches is [var first, var second])
            _distanceBetweenTouches = Vector2.Distance(first.Position, second.Position);
    }

    private void TouchMovedHandler(TouchStep step)
    {
        _totalMoveDistance += Vector2.Distance(step.Position, step.PreviousPosition);
        if (IsBlocked(step))
            return;
        if (!_isZooming && Input.Touches.Count == 1)
            Drag(step);
        else if (!_isMoving && Input.Touches is [var first, var second])
            Pinch(Vector2.Distance(first.Position, second.Position));
    }

    private void Drag(TouchStep step)
    {
        _finger.Note(step.Position);
        var from = step.PreviousPosition;
        if (!_isMoving)
        {
            _movementDelta += step.Position - step.PreviousPosition;
            _isMoving = _movementDelta.Length() > MovementThreshold;
            // The first step makes up for the way that the finger has come so far.
            from = step.Position - _movementDelta;
        }
        if (_isMoving && MainCamera is { } camera)
        {
            var way = camera.ScreenToWorld(from) - camera.ScreenToWorld(step.Position);
            CameraController.Instance?.MoveCameraByTouch(new Vector2(way.X, way.Y), isInProgress: true);
        }
    }

    private void Pinch(float distance)
    {
        _isZooming = true;
        CameraController.Instance?.ChangeZoom(_distanceBetweenTouches - distance, instant: true);
        _distanceBetweenTouches = distance;
    }

    /// <summary>A gesture that has begun ends properly whatever has come up since, so that the view is never left beyond its borders.</summary>
    private void TouchCompleteHandler(TouchStep step)
    {
        SignalsContext.Dispatch(EventEnum.TouchFinished);
        if (LOG_TOUCH_EVENTS && IsBlocked(step))
            Log.Debug(this, StateStr(step) + ToString(step));
        if (_isZooming)
            CameraController.Instance?.ChangeZoom(0, instant: false);
        else if (_isMoving)
            CameraController.Instance?.MoveCameraByTouch(step.Phase == TouchPhase.Ended ? _finger.GetStep(step.Position) : default, isInProgress: false);
        else if (step.Phase == TouchPhase.Ended && !IsBlocked(step))
            Tap(step.Position);
        if (Input.Touches.Count == 0)
            (_totalMoveDistance, _movementDelta) = (0, default);
        _touchesOnUi.Remove(step.Touch.Id);
    }

    private void Tap(Vector2 position)
    {
        CameraController.Instance?.SetSwipeTime();
        if (Input.Touches.Count > 0 || _totalMoveDistance >= MovementThreshold || MainCamera is not { } camera)
            return;
        var world = camera.ScreenToWorld(position);
        SendTouchInWorldSpace(new Vector2(world.X, world.Y));
    }

    private bool IsBlocked(TouchStep step) =>
        !step.Touch.IsMain || _touchesOnUi.Contains(step.Touch.Id) || !WorldInteraction.Instance.IsWorldInteractionEnabled;

    private void EndGestures()
    {
        (_isMoving, _isZooming) = (false, false);
        _finger.Clear();
    }
}
