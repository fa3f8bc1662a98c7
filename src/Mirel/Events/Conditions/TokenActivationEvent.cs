using System.Runtime.Serialization;
using Newtonsoft.Json;

namespace Events;

/// <summary>One event of the game, by name, with what it must be about and how often it must happen.</summary>
public class TokenActivationEvent : TokenEvent
{
    public const int DEFAULT_VALUE = 1;

    private int? _originalValue;

    [JsonProperty("event")]
    public string? Event { get; set; }

    /// <summary>What the event is about: a quest, an item, a window and so on.</summary>
    [JsonProperty("item")]
    public string? Item { get; set; }

    /// <summary>Empty for any.</summary>
    [JsonProperty("location")]
    public string? Location { get; set; }

    /// <summary>How often it must still happen, or the number that the operator compares with.</summary>
    [JsonProperty("value")]
    public int Value { get; set; } = DEFAULT_VALUE;

    /// <summary>Upper end of a range.</summary>
    [JsonProperty("end_value")]
    public int EndValue { get; set; } = DEFAULT_VALUE;

    /// <summary>What <see cref="Value"/> was in the config.</summary>
    [JsonProperty("original_value")]
    public int OriginalValue
    {
        get => _originalValue ?? Value;
        set => _originalValue = value;
    }

    [JsonProperty("operator")]
    public string? Operator { get; set; }

    [OnDeserialized]
    private void HandleRead(StreamingContext context) => _originalValue ??= Value;
}
