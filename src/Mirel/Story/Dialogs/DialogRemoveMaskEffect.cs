namespace Mirel.Story;

/// <summary>Ilvie takes somebody's mask off: she casts, the person on the right shows who it is, and the mask flies away.</summary>
public sealed class DialogRemoveMaskEffect : Component
{
    private const string NAME = "remove_mask";
    private const string ANIM_ILVIE_CAST = "cast";
    private const string ANIM_ILVIE_IDLE_BEFORE_CAST = "idle_before_cast";
    private const string ANIM_ILVIE_IDLE_AFTER_CAST = "idle_after_cast";
    private const float FarewellTime = 0.3f;
    private const float MaskLifeAfterEffect = 2;

    [Authored] private SceneObject _effectPanel;
    [Authored] private Skeleton _animatedIlvie;

    /// <summary>Hides how the person changes.</summary>
    [Authored] private SceneObject _characterEffect;
    [Authored] private FlyingMask _mask;
    [Authored] private SceneObject _maskTarget;

    private Routine? _sequence;
    private FlyingMask? _flyingMask;

    /// <param name="animateDialog">Moves panel and guide.</param>
    public void Play(CutsceneDialogEffectData data, DialogCharacter rightCharacter, Action<AnimatedDialog.DialogState> animateDialog, Action onComplete)
    {
        Clear();
        Owner.Active = _effectPanel.Active = true;
        _sequence = StartRoutine(Show(data, rightCharacter, animateDialog, onComplete));
    }

    /// <summary>Ends it where it is. Nobody is told.</summary>
    public void Clear()
    {
        if (_sequence is null)
            return;
        _sequence.Stop();
        _animatedIlvie.Completed -= OnCast;
        _sequence = null;
        AudioManager.Instance.MuteMusic(false);
        _flyingMask.Alive()?.Owner.Destroy();
        _characterEffect.Active = _effectPanel.Active = false;
    }

    private IEnumerator<Wait> Show(
        CutsceneDialogEffectData data, DialogCharacter rightCharacter, Action<AnimatedDialog.DialogState> animateDialog, Action onComplete)
    {
        _animatedIlvie.Play(ANIM_ILVIE_IDLE_BEFORE_CAST, loop: true);
        animateDialog(AnimatedDialog.DialogState.ShowAnimatedIlvie);
        animateDialog(AnimatedDialog.DialogState.HideText);
        var mask = _flyingMask = _mask.Copy(_mask.Owner.Parent);
        mask.Owner.Active = true;
        yield return Wait.RealSeconds(0.5f);

        AudioManager.Instance.MuteMusic(true);
        AudioManager.PlaySound(SoundEnum.MaskRemove);
        _characterEffect.Active = true;
        yield return Wait.RealSeconds(1);

        rightCharacter.SetAnimated(data.RightPerson?.NameKey ?? "", isActive: true, isSudden: true);
        _animatedIlvie.Play(ANIM_ILVIE_CAST, loop: false);
        _animatedIlvie.Completed += OnCast;
        mask.Appear(data.EffectName.Length > NAME.Length ? data.EffectName[(NAME.Length + 1)..] : "");
        yield return Wait.RealSeconds(1.15f);

        mask.Capture();
        yield return Wait.RealSeconds(0.5f);

        var target = _maskTarget.Position;
        mask.FlyAway(new Vector2(target.X, target.Y));
        AudioManager.Instance.MuteMusic(false);
        yield return Wait.RealSeconds(2);

        Tween.Delay(MaskLifeAfterEffect, mask).InRealTime().Then(mask.Owner.Destroy);
        animateDialog(AnimatedDialog.DialogState.HideAnimatedIlvie);
        yield return Wait.RealSeconds(FarewellTime);

        _sequence = null;
        _characterEffect.Active = false;
        onComplete();
    }

    private void OnCast(Skeleton ilvie, Playback playback)
    {
        ilvie.Completed -= OnCast;
        ilvie.Play(ANIM_ILVIE_IDLE_AFTER_CAST, loop: true);
    }
}
