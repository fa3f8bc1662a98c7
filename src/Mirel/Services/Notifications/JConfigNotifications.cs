using MessagePack;

namespace Mirel.Services;

/// <summary>Which notifications there are. Each list belongs to one occasion.</summary>
[MessagePackObject]
public sealed class JConfigNotifications() : JConfigPure(null, false)
{
    public const string CONFIG_NAME = "rules/notifications";

    /// <summary>The most for one day.</summary>
    [Key(0), JsonProperty("limit")]
    public int Limit { get; set; }

    /// <summary>A questline will end.</summary>
    [Key(1), JsonProperty("side_quests")]
    public List<TokenNotificationItem> SideQuests { get; set => field = value ?? []; } = [];

    [Key(2), JsonProperty("first_side_quest")]
    public List<TokenNotificationItem> FirstSideQuest { get; set => field = value ?? []; } = [];

    /// <summary>A chest can be opened again.</summary>
    [Key(3), JsonProperty("chest")]
    public List<TokenNotificationItem> Chest { get; set => field = value ?? []; } = [];

    [Key(4), JsonProperty("craft")]
    public List<TokenNotificationItem> Craft { get; set => field = value ?? []; } = [];

    /// <summary>All lives are back.</summary>
    [Key(5), JsonProperty("m3_lives")]
    public List<TokenNotificationItem> M3Lives { get; set => field = value ?? []; } = [];

    /// <summary>For occasions of the calendar. None use them yet.</summary>
    [Key(6), JsonProperty("custom")]
    public List<TokenCustomNotificationItem> Custom { get; set => field = value ?? []; } = [];

    [Key(7), JsonProperty("daily_bonus")]
    public List<TokenNotificationItem> DailyBonus { get; set => field = value ?? []; } = [];

    /// <summary>By the type of an offer that will end.</summary>
    [Key(8), JsonProperty("offers")]
    public Dictionary<string, List<TokenNotificationItem>> Offers { get; set => field = value ?? []; } = [];
}

/// <summary>One notification of an occasion.</summary>
[MessagePackObject]
public sealed class TokenNotificationItem : TokenBase
{
    /// <summary>Seconds after the occasion; negative for before it.</summary>
    [Key(0), JsonProperty("time"), JsonConverter(typeof(TimespanToSecondsConverter))]
    public int Time { get; set; }

    [Key(1), JsonProperty("sound")]
    public string Sound { get; set => field = value ?? ""; } = "";

    [Key(2), JsonProperty("picture")]
    public string? Picture { get; set; }

    /// <summary>Keys of texts that mean the same.</summary>
    [Key(3), JsonProperty("text"), JsonConverter(typeof(SingleOrListConverter<string>))]
    public List<string>? Texts { get; set; }

    /// <summary>On a day with too many, the higher ones stay.</summary>
    [Key(4), JsonProperty("priority")]
    public int Priority { get; set; }

    /// <summary>It does not count towards the most that one day may have.</summary>
    [Key(5), JsonProperty("unlimited")]
    public bool IsUnlimited { get; set; }

    /// <summary>Another one each time.</summary>
    [IgnoreMember]
    public string? Text => Texts.GetRandom();
}

[MessagePackObject]
public sealed class TokenCustomNotificationItem : TokenBase
{
    [Key(0), JsonProperty("text")]
    public string? Text { get; set; }

    [Key(1), JsonProperty("start_date")]
    public int StartDate { get; set; }

    [Key(2), JsonProperty("end_data")]
    public int EndDate { get; set; }

    [Key(3), JsonProperty("time_repeat")]
    public int RepeatTime { get; set; }

    [Key(4), JsonProperty("limit")]
    public int Limit { get; set; }
}
