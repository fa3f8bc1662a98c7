namespace Match3.Windows;

/// <summary>Opens the lock of a booster whose time has come. The window waits for it, each time that the lock shows.</summary>
public sealed class BoosterButtonUnlockComponent : Component
{
    private const string OPEN_ANIM_STATE = "open";
    private const float Delay = 0.5f;

    [Authored] private Skeleton _unlockGraphic;

    /// <summary>Comes with the badge once the lock is open.</summary>
    [Authored] private SceneObject _booster;

    [Authored] private UIElementScaledAppearance _counter;

    private SelectBoosterButton ParentButton => Owner.GetInParents<SelectBoosterButton>()!;

    protected override void OnCreated()
    {
        _unlockGraphic.Completed += (_, _) => ShowBooster();
        _counter.AnimationComplete += Complete;
    }

    protected override void OnEnabled()
    {
        _booster.Active = _counter.Owner.Active = false;
        _unlockGraphic.ShowRestPose();
        StartRoutine(Open());
    }

    private IEnumerator<Wait> Open()
    {
        yield return Wait.RealSeconds(Delay);
        AudioManager.PlaySound(SoundEnum.BoosterUnlock);
        _unlockGraphic.Play(OPEN_ANIM_STATE, loop: false);
    }

    private void ShowBooster() => _booster.Active = _counter.Owner.Active = true;

    private void Complete()
    {
        if (IsDestroyed || !Owner.ActiveInTree)
            return;
        var button = ParentButton;
        SaveFacade.Match3.SaveBoosterUnlockState(button.Type);
        button.UpdateState(selected: false);
        SignalsContext.Dispatch(EventEnum.AnimationCompleted, $"open/{button.Type}");
        Owner.GetInParents<SectionMatch3StartLocal>()?.OnBoosterUnlocked();
    }
}
