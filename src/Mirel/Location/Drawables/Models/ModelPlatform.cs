namespace Mirel.Location.Drawables;

/// <summary>Turns a model smoothly to where it looks.</summary>
public sealed class ModelPlatform : Component
{
    /// <summary>What turns.</summary>
    [Authored] private SceneObject? _rotate;

    /// <summary>In degrees, when it looks the usual way.</summary>
    [Authored] private float _defaultAngle;

    private float _angle;
    private float _targetAngle;

    /// <summary>In turns a second.</summary>
    [Authored]
    public float RotationSpeed { get; set; } = 1;

    [AlwaysAlive]
    public SceneObject? Rotate => _rotate.Alive();

    /// <param name="degrees">From the usual way.</param>
    public void SetRotation(float degrees) => _targetAngle = _defaultAngle - degrees;

    public void SetRotationImmediately(float degrees)
    {
        if (Rotate is not { } rotate)
            return;
        _angle = degrees;
        rotate.LocalAngles = new Vector3(0, degrees, 0);
    }

    protected override void OnCreated()
    {
        _targetAngle = _defaultAngle;
        SetRotationImmediately(_defaultAngle);
    }

    protected override void OnFrame()
    {
        if (_angle == _targetAngle)
            return;
        float difference = MathF.IEEERemainder(_targetAngle - _angle, 360);
        float step = Time.Delta * 360 * RotationSpeed;
        SetRotationImmediately(step <= MathF.Abs(difference) ? _angle + MathF.CopySign(step, difference) : _targetAngle);
    }
}
