using Engine;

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

/// <summary>Tells others when the state is entered and left.</summary>
public sealed class CustomStateMachineBehaviour : StateBehaviour
{
    public event Action<AnimatorMoment>? StateEnter;

    public event Action<AnimatorMoment>? StateExit;

    protected override void OnStateEnter(AnimatorMoment state) => StateEnter?.Invoke(state);

    protected override void OnStateExit(AnimatorMoment state) => StateExit?.Invoke(state);
}

/// <summary>Plays an animation of the skeleton on its object when the state is entered.</summary>
public sealed class SkeletonAnimationScript : StateBehaviour
{
    [Authored] private string _animationName = "";
    [Authored] private float _speed = 1;
    [Authored] private bool _looping;

    protected override void OnStateEnter(AnimatorMoment state)
    {
        if (Get<Skeleton>()?.Play(_animationName, _looping) is { } playback)
            playback.Speed = _speed;
    }
}

/// <summary>Lets a skeleton stand still after a while of real time.</summary>
public sealed class FreezeSkeletonAnimation : Component
{
    /// <summary>In seconds.</summary>
    [Authored]
    public float Timeout { get; set; }

    protected override void OnStart() => StartRoutine(Freeze());

    private IEnumerator<Wait> Freeze()
    {
        if (Timeout > 0)
            yield return Wait.RealSeconds(Timeout);
        if (Owner.GetInChildren<Skeleton>() is { } skeleton)
            skeleton.IsFrozen = true;
    }
}
