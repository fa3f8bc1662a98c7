using System.Globalization;
using Newtonsoft.Json;

namespace Kernova.Utils.Math;

/// <summary>A grid vector as [x, y].</summary>
public class Vector2IntConverter : Vector2Converter<Vector2IntSys, int>;

/// <summary>Grid vectors as [[x, y], …]; also read from a text of numbers, "x, y, x, y".</summary>
public class Vector2IntListConverter : Vector2IntConverter
{
    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer)
    {
        writer.WriteStartArray();
        foreach (var vector in (List<Vector2IntSys>)value!)
            base.WriteJson(writer, vector, serializer);
        writer.WriteEndArray();
    }

    public override object? ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer) =>
        reader.TokenType == JsonToken.String
            ? CreateFromString((string)reader.Value!)
            : VectorReading.List(reader, serializer, ReadVector);

    public override bool CanConvert(Type objectType) => objectType == typeof(List<Vector2IntSys>);

    private List<Vector2IntSys> CreateFromString(string text)
    {
        var list = new List<Vector2IntSys>();
        int? pending = null;
        foreach (string part in text.Split(','))
        {
            if (!int.TryParse(part, NumberStyles.Integer, CultureInfo.InvariantCulture, out int value))
            {
                Log.Error(this, "Can't parse", part, "to int value while deserializing in class", GetType().FullName);
                break;
            }
            if (pending is { } x)
                list.Add(new Vector2IntSys(x, value));
            pending = pending is null ? value : null;
        }
        return list;
    }
}

/// <summary>A <see cref="Vec2Int"/> as [x, y].</summary>
public class Vec2IntConverter : JsonConverter
{
    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer)
    {
        var vector = (Vec2Int)value!;
        WriteIntegers(writer, vector.x, vector.y);
    }

    public override object? ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer)
    {
        Span<int> values = stackalloc int[2];
        ReadIntegers(reader, values);
        return new Vec2Int(values[0], values[1]);
    }

    public override bool CanConvert(Type objectType) => objectType == typeof(Vec2Int);

    internal static void WriteIntegers(JsonWriter writer, params ReadOnlySpan<int> values)
    {
        writer.WriteStartArray();
        foreach (int value in values)
            writer.WriteValue(value);
        writer.WriteEndArray();
    }

    /// <summary>Missing numbers stay 0; too many are an error.</summary>
    internal static void ReadIntegers(JsonReader reader, Span<int> values)
    {
        for (int i = 0; reader.ReadAsInt32() is { } value; i++)
        {
            if (i == values.Length)
                throw new JsonSerializationException($"More than {values.Length} numbers at {reader.Path}");
            values[i] = value;
        }
    }
}
