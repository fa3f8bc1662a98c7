namespace Mirel.Location;

/// <summary>What has changed in a location since it was built.</summary>
public sealed class TokenCachedLocation : TokenBase
{
    [JsonProperty("objects")]
    public List<TokenCachedObject> Objects { get; } = [];

    /// <summary>How often objects were used, by kind and by tag.</summary>
    [JsonProperty("interactions")]
    public Dictionary<string, TokenCachedInteraction> Interactions { get; } = [];

    /// <summary>Those of scripts.</summary>
    [JsonProperty("varsMap")]
    public Dictionary<string, int> VarsMap { get; } = [];

    [JsonProperty("music")]
    public string? Music { get; set; }
}

public sealed class TokenCachedInteraction : TokenBase
{
    [JsonProperty("interaction")]
    public int Interaction { get; set; }

    /// <summary>Those that changed the object's state.</summary>
    [JsonProperty("interaction_succ")]
    public int InteractionSucc { get; set; }
}
