/*
 * Keeps the player's saved progress through questlines, quests, tasks and multitask sessions, and
 * is the place where the rest of the game reads and changes it. Lookups walk from questline to
 * quest to task and hand out the stored record itself, or null when a level is missing. Writes
 * create the missing levels, change or replace the record, and then call SetChanged. A caller that
 * alters a record it was given should therefore pass it back through one of the save methods.
 */
using System.Globalization;
using Kernova.Saves;

namespace Mirel.Quests;

/// <summary>
/// The JSON names are the keys of existing saves, so renaming one loses what was stored under it.
/// No property has a setter: the collections can be filled or emptied, but not replaced.
/// </summary>
public sealed class QuestData : EmptyChangableData
{
    [JsonProperty("quest_lines")]
    public Dictionary<string, TokenCachedQuestLine> QuestLines { get; } = [];

    [JsonProperty("quest_lines_viewed")]
    public List<string> QuestLinesViewed { get; } = [];

    [JsonProperty("quest_lines_listed")]
    public List<string> QuestLinesListed { get; } = [];

    [JsonProperty("multitask_sessions")]
    public TokenCachedMultitaskSessions MultitaskSessions { get; } = new();
}

/// <summary>How far the player has come: questlines by config path, in them quests by config path, in them tasks by id.</summary>
public sealed class QuestEntry(ISaver saver) : AbstractMirelEntry<QuestData>(saver), ILastingEntry
{
    public Dictionary<string, TokenCachedQuestLine> QuestLines => Data.QuestLines;

    public List<string> QuestLinesViewed => Data.QuestLinesViewed;

    /// <summary>The player has seen them in the list of stories.</summary>
    public List<string> QuestLinesListed => Data.QuestLinesListed;

    private List<TokenCachedMultitaskSession> Sessions => Data.MultitaskSessions.MultitaskSessions;

    public override string GetKey() => "quests";

    public TokenCachedQuestLine? GetQuestLine(string questline) => QuestLines.GetValueOrDefault(questline);

    public IEnumerable<TokenCachedQuestLine> GetQuestLines() => QuestLines.Values;

    public List<string> GetQuestlineNames() => [.. QuestLines.Keys];

    /// <summary>Of the questlines that the game has now.</summary>
    public (int Main, int Side) CountCompleted()
    {
        // Counting goes over the config and not over the save. With three main lines in the
        // config, two of them completed, and a third completed record that the config no longer
        // lists, Main is 2. Without the config both counts are 0.
        var known = ConfigManager.GetConfigWithoutCheck<JConfigGlobalQuestsInfo>(JConfigGlobalQuestsInfo.CONFIG_NAME);
        return (Count(known?.MainLines), Count(known?.SideLines));

        int Count(List<TokenQuestLine>? questlines) => questlines?.Count(questline => GetQuestLine(questline.Item) is { Completed: true }) ?? 0;
    }

    public List<TokenCachedQuestLine> GetQuestLineStartWith(string prefix) =>
        [.. QuestLines.Where(line => line.Key.StartsWith(prefix, StringComparison.Ordinal)).Select(static line => line.Value)];

    /// <summary>In whatever questline has it first.</summary>
    public TokenCachedQuest? GetQuest(string quest)
    {
        // Scripts ask all the time.
        foreach (var line in QuestLines.Values)
        {
            // If two questlines hold the same quest, the dictionary's enumeration order decides.
            // Where that matters, use the overload that takes the questline.
            if (line.GetQuest(quest) is { } found)
                return found;
        }
        return null;
    }

    public TokenCachedQuest? GetQuest(string questline, string quest) => GetQuestLine(questline)?.GetQuest(quest);

    /// <summary>
    /// The key is the task's id as text, such as "7". A quest may have no Tasks at all, which also
    /// gives null.
    /// </summary>
    public TokenCachedTask? GetTask(string questline, string quest, string task) => GetQuest(questline, quest)?.Tasks?.GetValueOrDefault(task);

    public bool IsQuestLineViewed(string questline) => QuestLinesViewed.Contains(questline);

    /// <summary>A questline without a record gets a new one that is not stored.</summary>
    public TokenCachedQuestLine GetQuestLineToken(string questline) => GetQuestLine(questline) ?? new TokenCachedQuestLine();

    public void SaveQuestLine(string questline, TokenCachedQuestLine record)
    {
        // The whole record is replaced, with its quests and times, so start from GetQuestLineToken
        // to keep them.
        QuestLines[questline] = record;
        SetChanged();
    }

    /// <summary>
    /// Clears both flags, so an expired or completed questline counts as running again. Its quests
    /// stay.
    /// </summary>
    public void UpdateQuestLine(TokenQuestLine questline) => SetState(questline, expired: false, completed: false);

    public void ExpireQuestLine(TokenQuestLine questline) => SetState(questline, expired: true, completed: false);

    public void CompleteQuestLine(TokenQuestLine questline) => SetState(questline, expired: false, completed: true);

    /// <summary>Whether the player has yet to see how it has ended.</summary>
    public void SetEndUnseen(string? questline, bool isUnseen)
    {
        if (questline is null || GetQuestLine(questline) is not { } record || record.IsEndUnseen == isUnseen)
            return;
        record.IsEndUnseen = isUnseen;
        SetChanged();
    }

    public void ForceCompleteQuestLine(string? questline)
    {
        // A questline without a record passes this check with a fresh one, and is then stored as
        // completed with no quests.
        if (string.IsNullOrEmpty(questline) || GetQuestLineToken(questline) is not { Completed: false } record)
            return;
        (record.Expired, record.Completed) = (false, true);
        SaveQuestLine(questline, record);
    }

    public bool ResetQuestline(string? questline)
    {
        // Only the progress goes. The name stays in the viewed and listed lists.
        if (string.IsNullOrEmpty(questline) || !QuestLines.Remove(questline))
            return false;
        SetChanged();
        return true;
    }

    public void SaveQuest(string questline, string quest, TokenCachedQuest record)
    {
        GetOrAddQuestLine(questline).Quests[quest] = record;
        SetChanged();
    }

    /// <summary>A completed quest stays so.</summary>
    public void ChangeQuest(string questline, string quest, bool completed) =>
        Change(questline, quest, record => record.Completed |= completed);

    public void SetQuestShown(string questline, string quest, bool shown) =>
        Change(questline, quest, record => record.IsQuestShown = shown);

    public void SetQuestRewardShown(string questline, string quest, bool shown) =>
        Change(questline, quest, record => record.IsRewardShown = shown);

    public void ResetQuest(string questline, string quest)
    {
        if (GetQuestLine(questline) is not { } line)
            return;
        // The questline's record stays even when this was its last quest. It is then Cleared, and
        // ObjectQuestList.Init begins again with the BornList.
        line.Quests.Remove(quest);
        SetChanged();
    }

    /// <summary>The tasks of a completed quest no longer change.</summary>
    public void SaveTask(string questline, string quest, string task, TokenCachedTask record)
    {
        var quests = GetOrAddQuestLine(questline).Quests;
        if (!quests.TryGetValue(quest, out var saved))
            quests.Add(quest, saved = new TokenCachedQuest());
        // A quest added just above is never completed, so leaving here can't skip SetChanged for a
        // new record.
        if (saved.Completed)
            return;
        (saved.Tasks ??= [])[task] = record;
        SetChanged();
    }

    /// <summary>A task without a record was completed at once.</summary>
    public void SetTaskCompletionShowed(string questline, string quest, int task, bool shown)
    {
        string key = task.ToString(CultureInfo.InvariantCulture);
        // Id is set as well as the key, because TokenCachedQuest.GetTask searches by Id. Task 7
        // gets the key "7" and the Id 7.
        var record = GetTask(questline, quest, key) ?? new TokenCachedTask { Id = task, Completed = true };
        record.IsCompletionShowed = shown;
        SaveTask(questline, quest, key, record);
    }

    public void SaveQuestLineViewed(string questline)
    {
        if (IsQuestLineViewed(questline))
            return;
        QuestLinesViewed.Add(questline);
        SetChanged();
    }

    public void SaveQuestLineListed(string questline)
    {
        if (QuestLinesListed.Contains(questline))
            return;
        QuestLinesListed.Add(questline);
        SetChanged();
    }

    /// <summary>
    /// Session.Task joins both names: quest "a" and task "3" are found as "a/3".
    /// </summary>
    public TokenCachedMultitaskSession? GetMultitaskSession(string quest, string task) =>
        Sessions.Find(session => session.Task == quest + "/" + task);

    public TokenCachedMultitaskSession? GetMultitaskSession(string? identifier) =>
        identifier is null ? null : Sessions.Find(session => session.SessionIdentifier == identifier);

    /// <summary>Takes the place of the same session, or of another one for the same task.</summary>
    public void SaveMultitaskSession(TokenCachedMultitaskSession session)
    {
        int index = Sessions.FindIndex(other => other.SessionIdentifier == session.SessionIdentifier);
        // A new session for a task replaces the old one in its position. Sessions without a task
        // are matched by identifier alone, or they would overwrite each other.
        if (index < 0 && session.Task is not null)
            index = Sessions.FindIndex(other => other.Task == session.Task);
        if (index < 0)
            Sessions.Add(session);
        else
            Sessions[index] = session;
        SetChanged();
    }

    /// <summary>Those whose tasks belong to the quest.</summary>
    public void ClearMultitaskSessions(string quest) =>
        RemoveSessions(session => session.Task?.StartsWith(quest + "/", StringComparison.Ordinal) == true);

    public void RemoveMultitaskSession(string identifier) => RemoveSessions(session => session.SessionIdentifier == identifier);

    public void PassTime(int saved)
    {
        // Questlines without an end are left out, so their start times don't move.
        foreach (var line in QuestLines.Values.Where(static line => line.EndTime is not null))
        {
            // Start and end move back equally: with a set-back of 100, 1000 to 1600 becomes 900 to
            // 1500, still 600 long.
            line.PassTime(saved);
            SetChanged();
        }
    }

    /// <summary>
    /// Doesn't call SetChanged itself; the caller must do so after its own change. A new record
    /// takes the current time as its start.
    /// </summary>
    private TokenCachedQuestLine GetOrAddQuestLine(string questline)
    {
        if (!QuestLines.TryGetValue(questline, out var line))
            QuestLines.Add(questline, line = new TokenCachedQuestLine());
        return line;
    }

    private void RemoveSessions(Predicate<TokenCachedMultitaskSession> isOver)
    {
        if (Sessions.RemoveAll(isOver) > 0)
            SetChanged();
    }

    private void SetState(TokenQuestLine questline, bool expired, bool completed)
    {
        // The record may be a new one that isn't stored yet, so SaveQuestLine has to follow.
        var record = GetQuestLineToken(questline.Item);
        (record.Expired, record.Completed, record.IsHideOnExpire) = (expired, completed, !questline.CanBeProlonged);
        SaveQuestLine(questline.Item, record);
    }

    private void Change(string questline, string quest, Action<TokenCachedQuest> change)
    {
        // Unlike SaveTask, this doesn't stop at a completed quest, so its shown flags can still
        // change afterwards.
        var record = GetQuest(questline, quest) ?? new TokenCachedQuest { Tasks = [] };
        change(record);
        SaveQuest(questline, quest, record);
    }
}
