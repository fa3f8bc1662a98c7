namespace Mirel.LiveOps;

/// <summary>A running mini-event.</summary>
public sealed class TokenCachedMiniEvent : TokenBase
{
    [JsonProperty("name")]
    public string? Name { get; set; }

    /// <summary>In Unix seconds.</summary>
    [JsonProperty("start_time")]
    public int StartTime { get; set; }

    /// <summary>In seconds.</summary>
    [JsonProperty("duration")]
    public int Duration { get; set; }

    [JsonProperty("clock")]
    public Persistence.OwnClock Clock { get; set; } = new();

    /// <summary>It has ended because its time was over by the device's clock, and goes on if that was wrong.</summary>
    [JsonProperty("expired")]
    public bool IsExpired { get; set; }

    /// <summary>When that was, in Unix seconds; 0 if the player has got any further in it since.</summary>
    [JsonProperty("expiry_time")]
    public int ExpiryTime { get; set; }

    [JsonProperty("idle_time")]
    public int IdleTime { get; set; }

    [JsonProperty("progress")]
    public int Progress { get; set; }

    /// <summary>Numbers of the milestones reached.</summary>
    [JsonProperty("received_rewards")]
    public List<int> ReceivedRewards { get; set; } = [];

    /// <summary>What lies in the gifts that were looked at so far, by milestone.</summary>
    [JsonProperty("drawn_gifts")]
    public Dictionary<int, List<TokenReward>> DrawnGifts { get; set; } = [];

    /// <summary>The group of players for whom it was started.</summary>
    [JsonProperty("segment")]
    public string? Segment { get; set; }

    [JsonProperty("type")]
    public MiniEvents.EventType Type { get; set; }

    [JsonProperty("progress_provider")]
    public string? ProgressProvider { get; set; }

    /// <summary>Only in older saves.</summary>
    [JsonProperty("completions_list")]
    public List<TokenCachedCompletionInfo>? CompletionsList { get; set; }

    /// <summary>Only in older saves.</summary>
    [JsonProperty("event_periodends")]
    public Dictionary<MiniEvents.EventType, int>? PeriodEnds { get; set; }
}

/// <summary>How often a mini-event has ended.</summary>
public sealed class TokenCachedCompletionInfo : TokenBase
{
    [JsonProperty("name")]
    public string? Name { get; set; }

    /// <summary>With all rewards.</summary>
    [JsonProperty("c_count")]
    public int SucceedCount { get; set; }

    [JsonProperty("e_count")]
    public int ExpiresCount { get; set; }
}
