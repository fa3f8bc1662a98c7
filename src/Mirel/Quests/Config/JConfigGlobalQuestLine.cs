using Events;
using Mirel.Config;
using Mirel.Economy;
using Newtonsoft.Json;

namespace Mirel.Quests;

/// <summary>One questline: the quests that it begins with, where it takes place, and how it is shown.</summary>
public sealed class JConfigGlobalQuestLine() : JConfigPure(null, logging: false)
{
    public const string CONFIG_PATH = "quest_lines/";

    /// <summary>Quests that start with it. Each names those that follow.</summary>
    [JsonProperty("born"), NamesRecords("")]
    public List<string> BornList { get; set; } = [];

    [JsonProperty("cleanup")]
    public TokenQuestlineCleanup? Cleanup { get; set; }

    [JsonProperty("message")]
    public TokenQuestLineMessages? Messages { get; set; }

    /// <summary>Text of the window at its end.</summary>
    [JsonProperty("congratulation")]
    public string? Congratulation { get; set; }

    [JsonProperty("title")]
    public string? Title { get; set; }

    [JsonProperty("description")]
    public string? Description { get; set; }

    /// <summary>So many hours before its end the countdown warns.</summary>
    [JsonProperty("start_warning")]
    public int StartWarning { get; set; }

    [JsonProperty("lib")]
    public TokenGlobalQuestLib? Lib { get; set; }

    /// <summary>A main questline pays it in the window at its end; others only show it.</summary>
    [JsonProperty("reward")]
    public List<TokenReward> RewardList { get; set; } = [];

    /// <summary>Stations on its progress window.</summary>
    [JsonProperty("wp")]
    public List<TokenQuestLineWaypoint>? Waypoints { get; set; }

    /// <summary>By these the navigation finds its category.</summary>
    [JsonProperty("tags")]
    public List<string>? Tags { get; set; }

    [JsonProperty("ribbon")]
    public TokenQuestLineRibbon? Ribbon { get; set; }

    /// <summary>How many quests its windows speak of.</summary>
    [JsonProperty("quests_count")]
    public int QuestsCount { get; set; }

    /// <summary>For a daily questline: when it begins to give quests.</summary>
    [JsonProperty("activation_events")]
    public List<TokenEvent> ActivationEventsList { get; set; } = [];

    [JsonProperty("daily_lists")]
    public List<TokenDailyQuestsList> DailyLists { get; set; } = [];

    /// <summary>With "location/".</summary>
    [JsonProperty("location"), NamesRecords("")]
    public string? Location { get; set; }

    public QuestLineTypeEnum LineType { get; private set; }

    public bool IsDailyQuestLine => DailyLists.Count > 0;

    public bool HasRibbon => Ribbon is { Active: true };

    /// <summary>Where it takes place, as far as its quests don't say otherwise.</summary>
    /// <exception cref="InvalidOperationException">Nothing names a place.</exception>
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
public sealed class TokenQuestlineCleanup : TokenBase
{
    [JsonProperty("locations")]
    public List<string>? Locations { get; set; }

    [JsonProperty("quests")]
    public List<string>? Quests { get; set; }
}

public sealed class TokenQuestLineMessages : TokenBase
{
    /// <summary>While it is locked.</summary>
    [JsonProperty("error")]
    public TokenStateMessageBase? Error { get; set; }

    [JsonProperty("complete")]
    public TokenStateMessageBase? Complete { get; set; }

    [JsonProperty("expire")]
    public TokenStateMessageBase? Expire { get; set; }
}

public sealed class TokenGlobalQuestLib : TokenBase
{
    [JsonProperty("foto")]
    public TokenLibObject? Foto { get; set; }

    [JsonProperty("icon")]
    public TokenLibObject? Icon { get; set; }

    [JsonProperty("waiticon")]
    public TokenLibObject? WaitIcon { get; set; }

    [JsonProperty("label")]
    public TokenLibObject? LabelIcon { get; set; }

    [JsonProperty("person")]
    public TokenLibPerson? Person { get; set; }
}

/// <summary>
/// A station on the way through a questline. Its groups of events are walked in order: one whose activation does not hold yet
/// locks it, one whose closure does not hold opens it, and past the last one it is complete.
/// </summary>
public sealed class TokenQuestLineWaypoint : TokenBase
{
    /// <summary>With "location/".</summary>
    [JsonProperty("location")]
    public string? Location { get; set; }

    [JsonProperty("icon")]
    public TokenLibObject? Icon { get; set; }

    [JsonProperty("title")]
    public string? Title { get; set; }

    [JsonProperty("activation_events")]
    public List<TokenEvent> ActivationEventsList { get; set; } = [];

    [JsonProperty("closure_events")]
    public List<TokenEvent> ClosureEventsList { get; set; } = [];

    /// <summary>Further groups after its own.</summary>
    [JsonProperty("intervals")]
    public List<TokenEventGroup> IntervalsList { get; set; } = [];
}

public sealed class TokenEventGroup : TokenBase
{
    [JsonProperty("activation_events")]
    public List<TokenEvent> ActivationEventsList { get; set; } = [];

    [JsonProperty("closure_events")]
    public List<TokenEvent> ClosureEventsList { get; set; } = [];
}

[method: JsonConstructor]
public sealed class TokenQuestLineRibbon(bool active, string? title, string? color, string? outlineColor) : TokenBase
{
    [JsonProperty("active")]
    public bool Active { get; } = active;

    [JsonProperty("title")]
    public string? Title { get; } = title;

    [JsonIgnore]
    public Engine.Color RibbonColor { get; } = Parse(color);

    [JsonIgnore]
    public Engine.Color OutLineColor { get; } = Parse(outlineColor);

    private static Engine.Color Parse(string? text)
    {
        if (Engine.Color.TryParse(text, out var color))
            return color;
        Log.Error(typeof(TokenQuestLineRibbon), "Can't parse color from htmlString=", text);
        return Engine.Color.White;
    }
}

/// <summary>Daily quests that come into play together.</summary>
public sealed class TokenDailyQuestsList : TokenBase
{
    /// <summary>Without any it never opens.</summary>
    [JsonProperty("activation_events")]
    public List<TokenEvent>? ActivationEventsList { get; set; }

    [JsonProperty("quests"), NamesRecords("")]
    public List<string> Quests { get; set; } = [];
}
