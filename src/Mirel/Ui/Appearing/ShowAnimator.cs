namespace Kernova.UI;

/// <summary>Shows its object by size and transparency, along curves and on real time; hidden, it switches the object off.</summary>
public sealed class ShowAnimator : Component
{
    [Authored] private Area? _transformRect;
    [Authored] private CanvasGroup? _canvasGroup;
    [Authored] private float _animationTime = 0.3f;
    [Authored] private Curve _scaleCurve = Curve.EaseInOut;
    [Authored] private Curve _alphaCurve = Curve.EaseInOut;

    private float _timer;

    public bool IsShowing { get; private set; }

    public void Show(bool isShowing = true)
    {
        IsShowing = isShowing;
        if (isShowing)
            Owner.Active = true;
    }

    public void Hide() => IsShowing = false;

    protected override void OnFrame()
    {
        if (IsShowing)
        {
            if (_timer >= _animationTime)
                return;
            _timer = Math.Min(_animationTime, _timer + Time.RealDelta);
        }
        else
        {
            _timer -= Time.RealDelta;
            if (_timer < 0)
            {
                _timer = 0;
                Owner.Active = false;
            }
        }
        float progress = _animationTime > 0 ? _timer / _animationTime : 0;
        _transformRect.Alive()?.Owner.LocalScale = new Vector3(_scaleCurve.At(progress));
        _canvasGroup.Alive()?.Alpha = _alphaCurve.At(progress);
    }
}
