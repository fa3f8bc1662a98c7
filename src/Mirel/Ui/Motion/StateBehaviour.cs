namespace Kernova.UI;

/// <summary>Watches one state of the animator on its object.</summary>
[Requires(typeof(StateAnimator))]
public abstract class StateBehaviour : Component
{
    /// <summary>Empty for every state.</summary>
    [Authored]
    public string State { get; set; } = "";

    [AlwaysAlive]
    protected StateAnimator? Animator => Get<StateAnimator>();

    protected override void OnEnabled()
    {
        if (Animator is not { } animator)
            return;
        animator.StateEntered += Enter;
        animator.StateLeft += Leave;
    }

    protected override void OnDisabled()
    {
        if (Animator is not { } animator)
            return;
        animator.StateEntered -= Enter;
        animator.StateLeft -= Leave;
    }

    protected virtual void OnStateEnter(AnimatorMoment state) { }

    protected virtual void OnStateExit(AnimatorMoment state) { }

    private void Enter(string state)
    {
        if (IsWatched(state))
            OnStateEnter(Animator!.Moment);
    }

    private void Leave(string state)
    {
        if (IsWatched(state))
            OnStateExit(new AnimatorMoment(state, Animator!.NormalizedTime));
    }

    private bool IsWatched(string state) => State.Length == 0 || State == state;
}
