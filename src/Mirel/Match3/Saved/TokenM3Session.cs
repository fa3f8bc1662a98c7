namespace Match3;

/// <summary>The level that was last started from an object of a location.</summary>
public sealed class TokenM3Session : TokenBase
{
    [JsonProperty("object_id")]
    public string? LocationObjectId { get; set; }

    [JsonProperty("object_state")]
    public string? LocationObjectState { get; set; }

    /// <summary>For an object that takes several levels.</summary>
    [JsonProperty("object_state_stage")]
    public int? LocationObjectStateStage { get; set; }

    [JsonProperty("m3level")]
    public string? M3levelName { get; set; }

    [JsonProperty("completed")]
    public bool? IsCompleted { get; set; }

    [JsonProperty("reached")]
    public bool? IsTargetsReached { get; set; }

    [JsonProperty("coins_collected")]
    public int CoinsCollected { get; set; }

    [JsonProperty("rest", DefaultValueHandling = DefaultValueHandling.Ignore)]
    public TokenLevelRest? Rest { get; set; }

    /// <summary>In Unix seconds; 0 before it.</summary>
    [JsonProperty("first_move_timestamp")]
    public int FirstMoveTimestamp { get; set; }
}

public sealed class TokenUnsettledWin : TokenBase
{
    [JsonProperty("m3level")]
    public string Level { get; set; } = "";

    [JsonProperty("coins_collected")]
    public int CoinsCollected { get; set; }

    [JsonProperty("rest", DefaultValueHandling = DefaultValueHandling.Ignore)]
    public TokenLevelRest? Rest { get; set; }
}

/// <summary>What was left over when a level had reached its targets.</summary>
public sealed class TokenLevelRest : TokenBase
{
    [JsonProperty("moves")]
    public int Moves { get; set; }

    /// <summary>So many boosters the bonus time was about to set off: one for each move left, and those on the board. None once it is over.</summary>
    [JsonProperty("boosters")]
    public int Boosters { get; set; }
}
