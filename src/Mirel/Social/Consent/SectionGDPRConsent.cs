using UI.Setup.Support;

namespace UI;

/// <summary>Two papers to read, and a box to tick. Only agreeing closes it.</summary>
public sealed class SectionGDPRConsent : WindowSection<GDPRConsent>
{
    [Authored] private Toggle _agreeCheckbox;
    [Authored] private Button _agreeButton;
    [Authored] private SceneObject _agreeButtonGray;
    [Authored] private Button _privacyButton;
    [Authored] private Button _termsOfUseButton;

    /// <summary>Who asks is glad about a yes.</summary>
    [Authored] private SceneObject? _calmPerson;
    [Authored] private SceneObject? _gladPerson;

    private Action? _onConsentReceived;

    protected override bool IsCanClose => false;

    public override void InitWith(GDPRConsent? setup)
    {
        base.InitWith(setup);
        SetHeaderText(setup?.WindowTitle ?? "");
        _onConsentReceived = setup?.OnConsent;
        _agreeCheckbox.IsOn = false;
        OnCheck(isOn: false);
        new TrackGDPRCommand(TrackGDPRCommand.TypeAction.accept_window_opened).Execute();
    }

    protected override void OnCreated()
    {
        _agreeButton.Click.Add(Agree);
        _agreeCheckbox.Changed.Add(OnCheck);
        _privacyButton.Click.Add(static () => Papers.Open(GDPRConfig.Instance.PrivacyPolicyUrl));
        _termsOfUseButton.Click.Add(static () => Papers.Open(GDPRConfig.Instance.TermsOfUseUrl));
    }

    private void OnCheck(bool isOn)
    {
        (_agreeButton.Owner.Active, _agreeButtonGray.Active) = (isOn, !isOn);
        if (_calmPerson.Alive() is { } calm && _gladPerson.Alive() is { } glad)
            (calm.Active, glad.Active) = (!isOn, isOn);
    }

    private void Agree()
    {
        if (IsAnimating || IsClosing)
            return;
        GDPR.OnReceiveConsent();
        Once.Tell(ref _onConsentReceived);
        CloseWindowAnimated();
    }
}

/// <summary>Texts that the player reads outside the game.</summary>
internal static class Papers
{
    /// <param name="address">In the web, or the name of a file that comes with the game.</param>
    public static void Open(string? address)
    {
        if (address.IsFilled())
            InterfaceController.Instance.OpenPage(
                address.Contains("://", StringComparison.Ordinal) ? address : new Uri(Path.Combine(Storage.ContentFolder, address)).AbsoluteUri);
    }
}
