/*
 * Turns a Vec2Int into a JSON array of two integers and back. Its two static helpers do the token
 * work for any count of integers, and Vector4IntConverter uses them too. Reading expects the
 * reader on the opening bracket and leaves it on the closing one, as Json.NET requires of a
 * converter.
 */
using Newtonsoft.Json;

namespace Kernova.Utils.Math;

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
        if (reader.TokenType == JsonToken.Null)
            return null;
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
        // At the closing bracket ReadAsInt32 gives null, which ends the loop; [5] therefore fills
        // only the first place.
        for (int i = 0; reader.ReadAsInt32() is { } value; i++)
        {
            // Checked only once a further number has been read, so an array that exactly fills the
            // span passes.
            if (i == values.Length)
                throw new JsonSerializationException($"More than {values.Length} numbers at {reader.Path}");
            values[i] = value;
        }
    }
}
