namespace Match3.ECS.View;

/// <summary>What a hit has knocked off a box.</summary>
public sealed class BoxBreakView : Component, IBreakView
{
    private const string HIT_ANIMATION = "hit_";

    [Authored] private Skeleton _skeleton;

    public void SetBreakLives(int lives) => _skeleton.Play($"{HIT_ANIMATION}{lives + 1}", loop: false);
}
