namespace Kernova.Utils.Math;

/// <summary>
/// A smoothed value between limits, for what players drag: pause it while the finger is down, and it follows at once,
/// with a rubber band beyond the limits.
/// </summary>
public class ValueSmoothInRange<TValue> : ValueSmooth<TValue>
{
    private readonly ValueRange<TValue> _range = new();
    private readonly ValueRange<TValue> _overshoot = new(mathProvider.Zero, mathProvider.Zero);
    private float _overshootSensitivity = 100;

    public ValueSmoothInRange()
    {
    }

    public ValueSmoothInRange(TValue current, TValue target) : base(current, target)
    {
    }

    public ValueSmoothInRange(TValue current, TValue target, TValue minValue, TValue maxValue) : base(current, target) =>
        (_range.min, _range.max) = (minValue, maxValue);

    public ValueSmoothInRange(
        TValue current, TValue target, TValue minValue, TValue maxValue, TValue minOvershoot, TValue maxOvershoot)
        : this(current, target, minValue, maxValue) =>
        SetOvershoot(minOvershoot, maxOvershoot);

    public ValueSmoothInRange(
        TValue current, TValue target, TValue minValue, TValue maxValue, TValue minOvershoot, TValue maxOvershoot,
        float timeout, float epsilon, float overshootSensitivity)
        : base(current, target, timeout, epsilon)
    {
        (_range.min, _range.max) = (minValue, maxValue);
        SetOvershoot(minOvershoot, maxOvershoot, overshootSensitivity);
    }

    public TValue RangeMin => _range.min;

    public TValue RangeMax => _range.max;

    public TValue OvershootMin => _overshoot.min;

    public TValue OvershootMax => _overshoot.max;

    public new void AddToTarget(TValue delta)
    {
        if (IsPaused)
        {
            var dragged = SmoothClampValue(Current, delta);
            Target = dragged;
            Current = dragged;
            Speed = mathProvider.Zero;
            IsFinished = true;
        }
        else
        {
            Target = ClampToRange(mathProvider.Add(Target, delta));
        }
    }

    public new void AddInertia(TValue delta)
    {
        if (mathProvider.Extent(delta) <= inertiaThreshold)
            return;
        var push = mathProvider.Scale(delta, inertiaPower);
        Target = ClampToRange(mathProvider.Add(Target, push));
        Speed = ClampToOvershoot(mathProvider.Add(Speed, push));
    }

    /// <summary>Where a drag by <paramref name="offset"/> leads; the less far, the further beyond the limits it aims.</summary>
    public TValue SmoothClampValue(TValue value, TValue offset) => mathProvider.SmoothClampValue(
        value, offset, _range.min, _range.max, _overshoot.min, _overshoot.max, _overshootSensitivity);

    public TValue ClosestRangeBoundsValue(TValue target) =>
        mathProvider.Extent(mathProvider.Subtract(target, _range.min)) < mathProvider.Extent(mathProvider.Subtract(target, _range.max))
            ? _range.min
            : _range.max;

    /// <param name="min">Added to the lower limit: zero or negative.</param>
    /// <param name="max">Added to the upper limit: zero or positive.</param>
    public ValueSmoothInRange<TValue> SetOvershoot(TValue min, TValue max)
    {
        (_overshoot.min, _overshoot.max) = (min, max);
        return this;
    }

    public ValueSmoothInRange<TValue> SetOvershoot(TValue min, TValue max, float sensitivity)
    {
        _overshootSensitivity = sensitivity;
        return SetOvershoot(min, max);
    }

    /// <summary>A resting value outside the new limits sets out to come back in.</summary>
    public ValueSmoothInRange<TValue> SetRange(TValue min, TValue max)
    {
        (_range.min, _range.max) = (min, max);
        if (IsFinished && !_range.IsInside(Current))
        {
            Target = ClampToRange(Target);
            IsFinished = false;
        }
        return this;
    }

    public TValue ClampToRange(TValue value) => _range.Clamp(value);

    public TValue ClampToRangeWithOvershoot(TValue value) => mathProvider.Clamp(
        value, mathProvider.Add(_range.min, _overshoot.min), mathProvider.Add(_range.max, _overshoot.max));

    public TValue ClampToOvershoot(TValue value) => _overshoot.Clamp(value);
}
