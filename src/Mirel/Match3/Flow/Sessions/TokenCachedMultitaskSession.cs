namespace Match3.Infrastructure;

/// <summary>How many levels of an object that takes several have been won.</summary>
public sealed class TokenCachedMultitaskSession : TokenBase, IStagesData
{
    /// <summary>The object, "/" and its state.</summary>
    [JsonProperty("target_identifier")]
    public string? SessionIdentifier { get; set; }

    /// <summary>The quest, "/" and the id of its task; null until a quest asks for the object.</summary>
    [JsonProperty("task")]
    public string? Task { get; set; }

    [JsonProperty("stage")]
    public int Stage { get; set; }

    [JsonProperty("total_stages")]
    public int TotalStages { get; set; }
}

public sealed class TokenCachedMultitaskSessions : TokenBase
{
    [JsonProperty("multitask_sessions")]
    public List<TokenCachedMultitaskSession> MultitaskSessions { get; } = [];
}
