namespace Match3.ECS.View;

/// <summary>What a hit has knocked off a box.</summary>
public sealed class BoxBreakView : Component, IBreakView
{
    private const string HIT_ANIMATION = "hit_";

    [Authored] private Skeleton _skeleton;

    public void SetBreakLives(int lives) => _skeleton.Play($"{HIT_ANIMATION}{lives + 1}", loop: false);
}

/// <summary>Thick amber splinters in another colour.</summary>
public sealed class AmberBreakView : Component, IBreakView
{
    private const string SPLASH_AMBER = "splash_amber", SPLASH_PURPLE = "splash_purple";
    private const int ThickLives = 3;

    [Authored] private Skeleton _skeleton;

    public void SetBreakLives(int lives) => _skeleton.Play(lives < ThickLives ? SPLASH_AMBER : SPLASH_PURPLE, loop: false);
}
