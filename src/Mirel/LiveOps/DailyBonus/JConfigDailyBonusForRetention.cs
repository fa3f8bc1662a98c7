using MessagePack;

namespace Mirel.LiveOps;

/// <summary>The gifts that a player gets for coming back every day.</summary>
[MessagePackObject]
public sealed class JConfigDailyBonusForRetention() : JConfigPure(null, false)
{
    public const string CONFIG_NAME = "rules/daily_bonus";

    /// <summary>A packed record has no usual values: what is missing in it is 0.</summary>
    [SerializationConstructor]
    public JConfigDailyBonusForRetention(bool active) : this() =>
        (Active, RestoreAvail, ShowAtFirstSession, ShowOnLocation) = (active, false, false, false);

    [Key(0), JsonProperty("active")]
    public bool Active { get; set; } = true;

    /// <summary>Text over the gifts; empty for none.</summary>
    [Key(1), JsonProperty("description")]
    public string Description { get; set => field = value ?? ""; } = "";

    [Key(2), JsonProperty("days")]
    public List<TokenDailyBonusForRetentionDay> Days { get; set => field = value ?? []; } = [];

    [Key(3), JsonProperty("activation_events"), JsonConverter(typeof(SingleOrListConverter<TokenEvent>))]
    public List<TokenEvent> ActivationEventsList { get; set => field = value ?? []; } = [];

    [Key(4), JsonProperty("completion_events"), JsonConverter(typeof(SingleOrListConverter<TokenEvent>))]
    public List<TokenEvent> CompletionEventsList { get; set => field = value ?? []; } = [];

    [Key(5), JsonProperty("expired_days")]
    public bool RestoreAvail { get; set; } = true;

    /// <summary>Also in the first session of a new player.</summary>
    [Key(6), JsonProperty("show_first_session")]
    public bool ShowAtFirstSession { get; set; } = true;

    [Key(7), JsonProperty("show_on_location")]
    public bool ShowOnLocation { get; set; } = true;

    [Key(8), JsonProperty("no_button")]
    public bool IsNoButton { get; set; }

    /// <summary>The hour at which a new day begins, by the player's clock.</summary>
    [Key(9), JsonProperty("next_reward_hour")]
    public int NextRewardHour { get; set; }

    [IgnoreMember]
    public bool IsNeedButton => !IsNoButton;

    /// <summary>Another name of the same setting.</summary>
    [IgnoreMember, JsonProperty("restore_avail")]
    public bool RestoreAvailable { set => RestoreAvail = value; }
}

/// <summary>One gift. Where the player is in the row of gifts is marked on it as well, and never read from a file.</summary>
[MessagePackObject]
public sealed class TokenDailyBonusForRetentionDay : TokenBase
{
    /// <summary>A missed day with this price is lost.</summary>
    public const int INVALID_RESTORE_PRICE = -1;

    public TokenDailyBonusForRetentionDay()
    {
    }

    /// <summary>A packed record has no usual values: what is missing in it is 0.</summary>
    [SerializationConstructor]
    public TokenDailyBonusForRetentionDay(string? id) => (ID, RestorePrice) = (id!, 0);

    [Key(0), JsonProperty("id")]
    public string ID { get; set => field = value ?? ""; } = "";

    [Key(1), JsonProperty("title")]
    public string Title { get; set => field = value ?? ""; } = "";

    /// <summary>The first group's item is the gift that shows.</summary>
    [Key(2), JsonProperty("reward"), JsonConverter(typeof(SingleOrListConverter<TokenDropGroup>))]
    public List<TokenDropGroup> RewardList { get; set => field = value ?? []; } = [];

    [Key(3), JsonProperty("reward_icon")]
    public string? RewardIcon { get; set; }

    [Key(4), JsonProperty("reward_value")]
    public int RewardValue { get; set; }

    /// <summary>What it costs to win a missed day back, in crystals.</summary>
    [Key(5), JsonProperty("restore_price")]
    public int RestorePrice { get; set; } = INVALID_RESTORE_PRICE;

    [IgnoreMember]
    public bool IsClaimed { get; set; }

    [IgnoreMember]
    public bool IsClaimReady { get; set; }

    [IgnoreMember]
    public bool IsToday { get; set; }

    [IgnoreMember]
    public bool IsTomorrow { get; set; }

    protected override string ToStringWithoutParenthesis(EToString flags) =>
        base.ToStringWithoutParenthesis(flags).AddProperty("id", ID, flags) ?? "";
}
