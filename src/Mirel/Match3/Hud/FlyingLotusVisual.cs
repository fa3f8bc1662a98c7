namespace Match3.Hud;

/// <summary>A lotus that was freed: it leaps up, and turns as it flies to its counter.</summary>
public sealed class FlyingLotusVisual : Component
{
    private const string ANIMATION_START = "start";
    private const string ANIMATION_ROTATE = "rotate";

    [Authored] private Skeleton _lotus;

    protected override void OnStart()
    {
        _lotus.Completed += static (lotus, playback) =>
        {
            if (playback.Clip.Name == ANIMATION_START)
                lotus.Play(ANIMATION_ROTATE, loop: true);
        };
        _lotus.Play(ANIMATION_START, loop: false);
    }
}
