namespace Mirel.Quests;

/// <summary>How far the player has come in the daily quests. Times are Unix seconds.</summary>
public sealed class TokenDailyQuestsData : TokenBase
{
    /// <summary>Completed, but not closed yet.</summary>
    [JsonProperty("delayed_quest")]
    public string? DelayedQuest { get; set; }

    /// <summary>With the time of each.</summary>
    [JsonProperty("completed_quests")]
    public Dictionary<string, int> CompletedDailyQuests { get; } = [];

    /// <summary>Levels won during the current quest, with the moves that were left.</summary>
    [JsonProperty("completed_levels")]
    public Dictionary<string, int> CompletedLevels { get; } = [];

    [JsonProperty("start_time")]
    public int LastQuestStartTime { get; set; }

    [JsonProperty("clock")]
    public OwnClock Clock { get; set; } = new();

    [JsonProperty("duration")]
    public int LastQuestDuration { get; set; }

    [JsonProperty("daily_score")]
    public int DailyScore { get; set; }
}
