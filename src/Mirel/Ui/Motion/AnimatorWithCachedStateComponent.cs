namespace Kernova.UI;

/// <summary>Remembers the state of its object's animator, and a trigger that came too early, while the object is switched off.</summary>
[Requires(typeof(StateAnimator))]
public sealed class AnimatorWithCachedStateComponent : Component
{
    [Authored] private float _minRoutineDelay = 0.1f;
    [Authored] private float _routineDelay = 1;

    private string? _cachedTrigger;
    private AnimatorMoment _cachedAnimState;
    private Routine? _triggerRoutine;

    [AlwaysAlive]
    private StateAnimator? Animator => Get<StateAnimator>();

    /// <summary>The trigger is kept until it has been set after a short while, or, immediately, until the next one.</summary>
    public void ActivateTrigger(string trigger, bool immediately)
    {
        _cachedTrigger = trigger;
        if (Animator is not { IsRunning: true } animator)
            return;
        if (immediately)
            animator.SetTrigger(trigger);
        else
            StartTrigger(_minRoutineDelay);
    }

    public void DropCache()
    {
        ClearAnimatorState();
        _cachedTrigger = null;
        StopTriggerRoutine();
    }

    public void ClearAnimatorState() => _cachedAnimState = default;

    public void StopTriggerRoutine()
    {
        _triggerRoutine?.Stop();
        _triggerRoutine = null;
    }

    protected override void OnEnabled()
    {
        if (_cachedAnimState.State is not null)
            Animator?.Play(_cachedAnimState);
        if (_cachedTrigger is not null)
            StartTrigger(_routineDelay);
    }

    protected override void OnLateFrame()
    {
        if (Animator is { } animator)
            _cachedAnimState = animator.Moment;
    }

    protected override void OnDisabled() => StopTriggerRoutine();

    private void StartTrigger(float delay)
    {
        StopTriggerRoutine();
        _triggerRoutine = StartRoutine(SetLater(delay));
    }

    private IEnumerator<Wait> SetLater(float delay)
    {
        yield return Wait.Seconds(delay);
        if (_cachedTrigger is { } trigger)
            ActivateTrigger(trigger, immediately: true);
        _cachedTrigger = null;
    }
}
