namespace Match3.ECS.View;

/// <summary>Lets a skeleton start anew each time its view is taken out again.</summary>
public sealed class SpineView : Component
{
    [Authored] private bool _resetOnEnable;

    private bool _isStarted;

    protected override void OnStart() => _isStarted = true;

    protected override void OnEnabled()
    {
        if (!_resetOnEnable || !_isStarted || Owner.GetInChildren<Skeleton>() is not { } skeleton)
            return;
        skeleton.Clear();
        skeleton.Play(skeleton.Animation, loop: false);
        skeleton.Update(0);
    }
}
