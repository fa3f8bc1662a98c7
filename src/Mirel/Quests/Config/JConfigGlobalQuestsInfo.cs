using MessagePack;

namespace Mirel.Quests;

/// <summary>The questlines of the game.</summary>
[MessagePackObject]
public sealed class JConfigGlobalQuestsInfo() : JConfigInstance<JConfigGlobalQuestsInfo>(CONFIG_NAME)
{
    public const string CONFIG_NAME = "rules/quest_lines";

    [IgnoreMember]
    public static JConfigGlobalQuestsInfo Instance => GetInstanceWithoutCheckReady(CONFIG_NAME);

    [Key(0), JsonProperty("main")]
    public List<TokenQuestLine> MainLines { get; set; } = [];

    [Key(1), JsonProperty("side")]
    public List<TokenQuestLine> SideLines { get; set; } = [];

    [Key(2), JsonProperty("special")]
    public List<TokenQuestLine> SpecialLines { get; set; } = [];

    [Key(3), JsonProperty("daily")]
    public List<TokenQuestLine> DailyLines { get; set; } = [];

    /// <summary>While there is a free slot, a side questline offers itself.</summary>
    [Key(4), JsonProperty("auto_side_questline")]
    public bool MakeAutoSideQuestLineOffer { get; set; }

    [Key(5), JsonProperty("allow_reward_window")]
    public bool IsRewardWindowAllowed { get; set; }

    [Key(6), JsonProperty("auto_side_questline_delay")]
    public float QuestLineAutoStartDelay { get; set; }

    [Key(7), JsonProperty("slots", ObjectCreationHandling = ObjectCreationHandling.Replace)]
    public TokenQuestPanelConfig SlotConfig { get; set; } = new(null, null, null, null);

    /// <summary>How the list of side and special questlines is divided.</summary>
    [Key(8), JsonProperty("navigation")]
    public List<JNavigationCategory> NavigationCategories { get; set; } = [];
}

/// <summary>How many questlines of each type the player can follow at once.</summary>
[MessagePackObject]
[method: JsonConstructor]
public sealed class TokenQuestPanelConfig(TokenSlotConfig? main, TokenSlotConfig? side, TokenSlotConfig? special, TokenSlotConfig? daily) : TokenBase
{
    public const int DEFAULT_SIDE_SLOTS = 3;

    [Key(0), JsonProperty("main")]
    public TokenSlotConfig Main { get; } = main ?? new TokenSlotConfig { Limit = 1 };

    [Key(1), JsonProperty("side")]
    public TokenSlotConfig Side { get; } = side ?? new TokenSlotConfig { Limit = DEFAULT_SIDE_SLOTS };

    /// <summary>Those beyond the limit take slots of side questlines.</summary>
    [Key(2), JsonProperty("special")]
    public TokenSlotConfig Special { get; } = special ?? new TokenSlotConfig { Limit = 1 };

    [Key(3), JsonProperty("daily")]
    public TokenSlotConfig Daily { get; } = daily ?? new TokenSlotConfig { Limit = 1 };
}

[MessagePackObject]
public sealed class TokenSlotConfig : TokenBase
{
    [Key(0), JsonProperty("limit")]
    public int Limit { get; set; }

    /// <summary>As long as fewer slots are taken, questlines ask to be started and not only to be looked at.</summary>
    [Key(1), JsonProperty("auto_start_count")]
    public int AutoStartCount { get; set; }
}
