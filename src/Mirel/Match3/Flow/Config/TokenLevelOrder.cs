/*
 * Holds one level's place in the order and converts it from and to JSON. The nested converter
 * reads a string through Parse or takes an object's fields, but writes through Write, so an object
 * comes back as a string.
 */
using MessagePack;
using Newtonsoft.Json.Linq;

namespace Match3.Infrastructure;

/// <summary>A level in its order, written as "40|last|hard" or as an object.</summary>
[MessagePackObject]
[JsonConverter(typeof(Converter))]
public sealed class TokenLevelOrder(string levelName, bool isHardLevel = false, bool lastShown = false) : TokenBase
{
    private const char delimeter = '|';
    private const string hardTag = "hard";
    private const string lastTag = "last";

    /// <summary>
    /// MessagePack hands the values to the constructor by these numbers, so they must follow the
    /// order of its parameters.
    /// </summary>
    [Key(0)]
    public string LevelName { get; } = levelName;

    [Key(1)]
    public bool IsHardLevel { get; } = isHardLevel;

    /// <summary>Those behind it are not played yet.</summary>
    [Key(2)]
    public bool LastShown { get; } = lastShown;

    public static TokenLevelOrder Parse(string text)
    {
        // The name must come first; tags may follow in any order. "40|last|hard" gives level 40
        // with both flags set, and unknown tags are ignored.
        string[] parts = text.Split(delimeter);
        return new(parts[0], parts[1..].Contains(hardTag), parts[1..].Contains(lastTag));
    }

    public override string ToString() => $"TokenOrderLevel'{{{LevelName}{(IsHardLevel ? ", hard" : "")}}}";

    /// <summary>
    /// Puts "hard" before "last", so "40|last|hard" is written as "40|hard|last".
    /// </summary>
    private string Write() => LevelName + (IsHardLevel ? delimeter + hardTag : "") + (LastShown ? delimeter + lastTag : "");

    private sealed class Converter : JsonConverter<TokenLevelOrder>
    {
        public override void WriteJson(JsonWriter writer, TokenLevelOrder? value, JsonSerializer serializer) => writer.WriteValue(value?.Write());

        /// <summary>
        /// Anything but a string or an object throws, JSON null included.
        /// </summary>
        public override TokenLevelOrder ReadJson(
            JsonReader reader, Type objectType, TokenLevelOrder? existingValue, bool hasExistingValue, JsonSerializer serializer) =>
            JToken.Load(reader) switch
            {
                JValue { Type: JTokenType.String } text => Parse((string)text!),
                JObject entry => new((string?)entry["level"] ?? "", (bool?)entry["hard"] ?? false, (bool?)entry["last"] ?? false),
                var other => throw new NotImplementedException($"A level's place in the order can't be read from {other.Type}"),
            };
    }
}
