using System.Runtime.Serialization;
using MessagePack;
using Newtonsoft.Json;

namespace Events;

/// <summary>One event of the game, by name, with what it must be about and how often it must happen.</summary>
[MessagePackObject]
public class TokenActivationEvent : TokenEvent
{
    public const int DEFAULT_VALUE = 1;

    private int? _originalValue;

    [Key(0), JsonProperty("event")]
    public string? Event { get; set; }

    /// <summary>What the event is about: a quest, an item, a window and so on.</summary>
    [Key(1), JsonProperty("item")]
    public string? Item { get; set; }

    /// <summary>Empty for any.</summary>
    [Key(2), JsonProperty("location")]
    public string? Location { get; set; }

    /// <summary>How often it must still happen, or the number that the operator compares with.</summary>
    [Key(3), JsonProperty("value")]
    public int Value { get; set; } = DEFAULT_VALUE;

    /// <summary>Upper end of a range.</summary>
    [Key(4), JsonProperty("end_value")]
    public int EndValue { get; set; } = DEFAULT_VALUE;

    /// <summary>What <see cref="Value"/> was in the config.</summary>
    [Key(5), JsonProperty("original_value")]
    public int OriginalValue
    {
        get => _originalValue ?? Value;
        set => _originalValue = value;
    }

    [Key(6), JsonProperty("operator")]
    public string? Operator { get; set; }

    [OnDeserialized]
    private void HandleRead(StreamingContext context) => _originalValue ??= Value;
}
