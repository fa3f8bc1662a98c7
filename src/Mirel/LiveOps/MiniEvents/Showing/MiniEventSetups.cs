using Kernova.UI.Setup;

namespace UI.Setup.MainUI
{
    /// <summary>Leads to a running mini-event.</summary>
    public abstract class AbstractMiniEventsButton : AbstractMainButtonElement;

    public sealed class BeanTreeButton : AbstractMiniEventsButton
    {
        public static BeanTreeButton Create() => new();
    }

    public sealed class MagicScrollButton : AbstractMiniEventsButton
    {
        public static MagicScrollButton Create() => new();
    }
}

namespace UI.Setup.Info
{
    /// <summary>Tells of a mini-event: what it is about, that it has begun, or how it has ended.</summary>
    public abstract class AbstractMiniEventInfo(TokenMiniEventWindow tokenWindow) : AbstractWindow, ISkippable, IPopupableSetup
    {
        /// <summary>Null for the end of an event, and for testers.</summary>
        private readonly TokenMiniEvent? _announced = tokenWindow.HasTimer
            ? MiniEvents.Instance.ActiveEvents.Find(running => running.Windows?.Contains(tokenWindow) == true)
            : null;

        public TokenMiniEventWindow TokenWindow { get; } = tokenWindow;

        public bool IsOpenedByUser { get; set; }

        /// <summary>The event can still be played.</summary>
        public bool IsAboutRunningEvent => _announced is not null && !IsOutdated;

        /// <summary>What it announces has ended since.</summary>
        public bool IsOutdated => _announced is not null && !MiniEvents.Instance.ActiveEvents.Contains(_announced);

        public bool IsPopup => !IsOpenedByUser;

        public void Skip() { }

        public void Bypass() { }
    }

    public sealed class BeanTreeInfo(TokenMiniEventWindow tokenWindow) : AbstractMiniEventInfo(tokenWindow)
    {
        private readonly string _title = UIBeanTreeController.Instance.IsTeapot ? "minievents.teapot" : "minievents.tree";

        public override string WindowTitle => Localization.String(_title);

        public static BeanTreeInfo Create(TokenMiniEventWindow token) => new(token);
    }

    public sealed class MagicScrollInfo(TokenMiniEventWindow tokenWindow) : AbstractMiniEventInfo(tokenWindow)
    {
        public override string WindowTitle => Localization.String("minievents.scroll");

        public static MagicScrollInfo Create(TokenMiniEventWindow token) => new(token);
    }
}
