/*
 * Maps a Vector4Int to a JSON array of four integers, leaving the tokens to the helpers of
 * Vec2IntConverter.
 */
using Newtonsoft.Json;

namespace Kernova.Utils.Math;

/// <summary>A <see cref="Vector4Int"/> as [x1, y1, x2, y2].</summary>
public class Vector4IntConverter : JsonConverter
{
    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer)
    {
        var area = (Vector4Int)value!;
        Vec2IntConverter.WriteIntegers(writer, area.X1, area.Y1, area.X2, area.Y2);
    }

    public override object? ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer)
    {
        Span<int> values = stackalloc int[4];
        // Fills in the order X1, Y1, X2, Y2, which must match WriteJson; [1, 2, 5] leaves Y2 at 0,
        // and a fifth number throws.
        Vec2IntConverter.ReadIntegers(reader, values);
        return new Vector4Int(values[0], values[1], values[2], values[3]);
    }

    public override bool CanConvert(Type objectType) => objectType == typeof(Vector4Int);
}
