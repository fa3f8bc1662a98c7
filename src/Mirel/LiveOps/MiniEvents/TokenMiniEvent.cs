using Newtonsoft.Json;

namespace Mirel.LiveOps;

/// <summary>A mini-event as configured.</summary>
public sealed class TokenMiniEvent : TokenBase
{
    [JsonProperty("event_type")]
    public MiniEvents.EventType EventType { get; set; }

    [JsonProperty("event_name")]
    public string Name { get; set; } = "";

    /// <summary>In seconds; 0 for no end.</summary>
    [JsonProperty("duration"), JsonConverter(typeof(TimespanToSecondsConverter))]
    public int Duration { get; set; }
}
