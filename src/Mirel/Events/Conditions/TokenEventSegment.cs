using MessagePack;
using Newtonsoft.Json;

namespace Events;

/// <summary>Holds for some players: by how they found the game, and by country.</summary>
[MessagePackObject]
public sealed class TokenEventSegment : TokenEvent
{
    [Key(0), JsonProperty("traffic")]
    public string? Traffic { get; set; }

    [Key(1), JsonProperty("campaign"), JsonConverter(typeof(SingleOrListConverter<CheckedItem>))]
    public List<CheckedItem>? Campaign { get; set; }

    [Key(2), JsonProperty("region"), JsonConverter(typeof(SingleOrListConverter<CheckedItem>))]
    public List<CheckedItem>? Region { get; set; }
}

/// <summary>Texts and how a value is compared with them.</summary>
[MessagePackObject]
[JsonObject(MemberSerialization.OptIn)]
public sealed class CheckedItem
{
    [Key(0), JsonProperty("item"), JsonConverter(typeof(SingleOrListConverter<string>))]
    public List<string> Item { get; set; } = [];

    [Key(1), JsonProperty("operator")]
    public string OperatorType { get; set; } = "";
}
