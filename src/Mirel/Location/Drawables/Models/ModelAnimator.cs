namespace Mirel.Location.Drawables;

/// <summary>What a model does in one of its states.</summary>
public sealed class ModelAnimationState
{
    public string StateName = "";

    /// <summary>The trigger that leads into the state; empty for standing still.</summary>
    public string StartAnimation = "";

    /// <summary>Animations that look different in this state.</summary>
    public List<AnimationOverride> AnimationOverrides = [];
}

public sealed class AnimationOverride
{
    public CharacterAnimation Animation;

    /// <summary>The trigger that serves in its place.</summary>
    public string AnimationKey = "";
}

/// <summary>Moves a model by the triggers of its animator.</summary>
public sealed class ModelAnimator : Component
{
    private const string IDLE_TRIGGER = "idle";
    private const string WALK_TRIGGER = "walk";

    /// <summary>The first one begins, unless another is asked for.</summary>
    [Authored] private List<ModelAnimationState> _animationStates = [];

    private string _currentState = "";

    [Authored]
    [AlwaysAlive]
    public StateAnimator? Animator { get => field.Alive() ?? (field = Owner.GetInChildren<StateAnimator>()); set; }

    public void Animate(string trigger)
    {
        Animator?.ResetTrigger(IDLE_TRIGGER);
        Animator?.ResetTrigger(WALK_TRIGGER);
        Animator?.SetTrigger(trigger);
    }

    public void Animate(CharacterAnimation animation)
    {
        string? key = Find(_currentState)?.AnimationOverrides.Find(other => other.Animation == animation)?.AnimationKey;
        Animate(key.IsFilled() ? key : animation.ToString());
    }

    /// <returns>False when the model has no such state.</returns>
    public bool TrySetState(string state)
    {
        if (Find(state) is not { } found)
            return false;
        _currentState = state;
        if (found.StartAnimation.IsFilled())
            Animate(found.StartAnimation);
        else
            Animate(CharacterAnimation.idle);
        return true;
    }

    protected override void OnStart()
    {
        Animator?.KeepsState = true;
        TrySetState(_currentState.IsFilled() ? _currentState : _animationStates.FirstOrDefault()?.StateName ?? "");
    }

    private ModelAnimationState? Find(string state) => _animationStates.Find(candidate => candidate.StateName == state);
}
