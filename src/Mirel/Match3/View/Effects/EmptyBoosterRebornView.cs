namespace Match3.ECS.View;

/// <summary>The flash in which a full bottle turns into its booster.</summary>
public sealed class EmptyBoosterRebornView : Component
{
    private const string USUAL_REBORN = "Flash";
    private const string RAINBOW_REBORN = "RainbowFlash";

    [Authored] private Skeleton _skeleton;

    public void Setup(bool isRainbow)
    {
        _skeleton.Play(isRainbow ? RAINBOW_REBORN : USUAL_REBORN, loop: false);
        _skeleton.Update(0);
    }
}
