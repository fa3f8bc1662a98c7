using Newtonsoft.Json;

namespace Events;

/// <summary>Holds for some players: by how they found the game, and by country.</summary>
public sealed class TokenEventSegment : TokenEvent
{
    [JsonProperty("traffic")]
    public string? Traffic { get; set; }

    [JsonProperty("campaign"), JsonConverter(typeof(SingleOrListConverter<CheckedItem>))]
    public List<CheckedItem>? Campaign { get; set; }

    [JsonProperty("region"), JsonConverter(typeof(SingleOrListConverter<CheckedItem>))]
    public List<CheckedItem>? Region { get; set; }
}

/// <summary>Texts and how a value is compared with them.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class CheckedItem
{
    [JsonProperty("item"), JsonConverter(typeof(SingleOrListConverter<string>))]
    public List<string> Item { get; set; } = [];

    [JsonProperty("operator")]
    public string OperatorType { get; set; } = "";
}
