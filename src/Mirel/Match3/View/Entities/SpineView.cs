namespace Match3.ECS.View;

/// <summary>Lets a skeleton start anew each time its view is taken out again.</summary>
public sealed class SpineView : Component
{
    [Authored] private bool _resetOnEnable;

    private Skeleton? _skeletonAnimation;

    protected override void OnStart() => _skeletonAnimation = Owner.GetInChildren<Skeleton>();

    protected override void OnEnabled()
    {
        if (!_resetOnEnable || _skeletonAnimation.Alive() is not { } skeleton || skeleton.PlaybackOf(0)?.Clip.Name is not { } animation)
            return;
        skeleton.Clear();
        skeleton.Play(animation, loop: false);
        skeleton.Update(0);
    }
}
