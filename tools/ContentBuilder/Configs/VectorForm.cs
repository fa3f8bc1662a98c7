using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;

namespace ContentBuilder.Configs;

/// <summary>The game takes a place that is written wrongly for (0, 0), or for none, and goes on. Here it is a mistake.</summary>
internal sealed class VectorForm : JsonConverter
{
    private const string Pair = "[x, y]", Pairs = "[[x, y], …]", Points = "[[x, y], …] or \"x, y, …\"", Areas = "[[x, y, width, height], …]";

    private readonly JsonConverter _usual;
    private readonly string _form;

    private VectorForm(JsonConverter usual, string form) => (_usual, _form) = (usual, form);

    /// <summary>Comes before the converter that the member has, if that one reads vectors.</summary>
    public static JsonProperty Check(JsonProperty property)
    {
        if (property.Converter is { } usual && FormOf(usual.GetType()) is { } form)
            property.Converter = new VectorForm(usual, form);
        return property;
    }

    public override bool CanConvert(Type objectType) => true;

    public override object? ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer)
    {
        var (path, line) = (reader.Path, ((IJsonLineInfo)reader).LineNumber);
        var json = JToken.Load(reader);
        if (!Fits(json))
            throw new JsonSerializationException($"\"{path}\" must be {_form}, not {json.ToString(Formatting.None)}.", path, line, 0, null);
        var again = json.CreateReader();
        again.Read();
        return _usual.ReadJson(again, objectType, existingValue, serializer);
    }

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) => throw new NotSupportedException();

    private static string? FormOf(Type? converter) => converter?.Name switch
    {
        null => null,
        "Vector2IntListConverter" => Points,
        "Vector2ListConverter`2" => Pairs,
        "Vector4ListConverter`2" or "InsideConverter" => Areas,
        "Vector2Converter`2" => Pair,
        _ => FormOf(converter.BaseType),
    };

    private bool Fits(JToken json) => (_form, json) switch
    {
        (Pair, _) => IsVector(json, 2),
        (Points, JValue { Value: string text }) => text.Split(',') is var numbers && numbers.Length % 2 == 0 && numbers.All(static number => int.TryParse(number, out _)),
        // Near something.
        (Areas, JObject) => true,
        (_, JArray list) => list.All(item => IsVector(item, _form == Areas ? 4 : 2)),
        _ => false,
    };

    /// <summary>Who only moves a thing needs no width and height.</summary>
    private static bool IsVector(JToken json, int length) =>
        json is JObject || (json is JArray parts && (parts.Count == 2 || parts.Count == length) && parts.All(static part => part.Type != JTokenType.Null));
}
