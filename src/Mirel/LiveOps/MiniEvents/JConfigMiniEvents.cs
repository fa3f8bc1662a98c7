using Mirel.Economy;

namespace Mirel.LiveOps;

/// <summary>The mini-events, for each kind of player.</summary>
public sealed class JConfigMiniEvents() : JConfigPure(null, false)
{
    public const string CONFIG_PATH = "rules/minievents";

    [JsonProperty("segments")]
    public SegmentDictForMiniEvents? Segments { get; private set; }
}

/// <summary>By segment.</summary>
public sealed class SegmentDictForMiniEvents : TokenDictionaryBase<TokenMiniEvents>;

public sealed class TokenMiniEvents : TokenBase
{
    [JsonProperty("events")]
    public List<TokenMiniEvent> Events { get; set; } = [];

    /// <summary>The one for which they were chosen.</summary>
    public string? Segment { get; private set; }

    public void AddSegmentinfo(string segment) => Segment = segment;
}
