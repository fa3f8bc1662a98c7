namespace Kernova.UI;

/// <summary>Fades its object in and out on real time, also from the middle of the other way.</summary>
public sealed class ShowWithAlpha : Component
{
    [Authored] private float _animationTime = 0.12f;
    [Authored] private bool _isShownAtStart;

    private State _state = State.Hidden;
    private float _timeInState;
    private IFaded? _faded;

    public enum State
    {
        Showing = 0,
        Shown = 1,
        Hiding = 2,
        Hidden = 3,
    }

    public Action? OnFullyShown { get; set; }

    public Action? OnFullyHidden { get; set; }

    public bool IsFullyShown => _state == State.Shown;

    public bool IsFullyHidden => _state == State.Hidden;

    private float Progress => _animationTime > 0 ? Math.Clamp(_timeInState / _animationTime, 0, 1) : 1;

    public void Show() => SetState(State.Showing);

    public void Hide() => SetState(State.Hiding);

    protected override void OnStart()
    {
        _faded = Get<CanvasGroup>() ?? (IFaded?)Get<Image>();
        // Somebody may have asked for something else before the first frame.
        if (_state == State.Hidden)
            SetState(_isShownAtStart ? State.Shown : State.Hidden, 0);
    }

    protected override void OnFrame()
    {
        if (_state is State.Shown or State.Hidden)
            return;
        _timeInState += Time.RealDelta;
        if (_timeInState >= _animationTime)
            SetState(_state == State.Showing ? State.Shown : State.Hidden, 0);
        else
            ApplyAlpha();
    }

    private void SetState(State state)
    {
        bool turnsBack = _state is State.Showing or State.Hiding;
        bool isThere = state == State.Hiding ? _state == State.Hidden : _state == State.Shown;
        if (state != _state && !isThere)
            SetState(state, turnsBack ? Math.Max(0, _animationTime - _timeInState) : 0);
    }

    private void SetState(State state, float time)
    {
        (_state, _timeInState) = (state, time);
        ApplyAlpha();
        if (state == State.Hidden)
            OnFullyHidden?.Invoke();
        else if (state == State.Shown)
            OnFullyShown?.Invoke();
    }

    private void ApplyAlpha()
    {
        _faded?.Alpha = _state switch
        {
            State.Showing => Progress,
            State.Hiding => 1 - Progress,
            State.Shown => 1,
            _ => 0,
        };
    }
}
