namespace Kernova.UI;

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
