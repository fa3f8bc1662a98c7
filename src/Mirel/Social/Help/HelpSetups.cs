using Kernova.UI.Setup;
using UI.Setup.Support;

namespace UI.Setup.Support
{
    /// <summary>The ways to the help desk.</summary>
    public sealed class SupportAndFaq(Action? onClose) : AbstractWindow, IFallbackWindow
    {
        public Action? OnClose { get; } = onClose;

        public override bool CreateWhileLoading => true;

        public override string WindowTitle => Localization.String("mobile.support.window_title");

        public string WindowText => Localization.String("mobile.support.window_text");

        public static SupportAndFaq Create(Action? onClose) => new(onClose);
    }

    /// <summary>Where the support can answer.</summary>
    public sealed class EnterMail(bool isHelpCenter) : AbstractWindow, IFallbackWindow
    {
        /// <summary>The player is on the way to the answers, else to a request.</summary>
        public bool IsHelpCenter { get; } = isHelpCenter;

        public override bool CreateWhileLoading => true;

        public override string WindowTitle => Localization.String("mobile.support.window_title");

        public static EnterMail Create(bool isHelpCenter) => new(isHelpCenter);
    }

    public sealed class WrongEmail() : AbstractError(null), IFallbackWindow
    {
        public override string WindowTitle => Localization.String("mobile.support.window_title");

        public override string WindowText => Localization.String("mobile.support.wrong_email");

        public static WrongEmail Create() => new();
    }

    /// <summary>The player tells what is wrong.</summary>
    public sealed class EnterGameFeedback(Action<string>? callBack) : AbstractWindow
    {
        /// <summary>Gets the text however the window closes; it may be empty.</summary>
        public Action<string>? CallBack { get; } = callBack;

        public override string WindowTitle => Localization.String("mobile.feedback.title");

        public static EnterGameFeedback Create(Action<string>? callBack) => new(callBack);
    }
}

namespace UI.Setup.Info
{
    /// <summary>Thanks players who have tried something new.</summary>
    public sealed class ThanksForTestSetup : AbstractWindow
    {
        public override string WindowTitle => Localization.String("mobile.thanks_for_test.title");

        public static ThanksForTestSetup Create() => new();
    }

    /// <summary>Waits while the player's save travels to the support.</summary>
    public sealed class UploadSave(Action? continueAction) : AbstractWindow, IFallbackWindow, ISkippable
    {
        public Action? ContinueAction { get; } = continueAction;

        public override bool CreateWhileLoading => true;

        public override string WindowTitle => Localization.String("mobile.upload_save.window.title");

        public static UploadSave Create(Action? continueAction) => new(continueAction);

        public void Skip() => ContinueAction?.Invoke();
    }
}

namespace UI.Setup.MainUI
{
    /// <summary>Leads to the help desk.</summary>
    public sealed class SupportButton : WindowButton
    {
        public override bool IsNeeded => InterfaceNeighbours.Support.HasHelpCenter;

        public override AbstractWindow CreateWindow() => SupportAndFaq.Create(null);
    }
}

namespace UI
{
    public sealed class SupportUIButton : WindowUIButton;
}
