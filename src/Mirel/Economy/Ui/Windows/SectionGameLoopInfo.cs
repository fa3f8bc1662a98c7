using UI.Setup.Info;

namespace UI;

/// <summary>Shows how levels give energy and energy changes the place. It leaves by an animation of its own.</summary>
public sealed class SectionGameLoopInfo : WindowSection<EnergyGameLoopInfo>
{
    private const float BG_FADE_DURATION = 0.5f;
    private const float SoundDelay = 0.4f;
    private const float FadeDelay = 1.5f;
    private const string ANIM_IN = "in";
    private const string ANIM_OUT = "out_animation";
    private const string ANIM_OUT_FADE = "out_fade";

    [Authored] private StateAnimator _animator;

    private bool _canBeClosed;
    private Action? _onAccept;

    public override bool IsSelfAttachable => true;

    public override void InitWith(EnergyGameLoopInfo? setup)
    {
        ShowHideSoundEnabled = false;
        base.InitWith(setup);
        _canBeClosed = false;
        _onAccept += setup?.OnAccept;
        // Shown again while it is open, it comes in again.
        _animator.Reset();
    }

    public override void OnShow()
    {
        base.OnShow();
        AudioManager.PlaySound(SoundEnum.EnergyCycleInfo);
    }

    /// <summary>Bound to the button in the template.</summary>
    public void Play()
    {
        if (!_canBeClosed)
            return;
        Loom.DelayCall(static () => AudioManager.PlaySound(SoundEnum.EnergyCycleInfo), SoundDelay);
        Loom.DelayCall(FadeBackground, FadeDelay);
        Leave(ANIM_OUT);
    }

    public override void OnCloseButtonPressed() => OnBackButtonPressed();

    public override void OnBackButtonPressed()
    {
        if (!_canBeClosed)
            return;
        FadeBackground();
        Leave(ANIM_OUT_FADE);
    }

    public override void Close()
    {
        base.Close();
        Once.Tell(ref _onAccept);
    }

    protected override void OnStart() => _animator.StateLeft += OnStateLeft;

    private void OnStateLeft(string state)
    {
        if (state == ANIM_IN)
            _canBeClosed = true;
        else if (state is ANIM_OUT or ANIM_OUT_FADE)
            Close();
    }

    private void Leave(string state)
    {
        _canBeClosed = false;
        _animator.Play(state);
    }

    private void FadeBackground()
    {
        if (!IsDestroyed)
            Background.Alive()?.UnfadeBackground(BG_FADE_DURATION);
    }
}
