/*
 * Converts single grid vectors and lists of them to and from JSON. The list converter writes each
 * vector through its base class and picks its way of reading by the token: a string is split here,
 * anything else goes to VectorReading.
 */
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
        // The call must go to base: the override here would cast a single vector to a list and
        // fail.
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
        // Holds an x until its y arrives. "1, 2, 3" gives (1, 2), and the lone 3 is dropped.
        int? pending = null;
        foreach (string part in text.Split(','))
        {
            if (!int.TryParse(part, NumberStyles.Integer, CultureInfo.InvariantCulture, out int value))
            {
                Log.Error(this, "Can't parse", part, "to int value while deserializing in class", GetType().FullName);
                // The pairs completed before the bad part are still returned.
                break;
            }
            if (pending is { } x)
                list.Add(new Vector2IntSys(x, value));
            pending = pending is null ? value : null;
        }
        return list;
    }
}
