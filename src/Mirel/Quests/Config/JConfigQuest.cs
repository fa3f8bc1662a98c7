using MessagePack;
using Mirel.Location.Config;

namespace Mirel.Quests;

/// <summary>One quest: its tasks, what it pays, and which quests follow.</summary>
[MessagePackObject]
public sealed class JConfigQuest() : JConfigPure(null, logging: false)
{
    public const string CONFIG_PATH = "quests/";

    /// <summary>Quests that start when this one is completed.</summary>
    [Key(0), JsonProperty("born"), NamesRecords("")]
    public List<string>? BornList { get; set; }

    [Key(1), JsonProperty("comment")]
    public string? Comment { get; set; }

    [Key(2), JsonProperty("congratulation")]
    public string? Congratulation { get; set; }

    [Key(3), JsonProperty("description")]
    public string? Description { get; set; }

    [Key(4), JsonProperty("lib")]
    public TokenQuestLib? Lib { get; set; }

    [Key(5), JsonProperty("reward")]
    public List<TokenReward> RewardList { get; set; } = [];

    /// <summary>Those without numbers of their own are counted from 1.</summary>
    [Key(6), JsonProperty("tasks", ObjectCreationHandling = ObjectCreationHandling.Replace)]
    public List<TokenTask> TaskList { get; set => field = Number(value ?? []); } = [];

    [Key(7), JsonProperty("title")]
    public string? Title { get; set; }

    [Key(8), JsonProperty("tooltip")]
    public string? Tooltip { get; set; }

    /// <summary>Counted in the player's statistics.</summary>
    [Key(9), JsonProperty("is_monetization")]
    public bool IsMonetization { get; set; }

    /// <summary>Of a daily quest, in seconds.</summary>
    [Key(10), JsonProperty("duration"), JsonConverter(typeof(TimespanToSecondsConverter))]
    public int Duration { get; set; }

    /// <summary>Before a daily quest pays.</summary>
    [Key(11), JsonProperty("finish_cutscene"), NamesRecords("")]
    public string? FinishWithCutScene { get; set; }

    [Key(12), JsonProperty("finishes_quest_line")]
    public bool FinishesQuestline { get; set; }

    /// <summary>With "location/"; empty for the questline's own.</summary>
    [Key(13), JsonProperty("location"), NamesRecords("")]
    public string? Location { get; set; }

    /// <summary>Null when there is no such quest.</summary>
    public static JConfigQuest? Find(string name) => ConfigManager.FindConfig<JConfigQuest>(name);

    private static List<TokenTask> Number(List<TokenTask> tasks)
    {
        if (tasks is [{ } first, { } second, ..] && first.Id == second.Id)
        {
            for (int i = 0; i < tasks.Count; i++)
                tasks[i].Id = i + 1;
        }
        return tasks;
    }
}

[MessagePackObject]
public sealed class TokenQuestLib : TokenBase
{
    [Key(0), JsonProperty("icon"), JsonConverter(typeof(TokenLibObjectConverter))]
    public TokenLibObject? Icon { get; set; }

    [Key(1), JsonProperty("visual")]
    public TokenLibVisual? Visual { get; set; }
}

/// <summary>Names one quest of a questline.</summary>
public sealed class TokenQuest : TokenBase
{
    [JsonProperty("item")]
    public string Item { get; set; } = "";
}
