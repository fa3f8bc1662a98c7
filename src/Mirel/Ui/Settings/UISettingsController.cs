using Engine;
using Mirel.Persistence;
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

/// <summary>Writes the player's id into the text on its object.</summary>
[Requires(typeof(Text))]
public sealed class UseridLoader : Component
{
    [Authored] private string _format = "UserID: {0}";

    protected override void OnEnabled() => Get<Text>()!.Value = string.Format(System.Globalization.CultureInfo.InvariantCulture, _format, SaveFacade.UserInfo.PersonId);
}
