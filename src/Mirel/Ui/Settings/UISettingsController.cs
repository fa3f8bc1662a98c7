using UI.Setup.MainUI;

namespace Kernova.UI;

/// <summary>Puts the settings button on the main bar.</summary>
public sealed class UISettingsController : UnlockableMainUIPanelController<UISettingsController, SettingsButton>
{
    private SettingsUIButton? _settingsBtn;

    protected override void Init()
    {
        if (InterfaceController.Instance.ShowUIButton(SettingsButton.Create(), isShow: true) is SettingsUIButton button)
        {
            button.Hide();
            _settingsBtn = button;
        }
        base.Init();
    }

    protected override void ChangePanelState(bool needShowPanel) => _settingsBtn.Alive()?.Show(needShowPanel);
}
