namespace Kernova.UI;

/// <summary>What stands behind a window: a dark backdrop that fades in and out, a title, a close button. Any of them can be missing.</summary>
public sealed class UIWindowBackground : Component
{
    [Authored] private Text? _title;
    [Authored] private Button? _closeButton;
    [Authored] private Graphic? _backDarkImage;
    [Authored] private float _darkenTime = 0.6f;
    [Authored] private float _maxAlpha = 0.8f;

    /// <summary>That of the window that this one covers. From one to the other the world stays dark.</summary>
    private UIWindowBackground? _below;

    private float _fadeTime;
    private float _timeLeft;
    private float _from;
    private float _to;

    private float Darkness => _backDarkImage.Alive()?.Alpha ?? 0;

    private float DarknessBelow => _below.Alive()?.Darkness ?? 0;

    public void SetActive(bool active) => Owner.Active = active;

    /// <summary>The only thing that the close button does from now on.</summary>
    public void SetDelegate(Action? action)
    {
        if (action is null || _closeButton.Alive() is not { } button)
            return;
        button.Click.Clear();
        button.Click.Add(action);
    }

    public void FadeBackground()
    {
        _below = Game.Current.Scenes.FindAll<UIWindowBackground>().Find(shown => shown != this);
        StartFade(DarknessBelow, _maxAlpha, _darkenTime);
    }

    public void UnfadeBackground(float unfadeTime) => StartFade(Darkness, DarknessBelow, unfadeTime);

    public void ToggleFadingImmediate(bool isFaded)
    {
        _timeLeft = 0;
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
        SetAlpha(float.Lerp(_to, _from, _timeLeft / _fadeTime));
    }

    private void StartFade(float from, float to, float time)
    {
        (_from, _to, _fadeTime, _timeLeft) = (from, to, time, time);
        SetAlpha(time > 0 ? from : to);
    }

    private void SetAlpha(float alpha)
    {
        _backDarkImage.Alive()?.Alpha = alpha;
    }
}
