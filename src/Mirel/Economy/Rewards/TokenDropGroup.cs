using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Mirel.Economy;

/// <summary>Something that may drop: one item, a list of items with their own chances, or a loot table.</summary>
public class TokenDropGroup : TokenBase, ICloneable
{
    [JsonProperty("item")]
    public string? Item { get; set; }

    [JsonProperty("value")]
    public int Value { get; set; } = 1;

    [JsonProperty("chance")]
    public float Chance { get; set; } = 1;

    [JsonProperty("group")]
    public List<TokenDropGroup> GroupList { get; set; } = [];

    /// <summary>Name of a loot table.</summary>
    [JsonProperty("item_list")]
    public string? ItemList { get; set; }

    public virtual object Clone() => MemberwiseClone();
}

/// <summary>Drops as a list of groups or as the name of a drop set.</summary>
public sealed class DropGroupsConverter : JsonConverter
{
    public override bool CanWrite => false;

    public override bool CanConvert(Type objectType) => true;

    public override object ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer) =>
        JToken.Load(reader) is JArray groups ? groups.ToObject<List<TokenDropGroup>>(serializer) ?? [] : new List<TokenDropGroup>();

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) => serializer.Serialize(writer, value);
}
