namespace Kernova.UI;

/// <summary>A glow that comes and goes, and after a while a hint to tap.</summary>
public sealed class MagicWandAnimator : Component
{
    [Authored] private Image _effectImage;
    [Authored] private float _showTime = 2;
    [Authored] private Curve _alphaControlCurve = new(new CurveKey(0, 0), new CurveKey(0.5f, 1), new CurveKey(1, 0));

    /// <summary>Hidden when the glow begins. The same one can be the hint.</summary>
    [Authored] private SceneObject? _cornerTapLabel;

    [Authored] private SceneObject? _tapLabel;
    [Authored] private float _timeBeforelabelAppear = 4;

    private float _timer;
    private float _tapTimer;

    protected override void OnEnabled()
    {
        (_timer, _tapTimer) = (_showTime, _timeBeforelabelAppear);
        _cornerTapLabel.Alive()?.Active = false;
    }

    protected override void OnFrame()
    {
        if (_tapTimer > 0)
        {
            _tapTimer -= Time.RealDelta;
            if (_tapTimer <= 0 && _tapLabel.Alive() is { } label)
                label.Active = true;
        }
        _timer -= Time.RealDelta;
        _effectImage.Color = Color.White.WithAlpha(_alphaControlCurve.At(_showTime > 0 ? _timer / _showTime : 0));
        if (_timer < 0)
            _timer = _showTime;
    }
}
