using Kernova.UI.Setup;

namespace UI.Setup.Support;

/// <summary>What the player has to agree to.</summary>
public sealed class GDPRConsent(Action? onConsent) : AbstractWindow, IFallbackWindow
{
    public Action? OnConsent { get; } = onConsent;

    public override string WindowTitle => Localization.String("gdpr.header");

    public override bool CreateWhileLoading => true;

    public override bool CloseOnLoading => false;

    public static GDPRConsent Create(Action? onConsent) => new(onConsent);
}

/// <summary>Whether the player really wants to withdraw the consent.</summary>
public sealed class GDPRCancelConsent(Action<bool>? onChoice) : AbstractTextChoice(onChoice)
{
    public override string WindowTitle => Localization.String("gdpr.cancel_dialog_title");

    public override string WindowText => $"{Localization.String("gdpr.cancel_dialog_text")}\n{Localization.String("gdpr.cancel_dialog_comment")}";

    public override string OkButtonTitle => Localization.String("gdpr.cancel_dialog_yes");

    public override string CancelButtonTitle => Localization.String("gdpr.cancel_dialog_no");

    public static GDPRCancelConsent Create(Action<bool>? onChoice) => new(onChoice);
}
