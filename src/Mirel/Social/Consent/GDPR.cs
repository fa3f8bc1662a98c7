using UI.Setup.Support;

namespace Mirel.Social;

/// <summary>Where the law asks for the player's consent, and what the player agrees to.</summary>
public sealed class GDPRConfig() : JConfigInstance<GDPRConfig>(CONFIG_PATH)
{
    public const string CONFIG_PATH = "rules/gdpr";

    /// <summary>Players are asked before the downloaded configs are in place.</summary>
    public static GDPRConfig Instance => GetInstanceWithoutCheckReady(CONFIG_PATH);

    /// <summary>In the web, or a file that comes with the game.</summary>
    [JsonProperty("privacy_policy_url")]
    public string? PrivacyPolicyUrl { get; private set; }

    [JsonProperty("terms_of_use_url")]
    public string? TermsOfUseUrl { get; private set; }

    /// <summary>Codes of countries.</summary>
    [JsonProperty("eu_residents_locales")]
    public List<string>? EUResidentLocales { get; private set; }

    [JsonProperty("eu_currencies")]
    public List<string>? EUCurrencyCodes { get; private set; }
}

/// <summary>Asks players for their consent where they have to be asked.</summary>
public static class GDPR
{
    public static bool IsInsideEU => InterfaceNeighbours.Debug.IsInEurope
        || Has(GDPRConfig.Instance.EUResidentLocales, NativeHelper.GetCountryCode())
        || Has(GDPRConfig.Instance.EUCurrencyCodes, NativeHelper.GetCountryCurrencyCode());

    /// <param name="callback">Called once the player may play.</param>
    public static void CheckConsent(Action? callback)
    {
        if (!SaveFacade.UserInfo.IsConsentReceived && IsInsideEU)
            InterfaceController.Instance.ShowWindow(GDPRConsent.Create(callback));
        else
            callback?.Invoke();
    }

    public static void AskToCancelConsent() => InterfaceController.Instance.ShowWindow(GDPRCancelConsent.Create(OnCancelConsent));

    public static void OnReceiveConsent() => SetConsent(isGiven: true, TrackGDPRCommand.TypeAction.consent_accept);

    /// <summary>Without consent nobody plays on, so the question comes back at once.</summary>
    public static void OnCancelConsent(bool cancel)
    {
        if (!cancel)
            return;
        SetConsent(isGiven: false, TrackGDPRCommand.TypeAction.consent_cancelled);
        InterfaceController.Instance.ShowWindow(GDPRConsent.Create(null));
    }

    private static bool Has(List<string>? codes, string code) => codes?.Contains(code, StringComparer.OrdinalIgnoreCase) ?? false;

    private static void SetConsent(bool isGiven, TrackGDPRCommand.TypeAction action)
    {
        SaveFacade.UserInfo.IsConsentReceived = isGiven;
        SaveLoop.SaveTo(SaveFlags.Disk);
        new TrackGDPRCommand(action).Execute();
    }
}

/// <summary>The start waits until the player has agreed.</summary>
public sealed class InitGDPRCommand() : AbstractPhaseCommand(M3PhaseName.ACCEPT_GDPR)
{
    protected override void ExecInternal() => GDPR.CheckConsent(NotifySuccess);
}
