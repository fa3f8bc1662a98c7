namespace Kernova.UI;

/// <summary>Tells when its object has been held down for a while.</summary>
public sealed class LongTapDetector : Component, ITouchDown, ITouchUp
{
    [Authored] private float _longTapDuration = 2;

    private float? _timeInDownState;

    public Action? OnLongTap { get; set; }

    public void OnTouchDown(TouchEvent touch) => _timeInDownState = 0;

    public void OnTouchUp(TouchEvent touch) => Reset();

    public void Reset() => _timeInDownState = null;

    /// <summary>As if it had been held long enough.</summary>
    public void Fire()
    {
        Reset();
        OnLongTap?.Invoke();
    }

    protected override void OnFrame()
    {
        if (_timeInDownState is not { } time)
            return;
        _timeInDownState = time + Time.RealDelta;
        if (_timeInDownState >= _longTapDuration)
            Fire();
    }

    protected override void OnDisabled() => Reset();
}
