namespace Kernova.UI;

/// <summary>Sways a rectangle around its place, for ever and on real time.</summary>
public sealed class UIMoveAnimator : Component
{
    [Authored] private Area? _controlRect;
    [Authored] private Vector2 _moveAmplitude = Vector2.One;
    [Authored] private float _moveSpeed = 10;

    private Vector2 _startPosition;

    protected override void OnStart() => _startPosition = _controlRect.Alive()?.AnchoredPosition ?? default;

    protected override void OnFrame()
    {
        _controlRect.Alive()?.AnchoredPosition = _startPosition + _moveAmplitude * (float)Math.Sin(_moveSpeed * Time.RealNow);
    }
}

/// <summary>Turns its object for ever.</summary>
public sealed class RotationComponent : Component
{
    [Authored] private float _currentAngle;

    /// <summary>In degrees a second.</summary>
    [Authored] private float _rotationSpeed = 60;
    [Authored] private Vector3 _rotationAxis = Vector3.UnitZ;

    /// <summary>Within its parent, not in the world.</summary>
    [Authored] private bool _local;
    [Authored] private bool _useUnscaledDeltaTime;

    public void Init(float speedPerSecond, float startAngle) => (_rotationSpeed, _currentAngle) = (speedPerSecond, startAngle);

    protected override void OnFrame()
    {
        _currentAngle += _rotationSpeed * (_useUnscaledDeltaTime ? Time.RealDelta : Time.Delta);
        if (_currentAngle > 360)
            _currentAngle -= 360;
        if (_local)
            Owner.LocalAngles = _rotationAxis * _currentAngle;
        else
            Owner.Angles = _rotationAxis * _currentAngle;
    }
}

/// <summary>Turns a picture step by step, as waiting signs do.</summary>
public sealed class RotateImageComponent : Component
{
    private Image? _img;
    private float _step;
    private int _speed;
    private float _currAngle;
    private int _currTime;

    /// <param name="step">In degrees, clockwise.</param>
    /// <param name="speed">Frames between two steps.</param>
    public void Init(float step, int speed) => (_img, _step, _speed) = (Get<Image>(), step, speed);

    protected override void OnFrame()
    {
        if (!_img.IsAlive() || ++_currTime <= _speed)
            return;
        _currTime = 0;
        _currAngle -= _step;
        _img.Owner.Angles = new Vector3(0, 0, _currAngle);
    }
}
