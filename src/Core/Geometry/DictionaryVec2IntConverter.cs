/*
 * Writes a map as a JSON object with the keys' texts as property names, and reads it back by
 * parsing each name into a key.
 */
using Newtonsoft.Json;

namespace Kernova.Utils.Math;

/// <summary>Maps by <see cref="Vec2Int"/>, whose texts are the names in the JSON object.</summary>
public class DictionaryVec2IntConverter<TValue> : Vec2IntConverter
{
    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer)
    {
        writer.WriteStartObject();
        foreach (var (key, entry) in (Dictionary<Vec2Int, TValue>)value!)
        {
            // This text must be one that Vec2Int.Parse accepts, or the map can't be read back.
            writer.WritePropertyName(key.ToString());
            serializer.Serialize(writer, entry);
        }
        writer.WriteEndObject();
    }

    public override object? ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer)
    {
        // A map that is already there is filled, not replaced, and keeps its entries.
        var map = existingValue as Dictionary<Vec2Int, TValue> ?? [];
        if (reader.TokenType != JsonToken.StartObject)
            return map;
        foreach (var (name, value) in serializer.Deserialize<Dictionary<string, TValue>>(reader)!)
        {
            var key = Vec2Int.Parse(name) ?? throw new JsonSerializationException($"\"{name}\" is no pair of numbers, at {reader.Path}");
            // Catches two spellings of one key, and keys that the existing map already held.
            if (!map.TryAdd(key, value))
                throw new JsonSerializationException($"{key} stands twice, at {reader.Path}");
        }
        return map;
    }

    public override bool CanConvert(Type objectType) => objectType == typeof(Dictionary<Vec2Int, TValue>);
}
