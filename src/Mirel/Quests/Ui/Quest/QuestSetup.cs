namespace UI.Setup.Quests;

/// <summary>Shows a quest with its tasks, or one that was just completed with its reward.</summary>
public sealed class Quest(ObjectQuest quest, Action? callBack, QuestWindowParams? parameters) : AbstractWindow, Kernova.UI.Setup.ISkippable
{
    public ObjectQuest QuestObject { get; } = quest;

    /// <summary>Null for the quest as it stands.</summary>
    public QuestWindowParams? Parameters { get; } = parameters;

    /// <summary>Called once, when the window closes.</summary>
    public Action? CallBack { get; } = callBack;

    public override bool CloseOnLoading => false;

    /// <returns>Null, which opens nothing, when the questline has no active quest.</returns>
    public static Quest? Create(GlobalQuestLine questLine) =>
        questLine.GetActiveQuests() is [var first, ..] ? Create(first, null, null) : null;

    public static Quest Create(ObjectQuest quest, Action? callBack, QuestWindowParams? parameters) => new(quest, callBack, parameters);

    public void Skip() => CallBack?.Invoke();

    protected override string ToStringWithoutParenthesis(EToString flags) =>
        base.ToStringWithoutParenthesis(flags).AddProperty("quest", QuestObject, flags) ?? "";
}

/// <param name="ShowNextQuest">With the reward: the next quest takes the place of one whose reward was seen already.</param>
/// <param name="ShowReward">The quest that was completed last pays now.</param>
/// <param name="Rewarded">That quest, where several may have been completed since.</param>
public sealed record QuestWindowParams(bool ShowNextQuest = false, bool ShowReward = false, string? Rewarded = null);
