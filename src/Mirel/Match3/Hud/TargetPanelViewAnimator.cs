namespace Match3.Hud;

/// <summary>Lets a panel pop in and out.</summary>
public sealed class TargetPanelViewAnimator : Component
{
    [Authored] private Curve _showingCurve = PopIn.Scale;

    /// <summary>In seconds.</summary>
    [Authored] private float _animationTime = 0.4f;

    private bool _isShow;
    private float _timer;
    private double _prevTime;

    /// <summary>A panel that is there already, as in the next attempt at a level, pops in anew.</summary>
    public void Show()
    {
        Owner.Active = true;
        (_isShow, _timer, _prevTime) = (true, 0, Time.RealNow);
        Draw();
    }

    public void Hide() => _isShow = false;

    protected override void OnFrame()
    {
        float delta = (float)(Time.RealNow - _prevTime);
        _prevTime = Time.RealNow;
        if (_isShow && _timer < _animationTime)
        {
            _timer = MathF.Min(_animationTime, _timer + delta);
            Draw();
        }
        else if (!_isShow && _timer > 0)
        {
            _timer = MathF.Max(0, _timer - delta);
            Owner.Active = _timer > 0;
            Draw();
        }
    }

    private void Draw()
    {
        float scale = _showingCurve.At(_timer / _animationTime);
        Owner.LocalScale = new Vector3(scale, scale, 1);
    }
}
