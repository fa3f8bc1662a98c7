namespace Mirel.Quests;

// "First" always means the first in the order of all questlines.
public sealed partial class GlobalQuestManager : IPlayerCourse, IQuestlineStates, IItemWatch, IQuestWishes
{
    string? IPlayerCourse.ActiveLocation =>
        GetActiveQuestLines(QuestLineTypeEnum.MainQuestLine).SelectMany(static questLine => questLine.GetActiveQuests()).FirstOrDefault()?.GetActualLocation();

    IReadOnlyList<string> IPlayerCourse.ActiveQuestlines => [.. GetAllActiveQuestLines().Select(static questLine => questLine.Name)];

    bool IPlayerCourse.HasQuestlines => _questLines.Count > 0;

    string? IItemWatch.ItemToCraft =>
        GetActiveQuest()?.TaskList?
            .Where(static task => !task.IsComplete)
            .Select(static task => task.Config.CraftedItem)
            .FirstOrDefault(static item => item is not null);

    string IItemWatch.GetActiveQuestNames(string questline) =>
        string.Join(", ", GetQuestline(questline)?.GetActiveQuests().Select(static quest => quest.Name) ?? []);

    IReadOnlySet<string> IQuestWishes.WantedThings => (
        from quest in GetActiveQuests()
        from task in quest.TaskList ?? Enumerable.Empty<ObjectTask>()
        where !task.IsComplete && task.IsOpened(quest)
        select task.Config.GetTarget()?.Item).OfType<string>().ToHashSet();

    /// <summary>
    /// A quest is done, and its last scene, the reward of its questline or the first scene of the next quest is still to come, in
    /// whichever place.
    /// </summary>
    public bool IsSceneOwed
    {
        get
        {
            var story = GetQuestLines(QuestLineTypeEnum.MainQuestLine);
            return (!story.Exists(static questLine => questLine.IsActive) && story.Exists(static questLine => questLine.CurrentState != QuestLineStateEnum.Complete))
                || story.Exists(static questLine => questLine.CurrentState == QuestLineStateEnum.Complete && !SaveFacade.UserInfo.IsHouseEnded(questLine.Name))
                || _questLines.Exists(static questLine =>
                    questLine is { Type: not QuestLineTypeEnum.DailyQuestLine, CurrentState: not QuestLineStateEnum.Expired }
                    && ObjectQuest.FindWithUnseenReward(questLine.QuestLine, static _ => true) is not null);
        }
    }

    public GlobalQuestLine? FindQuestLine(string? name) => _questLines.Find(questLine => questLine.Name == name);

    /// <param name="name">The end of the name is enough.</param>
    public GlobalQuestLine? GetQuestline(string name) => _questLines.Find(questLine => questLine.Name.EndsWith(name, StringComparison.Ordinal));

    public GlobalQuestLine? GetQuestlineByLocation(string locationName) => _questLines.Find(questLine => questLine.ContainsLocation(locationName));

    public ObjectQuest? FindQuest(string questId) =>
        _questLines.Select(questLine => questLine.FindQuest(questId)).FirstOrDefault(static quest => quest is not null);

    /// <param name="type">May be <see cref="QuestLineTypeEnum.Any"/>.</param>
    public List<GlobalQuestLine> GetQuestLines(QuestLineStateEnum state, QuestLineTypeEnum type) =>
        _questLines.FindAll(questLine => questLine.CurrentState == state && (type == QuestLineTypeEnum.Any || questLine.Type == type));

    public List<GlobalQuestLine> GetQuestLines(QuestLineTypeEnum type) => _questLines.FindAll(questLine => questLine.Type == type);

    public List<GlobalQuestLine> GetActiveQuestLines(QuestLineTypeEnum type) => GetQuestLines(QuestLineStateEnum.Active, type);

    public List<GlobalQuestLine> GetAvailableQuestLines(QuestLineTypeEnum type) => GetQuestLines(QuestLineStateEnum.Available, type);

    public List<GlobalQuestLine> GetAllActiveQuestLines() => GetActiveQuestLines(QuestLineTypeEnum.Any);

    public bool HasAnySpecialQuestlineAvailable() => GetAvailableQuestLines(QuestLineTypeEnum.SpecialQuestLine).Count > 0;

    public List<ObjectQuest> GetActiveQuests(QuestLineTypeEnum type = QuestLineTypeEnum.Unknown) =>
        [.. _questLines.Where(questLine => type == QuestLineTypeEnum.Unknown || questLine.Type == type)
            .SelectMany(static questLine => questLine.GetActiveQuests())];

    /// <summary>The first one of the place where the player is.</summary>
    public ObjectQuest? GetActiveQuest() =>
        ObjectScene.CurrentLocation?.Name is { } place ? GetActiveQuests().Find(quest => quest.GetActualLocation() == place) : null;

    /// <summary>
    /// The completed quest whose reward the story shows now: the one before the next quest, or the last of a questline. Others may
    /// have been completed since, and the game may have been restarted. Daily quests pay in a window of their own.
    /// </summary>
    /// <param name="next">What the player has to do in this place now.</param>
    /// <param name="rewarded">The quest itself, where the story names it.</param>
    public ObjectQuest? FindQuestToReward(string? place, ObjectQuest? next, string? rewarded = null)
    {
        if (rewarded.IsFilled())
            return _questLines.Select(questLine => ObjectQuest.FindWithUnseenReward(questLine.QuestLine, quest => quest.Self == rewarded))
                .FirstOrDefault(static quest => quest is not null);
        var before = next is null ? null : ObjectQuest.FindWithUnseenReward(next.QuestLine, quest => quest.BornList?.Contains(next.Name) == true);
        return before
            ?? GetQuestLines(QuestLineStateEnum.Complete, QuestLineTypeEnum.Any)
                .Select(static questLine => ObjectQuest.FindWithUnseenReward(questLine.QuestLine, static quest => quest.FinishesQuestline))
                .FirstOrDefault(last => last is not null && last.GetActualLocation() == place)
            ?? (LastFinishedQuest is { QuestLine.LineType: not QuestLineTypeEnum.DailyQuestLine } ? LastFinishedQuest : null);
    }

    /// <inheritdoc cref="IsLastSceneElsewhere"/>
    public bool IsAnyLastSceneElsewhere => GetQuestLines(QuestLineStateEnum.Complete, QuestLineTypeEnum.Any).Exists(IsLastSceneElsewhere);

    /// <summary>The last scene of a completed questline still waits, and not here: whatever looks back at the story would give it away.</summary>
    public static bool IsLastSceneElsewhere(GlobalQuestLine questLine) =>
        ObjectScene.GetCurrentLocationName() is { } here
        && ObjectQuest.FindWithUnseenReward(questLine.QuestLine, static quest => quest.FinishesQuestline) is { } last && last.GetActualLocation() != here;

    /// <summary>The list of side and special questlines shows some that are not complete.</summary>
    public bool IsAnyOtherStoryLeft => _questLines.Exists(static questLine =>
        questLine is { Type: QuestLineTypeEnum.SideQuestLine or QuestLineTypeEnum.SpecialQuestLine, CurrentState: not QuestLineStateEnum.Complete } && questLine.IsVisible());

    public bool IsAllSideQuestsFinished() =>
        GetQuestLines(QuestLineTypeEnum.SideQuestLine).TrueForAll(static questLine => questLine.CurrentState == QuestLineStateEnum.Complete);

    public static bool IsQuestLineViewed(GlobalQuestLine questLine) => SaveFacade.Quests.IsQuestLineViewed(questLine.Name);

    public static LocationObject? GetTargetLocationObject(TokenTask task) => task.GetTarget()?.TargetLocationObject ?? task.GetCompleteObject();

    /// <summary>What the player has to touch first for a task: perhaps something lies in the way. Null when it stands elsewhere, or is no thing.</summary>
    public static LocationObject? FindTaskAim(TokenTask task) =>
        GetTargetLocationObject(task) is { } aim ? LocationController.Current?.Interactor.FindRubbishBefore(aim) ?? aim : null;

    public int GetActiveQuestLineCount(QuestLineTypeEnum type) => GetActiveQuestLines(type).Count;

    /// <summary>Slots for side questlines that are taken, also by others.</summary>
    public int GetBlockedSideSlotCount() =>
        GetActiveQuestLineCount(QuestLineTypeEnum.SideQuestLine)
        + GetActiveQuestLineCount(QuestLineTypeEnum.DailyQuestLine)
        + int.Max(0, GetActiveQuestLineCount(QuestLineTypeEnum.SpecialQuestLine) - Config.SlotConfig.Special.Limit);

    public bool HaveFreeSideQuestLineSlot() => GetBlockedSideSlotCount() < Config.SlotConfig.Side.Limit;

    /// <summary>May be called from any thread. An item came, or an object has changed.</summary>
    public void CheckActiveQuestsWithScriptingHaveCondition(string item) => Loom.QueueOnMainThread(() =>
    {
        foreach (var task in GetActiveQuests().SelectMany(static quest => quest.TaskList?.ToArray() ?? []))
        {
            if (task.HaveConditionObjects.Contains(item))
                task.CheckTaskComplete();
        }
    });

    QuestlineCourse? IPlayerCourse.FindQuestline(string questline) => FindQuestLine(questline) is { } found
        ? new QuestlineCourse(found.Type, found.CurrentState, found.QuestLineSettings, found.IsVisible())
        : null;

    string? IQuestlineStates.FindQuestlineOf(string quest) => _questLines.Find(questLine => questLine.ContainsQuest(quest))?.Name;

    bool? IQuestlineStates.CanBeProlonged(string questline) => FindQuestLine(questline)?.QuestLineSettings.CanBeProlonged;
}
