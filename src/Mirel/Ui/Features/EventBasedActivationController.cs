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
        if (settings.CompletionEvents is { Count: > 0 } completion && Await(completion, _completionEventChecker, Finish))
        {
            _isFinished = true;
            return;
        }
        if (Await(settings.ActivationEvents ?? [], _activationEventChecker, Start))
            Start();
    }

    public bool IsActive => _isStarted && !_isFinished;

    public void LockStateNotify() => _onLockChanged?.Invoke(IsActive);

    public void CleanUp()
    {
        _activationEventChecker.CleanUp();
        _completionEventChecker.CleanUp();
    }

    /// <returns>Whether all hold now, so that there is nothing to wait for.</returns>
    private static bool Await(List<TokenEvent> conditions, EventChecker checker, Action onMet)
    {
        var left = conditions.CloneList();
        ChangeEventContext.CheckActivationEvent(left);
        if (left.Count > 0)
            checker.Init(left, onMet);
        return left.Count == 0;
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
