namespace Match3.Hud;

/// <summary>A picture of a hand that taps for ever, without a clip.</summary>
public sealed class HelperHandAnimator : Component
{
    private const float FadeSpeed = 6;

    private static readonly Vector3 Way = new(-20, 20, 0);

    /// <summary>Of one tap, in seconds.</summary>
    [Authored] private float _pickTime = 0.8f;
    [Authored] private Curve _animationCurve = new(new(0, 1), new(0.5f, 0.5f), new(1, 1));
    [Authored] private Curve _moveCurve = new(new(0, 0), new(0.5f, 1), new(1, 0));
    [Authored] private Image? _handImage;

    private double _startTime;
    private float _alpha;

    protected override void OnStart() => _startTime = Time.RealNow;

    protected override void OnFrame()
    {
        float part = (float)(Time.RealNow - _startTime) / _pickTime;
        if (part >= 1)
            (_startTime, part) = (Time.RealNow, 0);
        Owner.LocalPosition = Way * _moveCurve.At(part);
        Owner.LocalScale = new Vector3(_animationCurve.At(part));
        if (_handImage.Alive() is not { } image || _alpha >= 1)
            return;
        _alpha = MathF.Min(FadeSpeed * part, 1);
        image.Color = Color.White.WithAlpha(_alpha);
    }
}
