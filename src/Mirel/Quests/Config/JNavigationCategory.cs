using MessagePack;

namespace Mirel.Quests;

/// <summary>Which questlines stand together in the navigation.</summary>
[MessagePackObject]
public sealed class JNavigationCategory : TokenBase
{
    private const string NEW_STATUS_KEY = "new";

    private static readonly QuestLineStateEnum[] SortSequenceByState =
        [QuestLineStateEnum.Available, QuestLineStateEnum.Expired, QuestLineStateEnum.Active, QuestLineStateEnum.Complete, QuestLineStateEnum.Locked];

    [Key(0), JsonProperty("name")]
    public string NameKey { get; set; } = "";

    /// <summary>Those with more come first.</summary>
    [Key(1), JsonProperty("priority")]
    public int Priority { get; set; }

    /// <summary>One of them is enough. Without any all fit.</summary>
    [Key(2), JsonProperty("tags")]
    public List<string>? Tags { get; set; }

    /// <summary>States in lower case, and "new". Without any all fit.</summary>
    [Key(3), JsonProperty("status")]
    public List<string>? Statuses { get; set; }

    /// <summary>Before these it does not show.</summary>
    [Key(4), JsonProperty("activation_events")]
    public List<TokenEvent>? ActivationEventsList { get; set; }

    [Key(5), JsonProperty("limit")]
    public int? Limit { get; set; }

    [IgnoreMember]
    public bool IsActive => PendingConditions.AreMet(ActivationEventsList);

    public static JNavigationCategory CreateDefault() => new() { NameKey = "All" };

    /// <summary>In the order in which they show.</summary>
    public List<GlobalQuestLine> GetFittingQuestLines(IEnumerable<GlobalQuestLine> questLines) =>
        [.. questLines.Where(IsFitting)
            .OrderBy(static questLine => Array.IndexOf(SortSequenceByState, questLine.CurrentState))
            .ThenByDescending(static questLine => questLine.QuestLineSettings.QuestPriority)
            .Take(Limit ?? int.MaxValue)];

    private bool IsFitting(GlobalQuestLine questLine) =>
        (Tags is not { Count: > 0 } || questLine.QuestLine.IsFitInTags(Tags))
        && (Statuses is not { Count: > 0 }
            || (questLine.IsNew && Statuses.Contains(NEW_STATUS_KEY))
            || Statuses.Contains($"{questLine.CurrentState}".ToLowerInvariant()));
}
