namespace Mirel.Location;

/// <summary>How the camera of locations feels.</summary>
public sealed class CameraParams : DataAsset
{
    /// <summary>Half the visible height of a location that names none. Sizes are such heights.</summary>
    [Authored] public float OrthoSizeDefault { get; set; } = 340;

    [Authored] public float OrthoSizeMin { get; set; } = 280;

    /// <summary>Scenes come nearer than players can.</summary>
    [Authored] public float SceneSizeMin { get; set; } = 200;

    [Authored] public float OrthoSizeMax { get; set; } = 500;

    /// <summary>Seconds in which the view comes to rest after a drag or a pinch.</summary>
    [Authored] public float MoveByTouchTime { get; set; } = 0.1f;

    [Authored] public float MoveByScriptTimeInSeconds { get; set; } = 1.5f;

    /// <summary>How far a pinch leads beyond the limits, as a part of what lies between them.</summary>
    [Authored] public float ZoomOvershootPercent { get; set; } = 0.3f;

    [Authored] public float ZoomInertiaThresholdPercent { get; set; } = 0.5f;

    [Authored] public float ZoomInertiaPower { get; set; } = 0.5f;

    /// <summary>Nearer than this is there.</summary>
    [Authored] public float ZoomEpsilon { get; set; } = 0.1f;

    /// <summary>A finger that has moved the view less in its last frame leaves it where it is.</summary>
    [Authored] public float MoveInertiaThreshold { get; set; } = 20;

    /// <summary>How many frames the view goes on at the finger's speed.</summary>
    [Authored] public float MoveInertiaPower { get; set; } = 1;

    [Authored] public float MoveEpsilon { get; set; } = 0.1f;

    /// <summary>Seconds after a touch in which the view does not move by itself.</summary>
    [Authored] public float SwipeTimeout { get; set; } = 2;

    /// <summary>How far from the middle of the view the outermost things rest, as a part of the way to its edge.</summary>
    [Authored] public float ViewMargin { get; set; } = 0.55f;

    /// <summary>How far a drag leads beyond the floor, as a part of what is visible.</summary>
    [Authored] public float LocationOvershoot { get; set; } = 0.5f;
}

/// <summary>A place that the camera has to go to.</summary>
/// <param name="allowInteraction">The player and later moves may end it.</param>
public sealed class CameraMovingParams(Vector2 pos, bool allowInteraction, Action? callback)
{
    private Action? _callback = callback;

    public Vector2 pos { get; private set; } = pos;

    public bool allowInteraction { get; } = allowInteraction;

    public void OnFinish() => Once.Tell(ref _callback);

    /// <summary>It ends somewhere else, and one more is told.</summary>
    public void Redirect(Vector2 newPos, Action? alsoCall)
    {
        pos = newPos;
        _callback += alsoCall;
    }
}

/// <summary>A shake or the like, over times from 0 to 1.</summary>
public sealed class CameraEffectParams : DataAsset
{
    [Authored] public Curve XDisplacement { get; set; } = Curve.Empty;

    [Authored] public Curve YDisplacement { get; set; } = Curve.Empty;

    /// <summary>Factor of the visible height.</summary>
    [Authored] public Curve Scale { get; set; } = new(new CurveKey(0, 1));

    /// <summary>In degrees.</summary>
    [Authored] public Curve Rotation { get; set; } = Curve.Empty;

    [Authored] public float Duration { get; set; } = 1;
}

/// <summary>Plays one effect at a time.</summary>
public sealed class CameraEffect
{
    private CameraEffectParams? _effectParams;
    private float _time;

    public bool IsActive => _effectParams is { } effect && _time < effect.Duration;

    public float XDisplacement => GetValue(_effectParams?.XDisplacement);

    public float YDisplacement => GetValue(_effectParams?.YDisplacement);

    public float Scale => GetValue(_effectParams?.Scale);

    public float Rotation => GetValue(_effectParams?.Rotation);

    public void Play(CameraEffectParams effect) => (_effectParams, _time) = (effect, 0);

    public void Stop() => _effectParams = null;

    public void AddTime(float seconds) => _time += seconds;

    private float GetValue(Curve? curve) => curve?.At(_time / _effectParams!.Duration) ?? 0;
}
