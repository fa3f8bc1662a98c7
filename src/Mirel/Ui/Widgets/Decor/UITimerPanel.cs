/*
 * Shows a time text in a normal or a warning look and lets an animator bring the panel in and out.
 * The text itself comes from the caller; nothing here counts the time that is shown. Hiding only
 * sets a state on the animator, so the panel's object stays active and OnFrame goes on running. A
 * separate countdown, begun by StartAutoHiding, ends in the same HideTimerPanel call.
 */
namespace Kernova.UI;

/// <summary>Shows how much time is left. <see cref="CountdownTimer"/> drives it, or its owner by hand.</summary>
public sealed class UITimerPanel : Component
{
    private const string Shown = "Show";
    private const float LeastFontSize = 10;

    [Authored] private Color _normalColor = new(1, 1, 0);
    [Authored] private Color _warningColor = new(1, 0, 0);

    /// <summary>Seconds for which a panel shows that hides by itself.</summary>
    [Authored] private float _autoHidingTime = 30;
    [Authored] private Text? _timerText;
    [Authored] private StateAnimator? _currentAnimator;
    [Authored] private Image? _skinImage;

    /// <summary>Takes the place of the usual skin near the end.</summary>
    [Authored] private Sprite? _warningSkin;

    private Sprite? _normalSkin;
    /// <summary>
    /// Stays true after the panel has hidden itself, so that OnEnabled can begin a full countdown
    /// again. StopAutoHiding clears it.
    /// </summary>
    private bool _autoHiding;
    private float _autoHidingTimer;

    public void SetText(string text)
    {
        _timerText.Alive()?.Value = text;
    }

    public void SetTextColor(Color color)
    {
        _timerText.Alive()?.Color = color;
    }

    public void ApplyNormalColor()
    {
        SetTextColor(_normalColor);
        ShowSkin(isWarning: false);
    }

    public void ApplyWarningColor()
    {
        SetTextColor(_warningColor);
        ShowSkin(isWarning: true);
    }

    /// <summary>From the next use on.</summary>
    public void SetNormalColor(Color color) => _normalColor = color;

    /// <inheritdoc cref="SetNormalColor"/>
    public void SetWarningColor(Color color) => _warningColor = color;

    /// <summary>
    /// Writes the same two values as SetMaxFontSize, so the later of the two calls wins.
    /// </summary>
    public void SetCustomFontSize(int size)
    {
        if (_timerText.Alive() is { } label)
            (label.Size, label.SmallestSize) = (size, 0);
    }

    public void SetMaxFontSize(int size)
    {
        if (_timerText.Alive() is { } label)
            (label.Size, label.SmallestSize) = (size, LeastFontSize);
    }

    /// <summary>
    /// Also becomes the skin to which ApplyNormalColor returns. If the warning skin is on show, it
    /// is replaced at once.
    /// </summary>
    public void SetSkin(Sprite sprite)
    {
        _normalSkin = sprite;
        _skinImage.Alive()?.Sprite = sprite;
    }

    public void ToggleAnimation(bool isAnimated)
    {
        _currentAnimator.Alive()?.Enabled = isAnimated;
    }

    public void ShowTimerPanel() => SetShown(true);

    public void HideTimerPanel() => SetShown(false);

    public void StartAutoHiding() => (_autoHiding, _autoHidingTimer) = (true, _autoHidingTime);

    /// <summary>It shows again and stays.</summary>
    public void StopAutoHiding()
    {
        if (!_autoHiding)
            return;
        (_autoHiding, _autoHidingTimer) = (false, 0);
        ShowTimerPanel();
    }

    /// <summary>
    /// The stored colours are first applied here, so a warning look set before the start is
    /// overwritten.
    /// </summary>
    protected override void OnStart()
    {
        ApplyNormalColor();
        ShowTimerPanel();
    }

    protected override void OnEnabled()
    {
        if (_autoHiding)
            StartAutoHiding();
    }

    protected override void OnFrame()
    {
        // Zero or less means that no countdown runs, which also keeps the hiding to a single call:
        // 0.01 left and a frame of 0.02 give -0.01, the panel hides, and the next frame stops
        // here. An authored time of 0 therefore never hides it.
        if (_autoHidingTimer <= 0)
            return;
        _autoHidingTimer -= Time.Delta;
        if (_autoHidingTimer <= 0)
            HideTimerPanel();
    }

    private void ShowSkin(bool isWarning)
    {
        if (_warningSkin is null || _skinImage.Alive() is not { } skin)
            return;
        // The image's own sprite is remembered before the first change; without this there would
        // be no way back from the warning skin. A sprite given by SetSkin is kept.
        _normalSkin ??= skin.Sprite;
        skin.Sprite = isWarning ? _warningSkin : _normalSkin;
    }

    private void SetShown(bool isShown)
    {
        // With the animator switched off by ToggleAnimation, showing and hiding do nothing.
        if (_currentAnimator.Alive() is { Enabled: true } animator)
            animator.Set(Shown, isShown);
    }
}
