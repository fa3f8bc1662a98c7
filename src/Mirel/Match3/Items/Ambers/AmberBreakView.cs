namespace Match3.ECS.View;

/// <summary>Thick amber splinters in another colour.</summary>
public sealed class AmberBreakView : Component, IBreakView
{
    private const string SPLASH_AMBER = "splash_amber", SPLASH_PURPLE = "splash_purple";
    private const int ThickLives = 3;

    [Authored] private Skeleton _skeleton;

    public void SetBreakLives(int lives) => _skeleton.Play(lives < ThickLives ? SPLASH_AMBER : SPLASH_PURPLE, loop: false);
}
