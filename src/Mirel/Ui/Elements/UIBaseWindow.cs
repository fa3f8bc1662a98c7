using Kernova.UI.Setup;
using UI.Setup;

namespace Kernova.UI;

/// <summary>What the stack of windows needs of one.</summary>
public interface IBaseWindow
{
    /// <summary>Otherwise it is not opened at all.</summary>
    bool IsAvailable { get; }

    bool IsReusable { get; }

    /// <summary>Showing it again while it is open shows it in its place.</summary>
    bool IsSelfAttachable { get; }

    bool IsClosedOnLoadingScene { get; set; }

    string KeyName { get; }

    bool IsDestroyed { get; }

    /// <summary>It is the top one now.</summary>
    void OnShow();

    /// <summary>Another window covers it, or it goes.</summary>
    void OnHide();

    void Show();

    void Close();

    /// <summary>What is left of its farewell happens now.</summary>
    void CompleteClosing();

    void OnCloseButtonPressed();

    void OnBackButtonPressed();

    void Destroy();
}

/// <summary>Bubbles in the world show beside it as well.</summary>
public interface ITalkWindow;

/// <summary>A plain window. It puts itself on the stack when shown and leaves it when closed.</summary>
public abstract class UIBaseWindow<TSetup> : UISetupable<TSetup>, IBaseWindow where TSetup : AbstractWindow
{
    /// <summary>Since it was shown. What goes slowly is heard when it begins to go.</summary>
    private bool _isClosingHeard;

    public virtual bool IsAvailable => true;

    public virtual bool IsSelfAttachable => false;

    public virtual bool IsClosedOnLoadingScene { get; set; }

    [Authored]
    protected UIWindowBackground? Background { get; set; }

    [Authored]
    protected Button? ButtonClose { get; set; }

    [Authored]
    protected DecoratedTitleComponent? TitleDecor { get; set; }

    [Authored]
    protected bool ShowHideSoundEnabled { get; set; } = true;

    public override void InitWith(TSetup? setup)
    {
        IsClosedOnLoadingScene = setup?.CloseOnLoading ?? true;
        if (Background.Alive() is not { } background)
            return;
        background.FadeBackground();
        background.SetDelegate(OnCloseButtonPressed);
        background.SetHeader(setup?.WindowTitle ?? "");
    }

    public override void Show()
    {
        ButtonClose.Alive()?.Click.Add(OnCloseButtonPressed);
        InterfaceController.Instance.AddWindow(this);
    }

    public override void Close()
    {
        ButtonClose.Alive()?.Click.Clear();
        // A window over this one now leads back to the world.
        Background.Alive()?.ToggleFadingImmediate(isFaded: false);
        InterfaceController.Instance.RemoveWindow(this);
    }

    public override void Destroy()
    {
        if (!IsDestroyed)
            Owner.Destroy();
    }

    public virtual void OnShow()
    {
        _isClosingHeard = false;
        InterfaceNeighbours.Match3.HideMatch3();
        SetActive(true);
        PanelsVisiblityManager.Instance.OnShowWindow(KeyName);
        if (ShowHideSoundEnabled)
            AudioManager.PlaySound(SoundEnum.OpenWindow);
    }

    public virtual void OnHide()
    {
        SetActive(false);
        PanelsVisiblityManager.Instance.OnHideWindow(KeyName);
        InterfaceNeighbours.Match3.ShowMatch3();
        PlayClosing();
    }

    public virtual void OnCloseButtonPressed() => Close();

    public virtual void OnBackButtonPressed() => OnCloseButtonPressed();

    public override string ToString() => IsDestroyed ? "(null)" : $"{base.ToString()} setup {KeyName}";

    /// <summary>Heard once for each time that the window goes.</summary>
    protected void PlayClosing()
    {
        if (ShowHideSoundEnabled && !_isClosingHeard)
            AudioManager.PlaySound(SoundEnum.CloseWindow);
        _isClosingHeard = true;
    }

    protected void SetActive(bool active)
    {
        if (IsDestroyed)
        {
            BugTrack.NotifyError(BugData.Get(this).Add($"Null gameObject on SetActive. Active = {active}. Setup = {KeyName}."));
            return;
        }
        Owner.Active = active;
        Background.Alive()?.SetActive(active);
    }

    protected void SetHeaderText(string text)
    {
        TitleDecor.Alive()?.SetText(text);
        Background.Alive()?.SetHeader(text);
    }
}
