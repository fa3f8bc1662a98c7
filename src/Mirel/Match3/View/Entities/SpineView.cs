namespace Match3.ECS.View;

/// <summary>Lets a skeleton start anew each time its view is taken out again.</summary>
public sealed class SpineView : Component
{
    [Authored] private bool _resetOnEnable;

    private Skeleton? _skeletonAnimation;

    protected override void OnStart() => _skeletonAnimation = Owner.GetInChildren<Skeleton>();

    protected override void OnEnabled()
    {
        if (!_resetOnEnable || _skeletonAnimation.Alive() is not { } skeleton)
            return;
        skeleton.Clear();
        skeleton.Play(skeleton.Animation, loop: false);
        skeleton.Update(0);
    }
}
