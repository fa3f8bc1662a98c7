using Kernova.UI.Setup;

namespace UI.Setup.Choice
{
    /// <summary>Whether the player likes the game.</summary>
    public sealed class AskEnjoyGame(Action<bool>? onChoice, Action? onClosed) : AbstractTextChoice(onChoice, onClosed), IPopupableSetup
    {
        public bool IsPopup => true;

        public override string WindowText => Localization.String("mobile.app.ask.enjoy");

        public override string OkButtonTitle => Localization.String("mobile.app.enjoy.yes");

        public override string CancelButtonTitle => Localization.String("mobile.app.enjoy.no");

        public static AskEnjoyGame Create(Action<bool>? onChoice, Action? onClosed) => new(onChoice, onClosed);

        public void Bypass() => OnClosedByCrossOrBackButton?.Invoke();
    }

    /// <summary>Whether the player would say so in the store.</summary>
    public sealed class AskRateThisApp(Action<bool>? onChoice) : AbstractTextChoice(onChoice)
    {
        public override string WindowText => Localization.String("mobile.app.ask.rate");

        public override string OkButtonTitle => Localization.String("mobile.app.rate.yes");

        public override string CancelButtonTitle => Localization.String("mobile.app.rate.no");

        public static AskRateThisApp Create(Action<bool>? onChoice) => new(onChoice);
    }

    /// <summary>Whether the player would tell what is wrong.</summary>
    public sealed class AskWhatsWrong(Action<bool>? onChoice) : AbstractTextChoice(onChoice)
    {
        public override string WindowText => Localization.String("mobile.app.ask.whatswrong");

        public override string OkButtonTitle => Localization.String("mobile.app.whatswrong.yes");

        public override string CancelButtonTitle => Localization.String("mobile.app.whatswrong.no");

        public static AskWhatsWrong Create(Action<bool>? onChoice) => new(onChoice);
    }
}

namespace UI.Setup.Message
{
    /// <summary>Thanks for the stars.</summary>
    public sealed class RateSuccess(Action? onAccept, bool isPraise) : AbstractTextMessage(onAccept)
    {
        public override string WindowTitle => "";

        public override string WindowText => Localization.String(isPraise ? "mobile.rate.success" : "mobile.rate.honest");

        public static RateSuccess Create(Action? onAccept, bool isPraise = true) => new(onAccept, isPraise);
    }
}
