namespace Events;

/// <summary>Follows one feature: locked, then unlocked by its activation events, then locked for good by its completion events.</summary>
public sealed class EventBasedActivationController : ICleanUpabble
{
    private readonly EventChecker _activationEventChecker = new();
    private readonly EventChecker _completionEventChecker = new();
    private readonly Action<bool>? _onLockChanged;
    private bool _isStarted;
    private bool _isFinished;

    /// <param name="onLockChanged">Gets true when it is unlocked; already now, if it is.</param>
    public EventBasedActivationController(TokenMainUiFeatures settings, Action<bool>? onLockChanged)
    {
        _onLockChanged = onLockChanged;
        if (settings.CompletionEvents is { Count: > 0 } completion)
        {
            var left = ChangeEventContext.FindUnmet(completion);
            _isFinished = left.Count == 0;
            if (_isFinished)
                return;
            _completionEventChecker.Init(left, Finish);
        }
        _activationEventChecker.CallWhenMet(settings.ActivationEvents, Start);
    }

    public bool IsActive => _isStarted && !_isFinished;

    public void LockStateNotify() => _onLockChanged?.Invoke(IsActive);

    public void CleanUp()
    {
        _activationEventChecker.CleanUp();
        _completionEventChecker.CleanUp();
    }

    private void Start()
    {
        _isStarted = true;
        LockStateNotify();
    }

    private void Finish()
    {
        _isFinished = true;
        _activationEventChecker.CleanUp();
        LockStateNotify();
    }
}
