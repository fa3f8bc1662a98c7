using Newtonsoft.Json;

namespace Mirel.Quests;

/// <summary>The questlines of the game.</summary>
public sealed class JConfigGlobalQuestsInfo() : JConfigInstance<JConfigGlobalQuestsInfo>(CONFIG_NAME)
{
    public const string CONFIG_NAME = "rules/quest_lines";

    public static JConfigGlobalQuestsInfo Instance => GetInstanceWithoutCheckReady(CONFIG_NAME);

    [JsonProperty("main")]
    public List<TokenQuestLine> MainLines { get; set; } = [];

    [JsonProperty("side")]
    public List<TokenQuestLine> SideLines { get; set; } = [];

    [JsonProperty("special")]
    public List<TokenQuestLine> SpecialLines { get; set; } = [];

    [JsonProperty("daily")]
    public List<TokenQuestLine> DailyLines { get; set; } = [];

    /// <summary>While there is a free slot, a side questline offers itself.</summary>
    [JsonProperty("auto_side_questline")]
    public bool MakeAutoSideQuestLineOffer { get; set; }

    /// <summary>How the list of side and special questlines is divided.</summary>
    [JsonProperty("navigation")]
    public List<JNavigationCategory> Navigation { get; set; } = [];

    [JsonProperty("slots")]
    public TokenQuestPanelConfig SlotConfig { get; set; } = new(null, null, null, null);
}

/// <summary>How many questlines of each type the player can follow at once.</summary>
[method: JsonConstructor]
public sealed class TokenQuestPanelConfig(TokenSlotConfig? main, TokenSlotConfig? side, TokenSlotConfig? special, TokenSlotConfig? daily) : TokenBase
{
    public const int DEFAULT_SIDE_SLOTS = 3;

    [JsonProperty("main")]
    public TokenSlotConfig Main { get; } = main ?? new TokenSlotConfig { Limit = 1 };

    [JsonProperty("side")]
    public TokenSlotConfig Side { get; } = side ?? new TokenSlotConfig { Limit = DEFAULT_SIDE_SLOTS };

    /// <summary>Those beyond the limit take slots of side questlines.</summary>
    [JsonProperty("special")]
    public TokenSlotConfig Special { get; } = special ?? new TokenSlotConfig { Limit = 1 };

    [JsonProperty("daily")]
    public TokenSlotConfig Daily { get; } = daily ?? new TokenSlotConfig { Limit = 1 };
}

public sealed class TokenSlotConfig : TokenBase
{
    [JsonProperty("limit")]
    public int Limit { get; set; }

    /// <summary>As long as fewer slots are taken, questlines ask to be started and not only to be looked at.</summary>
    [JsonProperty("auto_start_count")]
    public int AutoStartCount { get; set; }
}
