namespace Match3.ECS.View;

/// <summary>A rainbow gathers its strength, throws its rays and vanishes.</summary>
public sealed class RainbowExplosionView : Component
{
    private const string EXPLOSION_ANIMATION_NAME = "explosion";

    // The sounds begin a little before what they belong to.
    private const float _soundRainbowExplosionCorrection = 0.225f;
    private const float _soundProjectileExplosionCorrection = 0.07f;

    [Authored] private Skeleton _spineAnimation;

    /// <summary>Also goes on when a window hides the board for a moment.</summary>
    public void Init()
    {
        var settings = Configuration.Settings;
        float explosion = settings.RainbowItemsTotalExplosionTime;
        _spineAnimation.Play(EXPLOSION_ANIMATION_NAME, loop: false);
        BoardSounds.Play(M3SoundEnum.RainbowActivation);
        Tween.Delay(explosion - _soundRainbowExplosionCorrection, Owner).Then(static () => BoardSounds.Play(M3SoundEnum.RainbowExplosion));
        Tween.Delay(explosion + settings.RainbowProjectileFlyDuration - _soundProjectileExplosionCorrection, Owner).Then(End);
    }

    private void End()
    {
        BoardSounds.Play(M3SoundEnum.RainbowProjectileExplosion);
        Owner.Destroy();
    }
}
