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
