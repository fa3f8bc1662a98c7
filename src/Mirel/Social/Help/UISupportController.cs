using UI.Setup.MainUI;
using UI.Setup.Support;

namespace UI;

/// <summary>Puts the way to the help desk on the main bar, where there is one.</summary>
public sealed class UISupportController : UnlockableMainUIPanelController<UISupportController, SupportButton>
{
    private SupportUIButton? _button;

    protected override void Init()
    {
        if (Neighbours.Support.HasHelpCenter)
            _button = InterfaceController.Instance.ShowUIButton(SupportButton.Create(), isShow: true) as SupportUIButton;
        _button.Alive()?.HideInstant();
        base.Init();
    }

    protected override void ChangePanelState(bool needShowPanel) => _button.Alive()?.Show(needShowPanel);
}

public sealed class SupportUIButton : UIMainButton<SupportButton>
{
    protected override void OnButtonClickWhenReady() => InterfaceController.Instance.ShowWindow(SupportAndFaq.Create(null));
}
