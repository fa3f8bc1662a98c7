using MessagePack;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Events;

/// <summary>
/// A condition on what happens in the game: a leaf names one event, the other nodes combine conditions. Conditions come
/// from configs, and the save keeps those still to be met with their progress.
/// </summary>
[JsonConverter(typeof(TokenEventConverter))]
[MessagePackObject]
[Union(0, typeof(TokenOrListEvents))]
[Union(1, typeof(TokenAndListEvents))]
[Union(2, typeof(TokenEventSegment))]
[Union(3, typeof(TokenActivationEvent))]
[Union(5, typeof(TokenNotEvent))]
public abstract class TokenEvent : TokenBase;

/// <summary>Tells the kind of a node by the first of its keys that holds anything.</summary>
public sealed class TokenEventConverter : JsonConverter<TokenEvent>
{
    private static readonly (string Key, Func<TokenEvent> Create)[] Kinds =
    [
        ("or", static () => new TokenOrListEvents()),
        ("and", static () => new TokenAndListEvents()),
        ("campaign", static () => new TokenEventSegment()),
        ("region", static () => new TokenEventSegment()),
        ("traffic", static () => new TokenEventSegment()),
        ("event", static () => new TokenActivationEvent()),
        ("template", static () => new TokenTemplateEvent()),
        ("not", static () => new TokenNotEvent()),
    ];

    public override bool CanWrite => false;

    public override TokenEvent? ReadJson(JsonReader reader, Type objectType, TokenEvent? existingValue, bool hasExistingValue, Newtonsoft.Json.JsonSerializer serializer)
    {
        if (reader.TokenType == JsonToken.Null)
            return null;
        var node = JObject.Load(reader);
        foreach (var (key, create) in Kinds)
        {
            if (node[key] is not { } value || value.Type == JTokenType.Null || value is JContainer { Count: 0 })
                continue;
            var condition = create();
            using var content = node.CreateReader();
            serializer.Populate(content, condition);
            return condition;
        }
        throw new JsonSerializationException($"This is no condition: {node.ToString(Formatting.None)}");
    }

    public override void WriteJson(JsonWriter writer, TokenEvent? value, Newtonsoft.Json.JsonSerializer serializer) => throw new NotSupportedException();
}
