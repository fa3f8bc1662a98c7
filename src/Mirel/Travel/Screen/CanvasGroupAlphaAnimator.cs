namespace Mirel.Travel;

/// <summary>Lets the curtain come and go within a second, whatever the game's time does. Who asks last decides which of the two it is.</summary>
public sealed class CanvasGroupAlphaAnimator : Component
{
    private const float _changeTime = 1;

    /// <summary>Beyond 1, so that the curtain is closed a moment before anybody hears of it.</summary>
    private const float _showedAlpha = 1.1f;

    [Authored] private CanvasGroup? _canvasGroup;

    private bool _isChanging;
    private float _changeStep;
    private Action? _onShowed;
    private Action? _onHided;

    public bool IsVisibleOrBecomingVisible { get; private set; } = true;

    public void Show(Action? onShowed)
    {
        _onShowed += onShowed;
        SetAlpha(0);
        Begin(isVisible: true);
    }

    public void Hide(Action? onHided)
    {
        _onHided += onHided;
        Begin(isVisible: false);
    }

    public void ShowImmediately()
    {
        IsVisibleOrBecomingVisible = true;
        SetAlpha(1);
    }

    /// <summary>Called at once while nothing changes.</summary>
    public void AddShowedCallback(Action? onShowed)
    {
        if (_isChanging)
            _onShowed += onShowed;
        else
            onShowed?.Invoke();
    }

    public void CancelCallbacks() => (_onShowed, _onHided) = (null, null);

    protected override void OnFrame()
    {
        if (!_isChanging)
            return;
        _changeStep += Time.RealDelta;
        float part = Math.Min(_changeStep / _changeTime, 1);
        SetAlpha(_showedAlpha * (IsVisibleOrBecomingVisible ? part : 1 - part));
        if (part >= 1)
            Finish();
    }

    private void Begin(bool isVisible) => (IsVisibleOrBecomingVisible, _isChanging, _changeStep) = (isVisible, true, 0);

    private void Finish()
    {
        _isChanging = false;
        var callbacks = IsVisibleOrBecomingVisible ? _onShowed : _onHided;
        if (IsVisibleOrBecomingVisible)
            _onShowed = null;
        else
            _onHided = null;
        callbacks?.Invoke();
    }

    private void SetAlpha(float alpha) => _canvasGroup!.Alpha = Math.Clamp(alpha, 0, 1);
}
