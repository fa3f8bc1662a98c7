using Kernova.ABTests;
using UI.Setup.Tweak;

namespace Kernova.UI;

/// <summary>Sound, music, language, help and the player's accounts.</summary>
public sealed class SectionGameSettings : WindowSection<Settings>
{
    [Authored] private Button? _supportButton;
    [Authored] private Button? _rateUsButton;
    [Authored] private Button? _changeLanguageButton;
    [Authored] private List<LanguageIcon> _languageIcons = [];
    [Authored] private Button? _googlePlayCloudButton;
    [Authored] private Button? _soundButton;
    [Authored] private SceneObject? _soundDisableObject;
    [Authored] private Button? _musicButton;
    [Authored] private SceneObject? _musicDisableObject;
    [Authored] private Button? _fbLoginButton;
    [Authored] private SceneObject? _fbLoginGift;
    [Authored] private Button? _fbLogoutButton;
    [Authored] private Button? _fbJoinGroupButton;
    [Authored] private Button? _changeYourNameButton;
    [Authored] private Button? _gdprButton;
    [Authored] private SceneObject? _debugInfoContainer;
    [Authored] private Text? _userIdText;
    [Authored] private Text? _versionText;

    public override bool IsReusable => true;

    public override void UpdateSection()
    {
        if (!IsDestroyed)
            UpdateButtonsState();
    }

    protected override void OnStart()
    {
        Bind(_supportButton, () =>
        {
            InterfaceNeighbours.Support.SetNeedSaveSend();
            InterfaceNeighbours.Support.ShowHelpCenter();
        });
        Bind(_changeLanguageButton, () => InterfaceController.Instance.ShowWindow(LanguageSelection.Create()));
        Bind(_soundButton, ToggleSound);
        Bind(_musicButton, ToggleMusic);
        Bind(_changeYourNameButton, InterfaceNeighbours.Match3.AskName);
        Bind(_rateUsButton, RateUs);
        Bind(_googlePlayCloudButton, static () => new OpenGamesCommand().Execute());
        Bind(_fbLoginButton, () => ProcessAsyncCommand(InterfaceNeighbours.Networks.CreateLogin(), _fbLoginButton));
        Bind(_fbLogoutButton, () => ProcessAsyncCommand(InterfaceNeighbours.Networks.CreateLogout(), _fbLogoutButton));
        Bind(_fbJoinGroupButton, () => ProcessAsyncCommand(InterfaceNeighbours.Networks.CreateJoinGroup(), _fbJoinGroupButton));
        Bind(_gdprButton, () =>
        {
            Close();
            InterfaceNeighbours.Networks.AskToCancelConsent();
        });
    }

    protected override void OnShowSection() => UpdateButtonsState();

    protected override void OnWindowShowAnimationComplete()
    {
        base.OnWindowShowAnimationComplete();
        if (SysConsts.IsDebug)
            ShowDebugInfo();
        SetActive(_debugInfoContainer, SysConsts.IsDebug);
    }

    protected override void OnDisabled()
    {
        if (SaveFacade.MiscInfo.Settings?.Localization is { } language)
            InterfaceNeighbours.Support.SetUserLocale(language);
        SetActive(_debugInfoContainer, false);
    }

    private static void Bind(Button? button, Action action) => button.Alive()?.Click.Add(action);

    private static void SetActive(SceneObject? shown, bool active)
    {
        shown.Alive()?.Active = active;
    }

    private void UpdateButtonsState()
    {
        var networks = InterfaceNeighbours.Networks;
        SetActive(_musicDisableObject, !AudioManager.Instance.MusicEnabled);
        SetActive(_soundDisableObject, !AudioManager.Instance.SoundEnabled);
        // Nobody presses a button that leads nowhere.
        SetActive(_supportButton.Alive()?.Owner, InterfaceNeighbours.Support.HasHelpCenter);
        SetActive(_rateUsButton.Alive()?.Owner, GameConsts.GetCurrentStoreURL().Length > 0);
        SetActive(_gdprButton.Alive()?.Owner, networks.IsInsideEU);
        _changeYourNameButton.Alive()?.Interactable = !SaveFacade.UserInfo.HasChosenName;
        SetActive(_fbLoginButton.Alive()?.Owner, networks.IsFeatureStarted && !networks.IsSessionOpened);
        SetActive(_fbLoginGift, networks.HasLoginReward);
        SetActive(_fbLogoutButton.Alive()?.Owner, networks.IsFeatureStarted && networks.IsSessionOpened);
        SetActive(_fbJoinGroupButton.Alive()?.Owner, networks.IsFeatureStarted && networks.IsSessionOpened);
        SetActive(_googlePlayCloudButton.Alive()?.Owner, SysConsts.CurrentStore == Store.GooglePlay && BuildSettings.PartnerServer.Length > 0);
        foreach (var icon in _languageIcons)
            SetActive(icon.IconObject, icon.Language == Localization.Instance.Language);
    }

    private void ToggleSound()
    {
        SoundButton.Switch();
        UpdateButtonsState();
    }

    private void ToggleMusic()
    {
        MusicButton.Switch();
        UpdateButtonsState();
    }

    private void RateUs()
    {
        if (!Connection.ConnectionFacade.IsConnected)
        {
            Connection.ConnectionFacade.SendNoInternetSignal(GetType(), null);
            return;
        }
        InterfaceNeighbours.Tracking.LikeWindow();
        InterfaceNeighbours.Support.OpenStorePage();
    }

    /// <summary>The button waits for the answer, whatever it is.</summary>
    private void ProcessAsyncCommand(ICommand? command, Button? button)
    {
        if (command is null || button.Alive() is not { } pressed)
            return;
        pressed.Interactable = false;
        command.AddCompleteHandler(_ =>
        {
            UpdateSection();
            button.Alive()?.Interactable = true;
        });
        command.Execute();
    }

    private void ShowDebugInfo()
    {
        string version = $"v{NativeHelper.GetCurrentVersion()}.{NativeHelper.GetCurrentRevision()}";
        if (ABTestsFacade.HasActiveTests())
            version += $"_{ABTestsFacade.GetAllTestsNames()}";
        _versionText.Alive()?.Value = version;
        _userIdText.Alive()?.Value = SaveFacade.UserInfo.PersonId ?? "";
    }

    public sealed class LanguageIcon
    {
        public string Language = "";
        public SceneObject? IconObject;
    }
}
