using Engine;
using Match3.Infrastructure;

namespace Match3.ECS.View;

/// <summary>A rainbow gathers its strength, throws its rays and vanishes.</summary>
public sealed class RainbowExplosionView : Component
{
    private const string EXPLOSION_ANIMATION_NAME = "explosion";

    // The sounds begin a little before what they belong to.
    private const float _soundRainbowExplosionCorrection = 0.225f;
    private const float _soundProjectileExplosionCorrection = 0.07f;

    [Authored] private Skeleton _spineAnimation;

    public void Init() => StartRoutine(Explode());

    private IEnumerator<Wait> Explode()
    {
        var settings = Configuration.Settings;
        _spineAnimation.Play(EXPLOSION_ANIMATION_NAME, loop: false);
        BoardSounds.Play(M3SoundEnum.RainbowActivation);
        yield return Wait.Seconds(settings.RainbowItemsTotalExplosionTime - _soundRainbowExplosionCorrection);
        BoardSounds.Play(M3SoundEnum.RainbowExplosion);
        yield return Wait.Seconds(settings.RainbowProjectileFlyDuration + _soundRainbowExplosionCorrection - _soundProjectileExplosionCorrection);
        BoardSounds.Play(M3SoundEnum.RainbowProjectileExplosion);
        Owner.Destroy();
    }
}
