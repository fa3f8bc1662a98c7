namespace Kernova.UI;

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
