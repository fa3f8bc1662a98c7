using Kernova.UI.Setup;

namespace UI.Setup.Questline
{
    public abstract class AbstractQuestlineSetup(Action? onAccept) : AbstractWindow, ISkippable
    {
        public Action? OnAccept { get; } = onAccept;

        public virtual void Skip() { }
    }

    /// <summary>About a questline that can begin, or goes on.</summary>
    public abstract class AbstractGlobal(GlobalQuestLine questline, Action? onAccept) : AbstractQuestlineSetup(onAccept)
    {
        public GlobalQuestLine Questline { get; } = questline;
    }

    /// <summary>About a questline that is over.</summary>
    public abstract class AbstractConfig(JConfigGlobalQuestLine questline, Action? onAccept) : AbstractQuestlineSetup(onAccept)
    {
        public JConfigGlobalQuestLine Questline { get; } = questline;
    }

    public abstract class AbstractFinish(JConfigGlobalQuestLine questline, Action? onAccept) : AbstractConfig(questline, onAccept)
    {
        public override bool CloseOnLoading => false;

        public override void Skip() => OnAccept?.Invoke();
    }

    /// <summary>Introduces a questline. The player may take it on.</summary>
    public sealed class Start(GlobalQuestLine questline, Action? onAccept) : AbstractGlobal(questline, onAccept)
    {
        public static Start Create(GlobalQuestLine questline, Action? onAccept = null) => new(questline, onAccept);
    }

    /// <summary>A questline introduces itself.</summary>
    public sealed class Autostart(GlobalQuestLine questline, Action? onAccept) : AbstractGlobal(questline, onAccept)
    {
        public static Autostart Create(GlobalQuestLine questline, Action? onAccept = null) => new(questline, onAccept);

        public override void Skip() => OnAccept?.Invoke();
    }

    /// <summary>The places of a running questline.</summary>
    public sealed class Progress(GlobalQuestLine questline, string? pointer) : AbstractWindow
    {
        public GlobalQuestLine Questline { get; } = questline;

        /// <summary>The place to go to; null for the only one that is open.</summary>
        public string? Pointer { get; } = pointer;

        public static Progress Create(GlobalQuestLine questline, string? pointer = null) => new(questline, pointer);
    }

    /// <summary>Congratulates at the end of a questline.</summary>
    public sealed class Finish(JConfigGlobalQuestLine questline, Action? onAccept) : AbstractFinish(questline, onAccept)
    {
        public static Finish Create(JConfigGlobalQuestLine questline, Action? onAccept = null) => new(questline, onAccept);
    }

    /// <summary>Looks back at a questline.</summary>
    public sealed class Completed(JConfigGlobalQuestLine questline) : AbstractFinish(questline, null)
    {
        public static Completed Create(JConfigGlobalQuestLine questline) => new(questline);
    }

    /// <summary>Time is over, and more can be had for crystals.</summary>
    public sealed class ExpiredCanProlong(JConfigGlobalQuestLine questline, Action<bool>? onChoice) : AbstractConfig(questline, null)
    {
        /// <summary>Whether the player has prolonged it.</summary>
        public Action<bool>? OnChoice { get; } = onChoice;

        public override bool AllowMultipleWindows => true;

        public static ExpiredCanProlong Create(GlobalQuestLine questline, Action<bool>? onChoice = null) => new(questline.QuestLine, onChoice);

        public override void Skip() => OnChoice?.Invoke(true);
    }

    /// <summary>Time is over for good.</summary>
    public sealed class ExpiredForever(JConfigGlobalQuestLine questline, Action? onClose) : AbstractConfig(questline, null)
    {
        public Action? OnClose { get; } = onClose;

        public override bool AllowMultipleWindows => true;

        public static ExpiredForever Create(GlobalQuestLine questline, Action? onClose = null) => new(questline.QuestLine, onClose);
    }

    /// <summary>Asks about an expired questline in its own words.</summary>
    public sealed class ExpiredChoice(string text, string? titleKey, Action<bool>? onChoice) : AbstractTextChoice(onChoice)
    {
        public override string WindowTitle => titleKey.IsFilled() ? Localization.String(titleKey) : "";

        public override string WindowText { get; } = text;

        public static ExpiredChoice Create(GlobalQuestLine questline, Action<bool>? onChoice)
        {
            if (questline.QuestLine.Messages?.Expire is { } message)
                return new(Localization.String(message.TextKey ?? ""), message.Title, onChoice);
            Log.Error("Questline expired, but questLine.QuestLine.Messages.Expire is not present in", questline.QuestLine);
            return new("", titleKey: null, onChoice);
        }
    }

    /// <summary>The player follows as many questlines as possible.</summary>
    public sealed class LimitReached() : AbstractError(null)
    {
        public override string WindowTitle => "";

        public override string WindowText => Localization.String("mobile.limit.quest.lines.error.description");
    }

    /// <inheritdoc cref="LimitReached"/>
    public sealed class ProlongLimitReached() : AbstractError(null)
    {
        public override string WindowTitle => "";

        public override string WindowText => Localization.String("mobile.limit.prolong.quest.lines.error.description");
    }

    /// <summary>Asks before crystals are spent on time.</summary>
    public sealed class ProlongExpiredChoice(string text, Action<bool> onChoice) : AbstractTextChoice(onChoice)
    {
        public override string WindowText { get; } = text;

        public static ProlongExpiredChoice Create(TokenProlongParams prolong, Action<bool> onChoice) => new(
            Localization.String(
                "mobile.window.expired.adventure.alert.message.description",
                "days", $"{prolong.Duration} {StringFormatter.GetDays(prolong.Duration)}",
                "real", $"{prolong.Price} {StringFormatter.GetCrystals(prolong.Price)}"),
            onChoice);
    }

    public sealed class MainQueslineCompleted(Action? onAccept) : AbstractTextMessage(onAccept)
    {
        public override string WindowText => Localization.String("mobile.mainline.end.alert.description");

        public override string AcceptButtonTitle => Localization.String("mobile.mainline.end.alert.button.title");

        public static MainQueslineCompleted Create(Action? onAccept) => new(onAccept);
    }

    public sealed class AllSideQueslinesCompleted(Action? onAccept) : AbstractTextMessage(onAccept)
    {
        public override string WindowTitle => Localization.String("mobile.allsidelines.end.alert.title");

        public string WindowSubTitle => Localization.String("mobile.allsidelines.end.alert.subtitle");

        public TokenLibObject Icon { get; } = new("allsidelines", "foto");

        public override string WindowText => Localization.String("mobile.allsidelines.end.alert.description");

        public override string AcceptButtonTitle => Localization.String("mobile.allsidelines.end.alert.button.title");

        public override bool CloseOnLoading => false;

        public static AllSideQueslinesCompleted Create(Action? onAccept) => new(onAccept);
    }

    /// <summary>All side and special questlines.</summary>
    public sealed class Navigation : AbstractWindow
    {
        public static Navigation Create() => new();
    }

    /// <summary>Explains them.</summary>
    public sealed class NavigationInfo : AbstractWindow
    {
        public static NavigationInfo Create() => new();
    }
}

namespace UI.Setup.Match3
{
    /// <summary>Pays for a completed main questline.</summary>
    public sealed class QuestlineEnd(JConfigGlobalQuestLine questLine, Action? endAction) : AbstractWindow
    {
        public JConfigGlobalQuestLine QuestLine { get; } = questLine;

        public Action? EndAction { get; } = endAction;

        public static QuestlineEnd Create(JConfigGlobalQuestLine questLine, Action? endAction) => new(questLine, endAction);
    }
}

namespace UI.Setup.Message
{
    public sealed class DailyQuestExpired(Action? onAccept) : AbstractTextMessage(onAccept)
    {
        public override string WindowText => Localization.String("mobile.quest.day_over");

        public static DailyQuestExpired Create(Action? onAccept = null) => new(onAccept);
    }
}
