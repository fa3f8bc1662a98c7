namespace Kernova.UI;

/// <summary>What stands behind a window: a dark backdrop that fades in and out, a title, a close button. Any of them can be missing.</summary>
public sealed class UIWindowBackground : Component
{
    private enum FadeState
    {
        Idle = 0,
        Fading = 1,
        Unfading = 2,
    }

    [Authored] private Text? _title;
    [Authored] private Button? _closeButton;
    [Authored] private Graphic? _backDarkImage;
    [Authored] private float _darkenTime = 0.6f;
    [Authored] private float _maxAlpha = 0.8f;

    private float _fadeTime;
    private float _timeLeft;
    private FadeState _fadeState;

    public void SetActive(bool active) => Owner.Active = active;

    /// <summary>The only thing that the close button does from now on.</summary>
    public void SetDelegate(Action? action)
    {
        if (action is null || _closeButton.Alive() is not { } button)
            return;
        button.Click.Clear();
        button.Click.Add(action);
    }

    public void FadeBackground() => StartFade(FadeState.Fading, _darkenTime);

    public void UnfadeBackground(float unfadeTime) => StartFade(FadeState.Unfading, unfadeTime);

    public void ToggleFadingImmediate(bool isFaded)
    {
        (_timeLeft, _fadeState) = (0, FadeState.Idle);
        SetAlpha(isFaded ? _maxAlpha : 0);
    }

    public void SetCloseButton(bool visible)
    {
        _closeButton.Alive()?.Owner.Active = visible;
    }

    public void SetHeader(string text)
    {
        _title.Alive()?.Value = text;
    }

    public void EnableHeader(bool visible)
    {
        _title.Alive()?.Owner.Active = visible;
    }

    protected override void OnLateFrame()
    {
        if (_timeLeft <= 0)
            return;
        _timeLeft = MathF.Max(0, _timeLeft - Time.RealDelta);
        float left = _timeLeft / _fadeTime;
        SetAlpha((_fadeState == FadeState.Fading ? 1 - left : left) * _maxAlpha);
        if (_timeLeft == 0)
            _fadeState = FadeState.Idle;
    }

    private void StartFade(FadeState state, float time)
    {
        (_fadeState, _fadeTime, _timeLeft) = (state, time, time);
        SetAlpha(state == FadeState.Unfading ? _maxAlpha : 0);
    }

    private void SetAlpha(float alpha)
    {
        _backDarkImage.Alive()?.Alpha = alpha;
    }
}
