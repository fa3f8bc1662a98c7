namespace Engine;

/// <summary>Rises a little under the mouse, gives way softly under a touch and springs back, within the frame of the touch.</summary>
public sealed class Squash : Component, ITouchDown, ITouchUp, ITouchEnter, ITouchExit
{
    private const float Stiffness = 900;
    private const float Damping = 26;

    private bool _isHovered;
    private Vector2 _pressure;
    private Vector2 _speed;
    private Vector2 _aim;
    private Vector3? _rest;
    private Vector3 _shown;

    /// <summary>How much shorter and wider it gets.</summary>
    [Authored]
    public Vector2 By { get; set; } = new(-0.02f, -0.09f);

    /// <summary>How much larger it is under the mouse.</summary>
    [Authored]
    public float Rise { get; set; } = 0.04f;

    /// <summary>What gives way; the object itself without one.</summary>
    [Authored]
    public SceneObject? Target { get; set; }

    private bool IsUsable => Get<Control>() is null or { Enabled: true, IsInteractable: true };

    private Vector2 RestingAim => _isHovered ? new Vector2(Rise) : Vector2.Zero;

    public void OnTouchDown(TouchEvent touch)
    {
        if (IsUsable)
            Aim(By);
    }

    public void OnTouchUp(TouchEvent touch) => _aim = RestingAim;

    public void OnTouchEnter(TouchEvent touch)
    {
        // Fingers don't hover.
        _isHovered = touch.Id == Touch.MouseId && IsUsable;
        if (_isHovered && !touch.IsDown)
            Aim(RestingAim);
    }

    public void OnTouchExit(TouchEvent touch)
    {
        _isHovered = false;
        if (!touch.IsDown)
            _aim = RestingAim;
    }

    protected internal override void OnFrame()
    {
        if (_rest is null)
            return;
        float time = MathF.Min(Time.RealDelta, 1 / 30f);
        for (int i = 0; i < 4; i++)
        {
            _speed += ((_aim - _pressure) * Stiffness - _speed * Damping) * (time / 4);
            _pressure += _speed * (time / 4);
        }
        Apply();
        if (_aim == Vector2.Zero && _pressure.LengthSquared() + _speed.LengthSquared() * 1e-3f < 1e-7f)
            Rest();
    }

    protected internal override void OnDisabled()
    {
        _isHovered = false;
        if (_rest is not null)
            Rest();
    }

    /// <summary>The first step shows at once, the spring does the rest.</summary>
    private void Aim(Vector2 pressure)
    {
        _aim = pressure;
        _pressure += (pressure - _pressure) * 0.4f;
        Apply();
    }

    private void Apply()
    {
        var target = Target.Alive() ?? Owner;
        // Whoever scales it meanwhile goes on from there.
        if (_rest is null || target.LocalScale != _shown)
            _rest = target.LocalScale;
        target.LocalScale = _shown = _rest.Value * new Vector3(Vector2.One + _pressure, 1);
    }

    private void Rest()
    {
        var target = Target.Alive() ?? Owner;
        if (target.LocalScale == _shown)
            target.LocalScale = _rest!.Value;
        (_rest, _pressure, _speed, _aim) = (null, default, default, default);
    }
}
