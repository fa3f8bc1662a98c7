namespace Match3.ECS.View;

/// <summary>Movers move the place; impulses let the view swing around it.</summary>
public sealed class ItemSpringPlacement : Component, IItemPlacement, IImpulseSpring
{
    private const float LongestStep = 0.06f;
    private const float Rest = 1e-5f;

    [Authored] private float _mass = 1;
    [Authored] private bool _impulsesEnabled = true;

    private float _springElasticityFactor = 300;
    private float _velocityFadeFactor = 16;
    private Vector3 _position;
    private Vector2 _shift, _impulseVelocity;
    private bool _isPlaced;

    public Vector3 Position
    {
        get => _position;
        set
        {
            (_position, _isPlaced) = (value, true);
            Show();
        }
    }

    public void AddImpulse(Vector2 impulse, float elasticity, float fadeFactor)
    {
        if (!_impulsesEnabled)
            return;
        _impulseVelocity += impulse / _mass;
        (_springElasticityFactor, _velocityFadeFactor) = (elasticity, fadeFactor);
    }

    public void ResetImpulse()
    {
        if (!_impulsesEnabled)
            return;
        (_impulseVelocity, _shift) = (default, default);
        (_position, _isPlaced) = (Owner.LocalPosition, true);
    }

    public void EnableImpulses() => _impulsesEnabled = true;

    public void DisableImpulses() => _impulsesEnabled = false;

    // Several ticks can pass before the first frame: by then the view may be on its way already.
    protected override void OnStart()
    {
        if (!_isPlaced)
            Position = Owner.LocalPosition;
    }

    protected override void OnFrame()
    {
        if (IsNearZero(_impulseVelocity) && IsNearZero(_shift))
            return;
        float dt = Math.Clamp(Time.Delta, 0, LongestStep);
        _shift += _impulseVelocity * dt;
        Show();
        _impulseVelocity -= _shift * (_springElasticityFactor * dt);
        _impulseVelocity -= _impulseVelocity * MathF.Min(1, dt * _velocityFadeFactor);
    }

    private void Show()
    {
        if (!IsDestroyed)
            Owner.LocalPosition = _position + new Vector3(_shift, 0);
    }

    private static bool IsNearZero(Vector2 value) => MathF.Abs(value.X) <= Rest && MathF.Abs(value.Y) <= Rest;
}
