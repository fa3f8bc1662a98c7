using Kernova.Isometry;
using Kernova.Utils.Math;
using Mirel.Location.Config;

namespace Mirel.Location;

/// <summary>The camera of locations. The player drags and zooms it, scripts show places with it, and it follows who walks.</summary>
public sealed partial class CameraController : RootObject
{
    /// <summary>Where between its limits the zoom begins.</summary>
    private const float StartZoomDivisor = 2.3f;

    /// <summary>Above the highest thing, for its bubble and the buttons at the upper edge.</summary>
    private const float RoomForBubble = 190;

    private ValueSmoothInRange<float> _cameraSize = null!;
    private ValueSmoothInRange<Vector2> _cameraPos = null!;
    private Rect _cameraArea;
    private Rect _correctedCameraArea;
    private float _zoom;

    /// <summary>What the next place opens on, and how large; null for its avatar.</summary>
    private (Vector2 Place, float Zoom)? _firstView;

    [Authored] private CameraParams _params = new();
    [Authored] private LocationFloorCamera? _renderCameraView;
    [Authored] private GameBackground? _background;

    [AlwaysAlive]
    public static CameraController? Instance { get => field.Alive(); private set; }

    public Camera Camera { get; private set; } = null!;

    /// <summary>Whoever shows something else keeps the camera from going back to the avatar.</summary>
    public LockController ReturnToAvatarLock { get; } = new();

    public LockController ZoomLock { get; } = new();

    public CameraEffect Effect { get; } = new();

    private Vector2 Position => new(Owner.Position.X, Owner.Position.Y);

    /// <summary>The place that is being loaded opens on this.</summary>
    /// <param name="zoom">0 for the usual one.</param>
    public void BeginAt(Vector2 pos, float zoom) => _firstView = (pos, zoom);

    /// <summary>Called for each location before it is first seen.</summary>
    public void ShowLocation(LocationController location)
    {
        UpdateBackground(location.Config);
        var first = _firstView;
        _firstView = null;
        if (first is { Zoom: > 0 and var zoom })
            BeginWithZoom(zoom, _params.SceneSizeMin);
        else
            ZoomCameraToLocationSize(location.Config?.Zoom ?? 0);
        SetCameraBorderArea(FindViewArea(location.Objects), needToExpand: true);
        var start = first?.Place
            ?? _cameraPos.ClampToRange(location.Avatar.GetAvatarObject()?.GetWorldCenter() ?? Iso.FromLocationToWorld((Vector2)location.Size / 2));
        SetCameraFocusObject(null);
        ResetCameraMoving();
        SetCameraPositionImmediately(start);
    }

    /// <summary>
    /// The view stays where there is something to do: the outermost things are seen near its edge, the highest with its bubble.
    /// What fits into the view rests in its middle.
    /// </summary>
    private Rect FindViewArea(LocationObjectsList objects)
    {
        if (objects.GetUsefulBorders() is not { } useful)
            return objects.GetFloorBorders();
        var margin = Vector2.Min(GetCameraVisibilityOffset(_params.ViewMargin), useful.Size / 2);
        float top = Math.Max(useful.Max.Y - margin.Y, objects.GetHighestBubble() + RoomForBubble - Camera.HalfHeight);
        return Rect.FromCorners(useful.Min + margin, new Vector2(useful.Max.X - margin.X, top));
    }

    public void UpdateBackground(JConfigLocation? locationConfig) => _background.Alive()?.UpdateBackground(locationConfig);

    /// <summary>Where the middle of the view may rest.</summary>
    public void SetCameraBorderArea(Rect area, bool needToExpand)
    {
        _cameraArea = area;
        if (area == _correctedCameraArea && _correctedCameraArea != default)
        {
            Log.Error(this, "Camera update has gone wrong!");
            return;
        }
        var visible = needToExpand ? GetCameraVisibilityOffset(0.5f) : Vector2.Zero;
        _correctedCameraArea = Rect.FromCorners(area.Min - visible, area.Max + visible);
        _cameraPos.SetRange(_cameraArea.Min, _cameraArea.Max);
        UpdateCameraOvershoot();
    }

    /// <param name="size">Not above 0 for the usual one.</param>
    public void ZoomCameraToLocationSize(float size) => BeginWithZoom(size > 0 ? size : _params.OrthoSizeDefault, _params.OrthoSizeMin);

    public void EnableZoom(bool enable)
    {
        if (!enable)
            _cameraSize.Target = _cameraSize.Current;
        _cameraSize.IsPaused = !enable;
    }

    public void SetZoomInstant(float size, bool ignoreRestrictions) =>
        SetCameraSizeAndPosition(ignoreRestrictions ? size : Math.Clamp(size, _params.OrthoSizeMin, _params.OrthoSizeMax));

    /// <summary>What keeps its size on the screen grows by this.</summary>
    public Vector3 GetCurrentCameraScale() => new(Camera.HalfHeight / HalfHeightOf(_params.OrthoSizeDefault));

    /// <summary>A part of what is visible, across and up.</summary>
    public Vector2 GetCameraVisibilityOffset(float multiplier) => new Vector2(Camera.Aspect, 1) * (Camera.HalfHeight * multiplier);

    /// <summary>Something on the floor looks different.</summary>
    public void NeedRenderFloor() => _renderCameraView.Alive()?.SetDirty();

    /// <summary>The floor comes to the screen as one picture, not tile by tile.</summary>
    public bool IsFloorRendered
    {
        get => _renderCameraView.Alive() is { IsPrerendering: true };
        set
        {
            if (_renderCameraView.Alive() is not { } floor)
                return;
            floor.IsPrerendering = value;
            floor.Render(Owner.Position, Camera.HalfHeight);
        }
    }

    public void SetCullingLayers(params ReadOnlySpan<string> names) => Camera.LayerMask = Layers.Mask(names);

    protected override void OnCreated()
    {
        Instance = this;
        Camera = Get<Camera>()!;
        var (min, max) = (_params.OrthoSizeMin, _params.OrthoSizeMax);
        float start = (min + max) / StartZoomDivisor, between = MathF.Abs(max - min), overshoot = between * _params.ZoomOvershootPercent;
        _cameraSize = new ValueSmoothInRange<float>(start, start, min, max, -overshoot, overshoot) { Epsilon = _params.ZoomEpsilon };
        _cameraSize.SetInertia(between * _params.ZoomInertiaThresholdPercent, _params.ZoomInertiaPower);
        _cameraPos = new ValueSmoothInRange<Vector2>(Position, Position, new Vector2(float.MinValue), new Vector2(float.MaxValue))
        {
            Timeout = _params.MoveByTouchTime,
            Epsilon = _params.MoveEpsilon,
            OnComplete = FinishReachedMovement,
        };
        _cameraPos.SetInertia(_params.MoveInertiaThreshold, _params.MoveInertiaPower);
        Camera.HalfHeight = HalfHeightOf(_zoom = min);
        Screen.Changed += KeepView;
    }

    protected override void OnDestroyed() => Screen.Changed -= KeepView;

    protected override void OnStart() => _renderCameraView.Alive()?.CreateView();

    protected override void OnFrame()
    {
        UpdateZoom();
        if (!InterfaceNeighbours.Course.IsReady)
            return;
        if (_cameraFocusObject is { SceneObject: { } followed })
        {
            SetCameraPositionInternal(new Vector2(followed.Position.X, followed.Position.Y), orthoSize: 0, force: false);
        }
        else
        {
            _cameraPos.Update(Time.RealDelta);
            SetCameraPositionInternal(_cameraPos.Current, orthoSize: 0, force: false);
            UpdateMovementQueue();
        }
        UpdateEffect();
        UpdateZoom();
    }

    private void BeginWithZoom(float size, float min)
    {
        _cameraSize.InstantTo(Math.Clamp(size, min, _params.OrthoSizeMax));
        SetZoomInstant(_cameraSize.Current, ignoreRestrictions: true);
        EnableZoom(true);
    }

    /// <summary>The overshoot belongs to the zoom of this moment.</summary>
    private void UpdateCameraOvershoot()
    {
        var overshoot = GetCameraVisibilityOffset(_params.LocationOvershoot);
        _cameraPos.SetOvershoot(-overshoot, overshoot);
    }

    private void UpdateZoom()
    {
        if (_cameraSize.IsPaused || _cameraSize.IsFinished)
            return;
        _cameraSize.Update(Time.Delta);
        SetZoomInstant(_cameraSize.Current, ignoreRestrictions: true);
    }

    /// <summary>Narrow windows show more above and below, so that things keep their size beside the buttons.</summary>
    private static float HalfHeightOf(float zoom) => zoom * InterfaceCamera.ScreenSize.Y / InterfaceCamera.Reference.Y;

    /// <summary>The window has another shape now.</summary>
    private void KeepView()
    {
        SetCameraSizeAndPosition(_zoom);
        if (LocationController.Current is { IsReady: true } location)
            SetCameraBorderArea(FindViewArea(location.Objects), needToExpand: true);
    }

    private void SetCameraSizeAndPosition(float size)
    {
        _zoom = size;
        Camera.HalfHeight = HalfHeightOf(size);
        SetCameraPositionInternal(Position, Camera.HalfHeight, force: true);
    }

    /// <param name="orthoSize">0 for the size that the floor's picture has.</param>
    private void SetCameraPositionInternal(Vector2 pos, float orthoSize, bool force)
    {
        if (!force && pos.X.IsApproximately(Position.X) && pos.Y.IsApproximately(Position.Y))
            return;
        Owner.Position = new Vector3(pos, Owner.Position.Z);
        _renderCameraView.Alive()?.Render(Owner.Position, orthoSize);
        ObjectsZSorter.Instance.CameraSortByDepth();
    }

    private void UpdateEffect()
    {
        if (!Effect.IsActive)
            return;
        Effect.AddTime(Time.Delta);
        if (!Effect.IsActive)
        {
            Effect.Stop();
            Owner.LocalAngle = 0;
            return;
        }
        Owner.Position += new Vector3(Effect.XDisplacement, Effect.YDisplacement, 0);
        Camera.HalfHeight = HalfHeightOf(_cameraSize.Current) * Effect.Scale;
        Owner.LocalAngle = Effect.Rotation;
    }
}
