using MessagePack;
using Newtonsoft.Json.Linq;

namespace Mirel.Quests;

/// <summary>One questline: the quests that it begins with, where it takes place, and how it is shown.</summary>
[MessagePackObject]
public sealed class JConfigGlobalQuestLine() : JConfigPure(null, logging: false)
{
    public const string CONFIG_PATH = "quest_lines/";

    /// <summary>The time of a questline stands in the list of all: these keys of its own record change nothing.</summary>
    [JsonConstructor]
    private JConfigGlobalQuestLine(JToken? starttime, JToken? endtime, JToken? duration, JToken? prolong, [JsonProperty("block_slot")] JToken? blockSlot) : this()
    {
    }

    /// <summary>Quests that start with it. Each names those that follow.</summary>
    [Key(0), JsonProperty("born"), NamesRecords("")]
    public List<string> BornList { get; set; } = [];

    [Key(1), JsonProperty("cleanup")]
    public TokenQuestlineCleanup? Cleanup { get; set; }

    [Key(2), JsonProperty("message")]
    public TokenQuestLineMessages? Messages { get; set; }

    /// <summary>Text of the window at its end.</summary>
    [Key(3), JsonProperty("congratulation")]
    public string? Congratulation { get; set; }

    [Key(4), JsonProperty("expire_position_priority")]
    public bool HasExpirePositionPriority { get; set; }

    [Key(5), JsonProperty("description")]
    public string? Description { get; set; }

    /// <summary>So many hours before its end the countdown warns.</summary>
    [Key(6), JsonProperty("start_warning")]
    public int StartWarning { get; set; }

    [Key(7), JsonProperty("lib")]
    public TokenGlobalQuestLib? Lib { get; set; }

    [Key(8), JsonProperty("priceperday")]
    public int PricePerDay { get; set; }

    [Key(9), JsonProperty("quantity")]
    public int Quantity { get; set; }

    /// <summary>A main questline pays it in the window at its end; others only show it.</summary>
    [Key(10), JsonProperty("reward")]
    public List<TokenReward> RewardList { get; set; } = [];

    [Key(11), JsonProperty("title")]
    public string? Title { get; set; }

    [Key(12), JsonProperty("tooltip")]
    public string? Tooltip { get; set; }

    /// <summary>Stations on its progress window.</summary>
    [Key(13), JsonProperty("wp")]
    public List<TokenQuestLineWaypoint>? Waypoints { get; set; }

    /// <summary>By these the navigation finds its category.</summary>
    [Key(14), JsonProperty("tags")]
    public List<string>? Tags { get; set; }

    [Key(15), JsonProperty("ribbon")]
    public TokenQuestLineRibbon? Ribbon { get; set; }

    /// <summary>How many quests its windows speak of.</summary>
    [Key(16), JsonProperty("quests_count")]
    public int QuestsCount { get; set; }

    /// <summary>For a daily questline: when it begins to give quests.</summary>
    [Key(17), JsonProperty("activation_events")]
    public List<TokenEvent> ActivationEventsList { get; set; } = [];

    [Key(18), JsonProperty("daily_lists")]
    public List<TokenDailyQuestsList> DailyLists { get; set; } = [];

    /// <summary>With "location/".</summary>
    [Key(19), JsonProperty("location"), NamesRecords("")]
    public string? Location { get; set; }

    [IgnoreMember]
    public QuestLineTypeEnum LineType { get; private set; }

    [IgnoreMember]
    public bool IsDailyQuestLine => DailyLists.Count > 0;

    [IgnoreMember]
    public bool HasRibbon => Ribbon is { Active: true };

    /// <summary>Where it takes place, as far as its quests don't say otherwise.</summary>
    /// <exception cref="InvalidOperationException">Nothing names a place.</exception>
    [IgnoreMember]
    public string DefaultLocation
    {
        get
        {
            if (Location.IsFilled())
                return Location;
            if (JConfigContentMap.Instance.GetLocationsForQuestline(Self ?? "") is [var only])
                return JConfigContentMap.LocationFolder + only;
            BugTrack.NotifyError(BugData.Get(this).Add(Self + " not a single locations in content map!"));
            return Waypoints?.Find(static station => station.Location.IsFilled())?.Location
                ?? throw new InvalidOperationException("Can't find location for questline " + Self);
        }
    }

    public void SetType(QuestLineTypeEnum type) => LineType = type;

    public bool IsFitInTags(List<string>? tags)
    {
        if (tags is null)
            Log.Error(this, "IsFitInTags:: Recieved tags is null!");
        return tags is not null && Tags?.Exists(tags.Contains) == true;
    }
}

/// <summary>What belongs to a questline without bearing its name.</summary>
[MessagePackObject]
public sealed class TokenQuestlineCleanup : TokenBase
{
    [Key(0), JsonProperty("inventory")]
    public List<string>? Inventory { get; set; }

    [Key(1), JsonProperty("locations")]
    public List<string>? Locations { get; set; }

    [Key(2), JsonProperty("quests")]
    public List<string>? Quests { get; set; }
}

[MessagePackObject]
public sealed class TokenQuestLineMessages : TokenBase
{
    /// <summary>While it is locked.</summary>
    [Key(0), JsonProperty("error")]
    public TokenStateMessageBase? Error { get; set; }

    [Key(1), JsonProperty("complete")]
    public TokenStateMessageBase? Complete { get; set; }

    [Key(2), JsonProperty("expire")]
    public TokenStateMessageBase? Expire { get; set; }
}

[MessagePackObject]
public sealed class TokenGlobalQuestLib : TokenBase
{
    [Key(0), JsonProperty("foto")]
    public TokenLibObject? Foto { get; set; }

    [Key(1), JsonProperty("icon")]
    public TokenLibObject? Icon { get; set; }

    [Key(2), JsonProperty("waiticon")]
    public TokenLibObject? WaitIcon { get; set; }

    [Key(3), JsonProperty("label")]
    public TokenLibObject? LabelIcon { get; set; }

    [Key(4), JsonProperty("person")]
    public TokenLibPerson? Person { get; set; }
}

/// <summary>
/// A station on the way through a questline. Its groups of events are walked in order: one whose activation does not hold yet
/// locks it, one whose closure does not hold opens it, and past the last one it is complete.
/// </summary>
[MessagePackObject]
public sealed class TokenQuestLineWaypoint : TokenBase
{
    /// <summary>With "location/".</summary>
    [Key(0), JsonProperty("location")]
    public string? Location { get; set; }

    [Key(1), JsonProperty("icon")]
    public TokenLibObject? Icon { get; set; }

    [Key(2), JsonProperty("position")]
    public int Position { get; set; }

    /// <summary>Further groups after its own.</summary>
    [Key(3), JsonProperty("intervals")]
    public List<TokenEventGroup> IntervalsList { get; set; } = [];

    [Key(4), JsonProperty("activation_events")]
    public List<TokenEvent> ActivationEventsList { get; set; } = [];

    [Key(5), JsonProperty("closure_events")]
    public List<TokenEvent> ClosureEventsList { get; set; } = [];

    [Key(6), JsonProperty("title")]
    public string? Title { get; set; }
}

[MessagePackObject]
public sealed class TokenEventGroup : TokenBase
{
    [Key(0), JsonProperty("activation_events")]
    public List<TokenEvent> ActivationEventsList { get; set; } = [];

    [Key(1), JsonProperty("closure_events")]
    public List<TokenEvent> ClosureEventsList { get; set; } = [];
}

[MessagePackObject]
[method: JsonConstructor]
public sealed class TokenQuestLineRibbon(bool active, string? title, string? color, string? outlineColor) : TokenBase
{
    [Key(0), JsonProperty("active")]
    public bool Active { get; } = active;

    [Key(1), JsonProperty("title")]
    public string? Title { get; } = title;

    [Key(2), JsonProperty("color")]
    public string? HtmlStringColor { get; } = color;

    [Key(3), JsonProperty("outlineColor")]
    public string? HtmlStringOutlineColor { get; } = outlineColor;

    [IgnoreMember]
    public Color RibbonColor { get; } = Parse(color);

    [IgnoreMember]
    public Color OutLineColor { get; } = Parse(outlineColor);

    private static Color Parse(string? text)
    {
        if (Color.TryParse(text, out var color))
            return color;
        Log.Error(typeof(TokenQuestLineRibbon), "Can't parse color from htmlString=", text);
        return Color.White;
    }
}

/// <summary>Daily quests that come into play together.</summary>
[MessagePackObject]
public sealed class TokenDailyQuestsList : TokenBase
{
    /// <summary>Without any it never opens.</summary>
    [Key(0), JsonProperty("activation_events")]
    public List<TokenEvent>? ActivationEventsList { get; set; }

    [Key(1), JsonProperty("quests"), NamesRecords("")]
    public List<string> Quests { get; set; } = [];
}
