namespace Mirel.LiveOps;

/// <summary>A mini-event as configured.</summary>
public sealed class TokenMiniEvent : TokenBase
{
    [JsonProperty("event_type")]
    public MiniEvents.EventType EventType { get; set; }

    /// <summary>Its run, its completions and its time are kept under it.</summary>
    [JsonProperty("event_name")]
    public string Name { get; set; } = "";

    /// <summary>The game event that moves it on.</summary>
    [JsonProperty("progress_provider")]
    public EventEnum ProviderEvt { get; set; }

    [JsonProperty("provider_item")]
    public CumulativeItems ProviderItem { get; set; }

    /// <summary>Besides the usual conditions for its first start; met during play, they start it at once.</summary>
    [JsonProperty("first_start_events"), JsonConverter(typeof(SingleOrListConverter<TokenEvent>))]
    public List<TokenEvent>? FirstStartActivationEvents { get; set; }

    /// <summary>Without any it never starts.</summary>
    [JsonProperty("regular_start_conditions"), JsonConverter(typeof(SingleOrListConverter<TokenEvent>))]
    public List<TokenEvent>? RegularStartActivationEvents { get; set; }

    /// <summary>End it before its time. Null for never; an empty list closes it for good.</summary>
    [JsonProperty("closure_events"), JsonConverter(typeof(SingleOrListConverter<TokenEvent>))]
    public List<TokenEvent>? ClosureEvents { get; set; }

    /// <summary>In seconds; 0 for no end.</summary>
    [JsonProperty("duration"), JsonConverter(typeof(TimespanToSecondsConverter))]
    public int Duration { get; set; }

    [JsonProperty("windows")]
    public List<TokenMiniEventWindow>? Windows { get; set; }

    [JsonProperty("structure")]
    public TokenMiniEventStructure? Structure { get; set; }

    /// <summary>The provider as game events are compared with it, with its item if it has one.</summary>
    [JsonIgnore]
    public string ProgressProvider => ProviderItem == CumulativeItems.none ? ProviderEvt.GetName() : $"{ProviderEvt.GetName()}:{ProviderItem}";

    /// <summary>Each step is a won level.</summary>
    [JsonIgnore]
    public bool CountsWins => ProviderEvt == EventEnum.Match3LevelCompleted || ProviderItem == CumulativeItems.win_level;

    [JsonIgnore]
    public List<TokenMiniEventGift> Gifts => Structure?.Gifts ?? [];

    public TokenMiniEventWindow? GetWindow(TokenMiniEventWindow.WindowType type) => Windows?.Find(window => window.Type == type);

    /// <summary>With conditions of its own: whoever waits for them takes out what is met.</summary>
    public TokenMiniEvent Clone()
    {
        var copy = (TokenMiniEvent)MemberwiseClone();
        copy.RegularStartActivationEvents = RegularStartActivationEvents.CloneList();
        copy.ClosureEvents = ClosureEvents.CloneList();
        return copy;
    }
}

/// <summary>What <see cref="EventEnum.Accumulate"/> counts. The names are those of its items.</summary>
public enum CumulativeItems
{
    none = 0,
    score = 1,
    rotate_wheel = 2,

    /// <summary>One up for a won level, one down for a lost one.</summary>
    win_level = 3,
    use_tool = 4,

    /// <summary>Those that are chosen before a level.</summary>
    use_booster = 5,
    match_gems = 6,
}

public sealed class TokenMiniEventStructure : TokenBase
{
    /// <summary>A stair with so many steps is a teapot that fills; without, it is a tree that grows.</summary>
    [JsonProperty("count")]
    public int Count { get; set; }

    /// <summary>Of a stair, the lowest first.</summary>
    [JsonProperty("gifts")]
    public List<TokenMiniEventGift>? Gifts { get; set; }

    /// <summary>What each level of a buff brings, from level 1.</summary>
    [JsonProperty("buffs")]
    public List<List<TokenReward>>? Buffs { get; set; }
}

public sealed class TokenMiniEventGift : TokenBase
{
    /// <summary>Closed.</summary>
    [JsonProperty("icon")]
    public TokenLibObject? Icon { get; set; }

    [JsonProperty("open_icon")]
    public TokenLibObject? OpenIcon { get; set; }

    [JsonProperty("chest_icon_index")]
    public int ChestIconIndex { get; set; }

    /// <summary>The progress that earns it. No other gift of the event has the same.</summary>
    [JsonProperty("milestone")]
    public int MileStone { get; set; }

    [JsonProperty("reward"), JsonConverter(typeof(SingleOrListConverter<TokenDropGroupWithIcon>))]
    public List<TokenDropGroupWithIcon>? Reward { get; set; }
}

/// <summary>A window that tells of an event.</summary>
public sealed class TokenMiniEventWindow : TokenBase
{
    public enum WindowType
    {
        /// <summary>A new run has begun.</summary>
        Start = 0,

        /// <summary>The player has asked.</summary>
        Info = 1,
        Fail = 2,
        Succeed = 3,
    }

    [JsonProperty("background")]
    public TokenLibObject? Background { get; set; }

    /// <summary>Key of its text.</summary>
    [JsonProperty("description")]
    public string? Description { get; set; }

    [JsonProperty("type")]
    public WindowType Type { get; set; }

    /// <summary>It shows how much time is left.</summary>
    [JsonIgnore]
    public bool HasTimer => Type is WindowType.Start or WindowType.Info;
}
