namespace Kernova.UI;

/// <summary>Tells others when the state is entered and left.</summary>
public sealed class CustomStateMachineBehaviour : StateBehaviour
{
    public event Action<AnimatorMoment>? StateEnter;

    public event Action<AnimatorMoment>? StateExit;

    protected override void OnStateEnter(AnimatorMoment state) => StateEnter?.Invoke(state);

    protected override void OnStateExit(AnimatorMoment state) => StateExit?.Invoke(state);
}
