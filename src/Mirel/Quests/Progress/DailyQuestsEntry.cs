/*
 * Keeps the state of the daily quests in the save under its own key. Simple values are set through
 * Change, which alters the data and then calls SetChanged; methods that work on the collections
 * call SetChanged themselves, and any new one has to do the same.
 */
using Kernova.Saves;

namespace Mirel.Quests;

public sealed class DailyQuestsData : EmptyChangableData
{
    [JsonProperty("info")]
    public TokenDailyQuestsData Info { get; } = new();
}

/// <summary>How far the player has come in the daily quests.</summary>
public sealed class DailyQuestsEntry(ISaver saver) : AbstractMirelEntry<DailyQuestsData>(saver), ILastingEntry
{
    /// <summary>
    /// The clock starts anew with each start time, because PassTime measures from it.
    /// </summary>
    public int LastQuestStartTime { get => Info.LastQuestStartTime; set => Change(info => (info.LastQuestStartTime, info.Clock) = (value, OwnClock.Start())); }

    public int LastQuestDuration { get => Info.LastQuestDuration; set => Change(info => info.LastQuestDuration = value); }

    public int DailyScore { get => Info.DailyScore; set => Change(info => info.DailyScore = value); }

    public string? DelayedQuest { get => Info.DelayedQuest; set => Change(info => info.DelayedQuest = value); }

    private TokenDailyQuestsData Info => Data.Info;

    public override string GetKey() => "daily_quests";

    public void PassTime(int saved)
    {
        // 0 stands for no start and must stay 0. Otherwise the start moves back: if Pass gives 50,
        // 1000 becomes 950.
        if (LastQuestStartTime != 0)
            Change(info => info.LastQuestStartTime -= info.Clock.Pass(saved));
    }

    public List<string> GetCompletedQuestsList() => [.. Info.CompletedDailyQuests.Keys];

    public List<string> GetLevelsWithMovesLeft(int movesLeft) =>
        [.. Info.CompletedLevels.Where(level => level.Value >= movesLeft).Select(static level => level.Key)];

    public void AddCompletedQuest(string quest, int time)
    {
        // The first time stays; a repeated quest changes nothing and marks nothing.
        if (Info.CompletedDailyQuests.TryAdd(quest, time))
            SetChanged();
    }

    public void AddCompletedLevel(string level, int movesLeft)
    {
        // The first result counts, even if a later one has more moves left.
        if (Info.CompletedLevels.TryAdd(level, movesLeft))
            SetChanged();
    }

    public void ResetQuests()
    {
        Info.CompletedDailyQuests.Clear();
        SetChanged();
    }

    public void ResetDailyParams()
    {
        // Completed quests stay; ResetQuests clears those. The score is set directly, so one
        // SetChanged serves both.
        Info.CompletedLevels.Clear();
        Info.DailyScore = 0;
        SetChanged();
    }

    public string? ParamsToJson() => JsonCoder.Encode(Data, isIndented: true);

    private void Change(Action<TokenDailyQuestsData> change)
    {
        change(Info);
        SetChanged();
    }
}
