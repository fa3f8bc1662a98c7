namespace Mirel.LiveOps;

/// <summary>The mini-events, for each kind of player.</summary>
public sealed class JConfigMiniEvents() : JConfigPure(null, false)
{
    public const string CONFIG_PATH = "rules/minievents";

    [JsonProperty("segments")]
    public SegmentDictForMiniEvents? Segments { get; private set; }
}

public static class MiniEventsBalance
{
    /// <param name="segment">Without one it is the player's.</param>
    public static TokenMiniEvents? GetMiniEventsForSegment(this BalanceManager balance, string? segment)
    {
        if (ConfigManager.FindConfig<JConfigMiniEvents>(JConfigMiniEvents.CONFIG_PATH)?.Segments is not { } segments)
            return null;
        if (!segment.IsFilled())
            segment = JConfigUserSegment.ChooseSegment(ESegmentPurpose.MiniEvents).Segment;
        var events = segments.ExtractPattern(segment, TokenDictionaryBase.FALLBACK, JConfigMiniEvents.CONFIG_PATH);
        events?.AddSegmentinfo(segments.Keys.Any(key => key.Split('|').Contains(segment)) ? segment! : TokenDictionaryBase.FALLBACK);
        return events;
    }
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
