namespace Mirel.Location;

/// <summary>What a tap has led to. The names are triggers of the mark's animator.</summary>
public enum TapAnimationEnum
{
    simple = 0,
    useful = 1,
    collecting = 2,
}

/// <summary>Marks the place that the player has tapped.</summary>
public sealed class TapAnimationManager : Singleton<TapAnimationManager>
{
    private const string RESOURCE_NAME = "Animation/FX/TapAnimator";

    /// <summary>Before all objects.</summary>
    private const float MarkZ = -0.1f;

    private static readonly SoundEnum[] _groundSounds = [SoundEnum.FloorClick, SoundEnum.FloorClick2, SoundEnum.FloorClick3];

    private StateAnimator? _animator;
    private int _groundTaps;

    private StateAnimator TapAnimator => _animator.Alive() ?? (_animator = Create());

    public void Play(TapAnimationEnum tap, Vector3 position)
    {
        var mark = TapAnimator.Owner;
        mark.Active = false;
        mark.LocalPosition = position with { Z = MarkZ };
        mark.Active = true;
        TapAnimator.SetTrigger(tap.ToString());
        AudioManager.PlaySound(tap == TapAnimationEnum.useful ? SoundEnum.ItemClick : _groundSounds[_groundTaps++ % _groundSounds.Length]);
    }

    private static StateAnimator Create()
    {
        var mark = Assets.Get<SceneObject>(RESOURCE_NAME)!.Copy();
        Game.Current.Scenes.Keep(mark);
        return mark.Get<StateAnimator>()!;
    }
}
