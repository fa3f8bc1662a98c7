using GameCore.Scripting;

namespace Mirel.Quests;

/// <summary>How far the player has come in a questline.</summary>
public sealed class TokenCachedQuestLine : TokenBase, ICachedQuestLine
{
    public TokenCachedQuestLine() : this(null)
    {
    }

    [JsonConstructor]
    private TokenCachedQuestLine([JsonProperty("time_started")] int? timeStarted) => TimeStarted = timeStarted ?? SynchronousDateTime.UtcNowTimeStamp;

    /// <summary>By config path.</summary>
    [JsonProperty("quests")]
    public Dictionary<string, TokenCachedQuest> Quests { get; set => field = value ?? []; } = [];

    [JsonProperty("completed")]
    public bool Completed { get; set; }

    [JsonProperty("expired", DefaultValueHandling = DefaultValueHandling.Ignore)]
    public bool Expired { get; set; }

    [JsonProperty("time_started")]
    public int TimeStarted { get; set; }

    /// <summary>0 for never.</summary>
    [JsonProperty("last_prolong")]
    public int LastProlong { get; set; }

    /// <summary>Without one the questline has no end.</summary>
    [JsonProperty("time_ended")]
    public int? EndTime { get; set; }

    /// <summary>Only of one that has an end.</summary>
    [JsonProperty("clock")]
    public OwnClock? Clock { get; set; }

    /// <summary>It cannot be prolonged.</summary>
    [JsonProperty("is_hide_on_expire")]
    public bool IsHideOnExpire { get; set; }

    /// <summary>Completed ones by which the player has not yet seen the chapter go on.</summary>
    [JsonProperty("unseen_quests", DefaultValueHandling = DefaultValueHandling.Ignore)]
    public int UnseenQuests { get; set; }

    /// <summary>It is complete or has run out of time, and the player has not yet closed the window that says so.</summary>
    [JsonProperty("end_unseen", DefaultValueHandling = DefaultValueHandling.Ignore)]
    public bool IsEndUnseen { get; set; }

    public bool Cleared => Quests.Count == 0;

    public bool Restarted => LastProlong != 0;

    public int GetCompletedQuestsCount => Quests.Values.Count(static quest => quest.Completed);

    public TokenCachedQuest? GetQuest(string name) => Quests.GetValueOrDefault(name);

    public IReadOnlyCollection<string> GetAllQuestsKeys() => Quests.Keys;

    public IReadOnlyCollection<ICachedQuest> GetAllQuests() => Quests.Values;

    /// <inheritdoc cref="ILastingEntry.PassTime"/>
    public void PassTime(int saved)
    {
        int setBack = (Clock ??= new OwnClock()).Pass(saved);
        (TimeStarted, LastProlong, EndTime) = (TimeStarted - setBack, Restarted ? LastProlong - setBack : 0, EndTime - setBack);
        // It had run out by a clock that was ahead.
        Expired &= EndTime <= SynchronousDateTime.UtcNowTimeStamp;
    }

    ICachedQuest? ICachedQuestLine.GetQuest(string name) => GetQuest(name);
}

public sealed class TokenCachedQuest : TokenBase, ICachedQuest
{
    /// <summary>By id, as text.</summary>
    [JsonProperty("tasks")]
    public Dictionary<string, TokenCachedTask>? Tasks { get; set; }

    [JsonProperty("completed")]
    public bool Completed { get; set; }

    [JsonProperty("is_reward_shown")]
    public bool IsRewardShown { get; set; }

    [JsonProperty("is_quest_shown")]
    public bool IsQuestShown { get; set; }

    public TokenCachedTask? GetTask(int id) => Tasks?.Values.FirstOrDefault(task => task.Id == id);

    public IReadOnlyCollection<ICachedQuestTask> GetAllTasks() => Tasks is { } tasks ? tasks.Values : [];

    ICachedQuestTask? ICachedQuest.GetTask(int id) => GetTask(id);
}

public sealed class TokenCachedTask : TokenBase, ICachedQuestTask
{
    [JsonProperty("id")]
    public int Id { get; set; }

    /// <summary>The conditions still to be met.</summary>
    [JsonProperty("events")]
    public List<TokenEvent>? Events { get; set; }

    [JsonProperty("completed")]
    public bool Completed { get; set; }

    [JsonProperty("completion_showed")]
    public bool IsCompletionShowed { get; set; }

    [JsonProperty("scriptCount")]
    public int? ScriptCount { get; set; }
}
