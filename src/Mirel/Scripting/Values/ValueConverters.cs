/*
 * Turns JSON from scripts into value objects, where a value may be a bare literal or an object
 * that describes how to get it. The object converters fill a new instance from an object and pass
 * anything else to ReadLiteral. The random converters read an array and let CreateObj build each
 * entry. Each path has to leave the reader on the last token of what it read, because the caller
 * goes on from there.
 */
using Newtonsoft.Json.Linq;

namespace GameCore.Scripting;

/// <summary>Values are only ever read.</summary>
public abstract class AbstractValueConverter : JsonConverter
{
    public override bool CanConvert(Type objectType) => true;

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) => throw new NotSupportedException();

    /// <summary>
    /// A string token gives its text without quotes. Other tokens are loaded whole and written back
    /// as compact JSON, so 5 becomes "5" and a nested array is consumed up to its end.
    /// </summary>
    private protected static string ReadText(JsonReader reader) =>
        reader.Value as string ?? JToken.Load(reader).ToString(Formatting.None);
}

public abstract class AbstractValueObjectConverter<T> : AbstractValueConverter where T : class, new()
{
    public override object? ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer)
    {
        if (reader.TokenType == JsonToken.Null)
            return null;
        if (reader.TokenType != JsonToken.StartObject)
            return ReadLiteral(reader, serializer);
        // Populate fills an instance that exists already. Deserializing T here would pick this
        // same converter again through the attribute on the type, and never end.
        var value = new T();
        serializer.Populate(reader, value);
        return value;
    }

    private protected abstract T ReadLiteral(JsonReader reader, JsonSerializer serializer);
}

public sealed class ValueIntObjConverter : AbstractValueObjectConverter<ValueIntObject>
{
    private protected override ValueIntObject ReadLiteral(JsonReader reader, JsonSerializer serializer) => new(serializer.Deserialize<int>(reader));
}

public sealed class ValueStringObjConverter : AbstractValueObjectConverter<ValueStringObject>
{
    private protected override ValueStringObject ReadLiteral(JsonReader reader, JsonSerializer serializer) => new(ReadText(reader));
}

/// <summary>The list of a random value; empty when there is none.</summary>
public abstract class AbstractRandomValuesConverter<T> : AbstractValueConverter
{
    public override object ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer)
    {
        var values = new List<IValue<T>>();
        if (reader.TokenType != JsonToken.StartArray)
        {
            // Skip passes over the children of an object, so that its inner tokens are not taken
            // for what follows; on a plain literal it stays where it is.
            reader.Skip();
            return values;
        }
        // Each Read steps onto the first token of an entry or onto the closing bracket. This holds
        // only if CreateObj consumes its entry fully; otherwise leftover tokens would count as
        // entries.
        while (reader.Read() && reader.TokenType != JsonToken.EndArray)
            values.Add(CreateObj(reader, serializer));
        return values;
    }

    private protected abstract IValue<T> CreateObj(JsonReader reader, JsonSerializer serializer);
}

public sealed class RandomIntValuesConverter : AbstractRandomValuesConverter<int>
{
    /// <summary>
    /// An object is a range that is drawn from at each reading, a literal a fixed number. [1,
    /// {"Min": 3, "Max": 9}] gives two entries: 1, and a range that yields 3 to 8.
    /// </summary>
    private protected override IValue<int> CreateObj(JsonReader reader, JsonSerializer serializer) =>
        reader.TokenType == JsonToken.StartObject ? serializer.Deserialize<MinMaxObject>(reader)! : new ValueObject<int>(serializer.Deserialize<int>(reader));
}

public sealed class RandomStringValuesConverter : AbstractRandomValuesConverter<string>
{
    private protected override IValue<string> CreateObj(JsonReader reader, JsonSerializer serializer) => new ValueObject<string>(ReadText(reader));
}
