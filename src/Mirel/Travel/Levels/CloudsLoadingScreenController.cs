namespace Match3;

/// <summary>Clouds drift together over the screen, and apart again.</summary>
public sealed class CloudsLoadingScreenController : Component, ILoadingScreen
{
    [Authored] private StateAnimator? _cloudsAnimator;

    /// <summary>The word that shows while the clouds are closed.</summary>
    [Authored] private SceneObject? _loadingTab;

    public bool IsPrepared => false;

    public void Prepare() { }

    public void Unprepare(Action? onUnprepared) => onUnprepared?.Invoke();

    public void ShowTips(Action? onShowed) => Show(onShowed);

    public void Show(Action? onShowed)
    {
        Owner.Active = true;
        _loadingTab!.Active = false;
        Loom.QueueOnMainThread(SetAnimationTrigger("Start", "Idle_Clouds", () =>
        {
            _loadingTab.Active = true;
            onShowed?.Invoke();
        }));
    }

    public void Hide(Action? onHided) => Loom.CallInNextFrame(() =>
    {
        _loadingTab!.Active = false;
        Loom.QueueOnMainThread(SetAnimationTrigger("Finish", "Idle_Free", () =>
        {
            Owner.Active = false;
            onHided?.Invoke();
        }));
    });

    private IEnumerator<Wait> SetAnimationTrigger(string trigger, string completeState, Action onComplete)
    {
        AudioManager.GetInstance()?.PlaySound("clouds");
        _cloudsAnimator!.SetTrigger(trigger);
        yield return Wait.Until(() => _cloudsAnimator.State == completeState);
        Loom.QueueOnMainThread(onComplete);
    }
}
