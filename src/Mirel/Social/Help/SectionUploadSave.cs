using UI.Setup.Info;

namespace UI;

/// <summary>
/// Can be closed once the save has arrived, or is known not to. When that takes long it goes on without the window. Whoever
/// writes a letter meanwhile isn't kept from anything, and doesn't hear of it afterwards.
/// </summary>
public sealed class SectionUploadSave : WindowSection<UploadSave>, IUploadWindow
{
    private const float LongestWait = 5;

    [Authored] private Text _text;
    [Authored] private UIButtonHolder _acceptButtonHolder;
    [Authored] private SceneObject? _waitingAnimation;
    [Authored] private AnimatedCheckMark? _doneMark;

    private Action? _action;
    private bool _isComplete;
    private bool _hasWaited;

    protected override bool IsCanClose => _isComplete || _hasWaited;

    public override void InitWith(UploadSave? setup)
    {
        base.InitWith(setup);
        SetHeaderText(setup?.WindowTitle ?? "");
        (_action, _isComplete, _hasWaited) = (setup?.ContinueAction, false, false);
        _text.Value = Localization.String("mobile.upload_save.title");
        _acceptButtonHolder.GetOrInstantiate()?.InitWith(CloseWindowAnimated, Localization.String("mobile.upload_save.button.text"));
        ShowState();
    }

    public void CompleteUpload()
    {
        _isComplete = true;
        _text.Value = Localization.String("mobile.upload_save.done");
        ShowState();
        _doneMark.Alive()?.Animate(null);
        LeaveWhenCovered();
    }

    public override void OnHide()
    {
        base.OnHide();
        Loom.QueueOnMainThread(LeaveWhenCovered);
    }

    public override void Destroy()
    {
        base.Destroy();
        Once.Tell(ref _action);
    }

    protected override void OnWindowShowAnimationComplete()
    {
        base.OnWindowShowAnimationComplete();
        StartRoutine(LetGo());
    }

    private void LeaveWhenCovered()
    {
        if (_isComplete && !IsDestroyed && !Owner.Active)
            Close();
    }

    private IEnumerator<Wait> LetGo()
    {
        yield return Wait.RealSeconds(LongestWait);
        _hasWaited = true;
        ShowButton();
    }

    private void ShowButton()
    {
        _acceptButtonHolder.GetOrInstantiate()?.Interactable = IsCanClose;
    }

    private void ShowState()
    {
        ShowButton();
        _waitingAnimation.Alive()?.Active = !_isComplete;
        _doneMark.Alive()?.ShowWithoutAnimation(false);
    }
}
