using MessagePack;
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
[Union(4, typeof(TokenTemplateEvent))]
[Union(5, typeof(TokenNotEvent))]
public abstract class TokenEvent : TokenBase, ICloneable
{
    public static bool IsValid(TokenEvent? condition) => condition?.IsValid() == true;

    /// <param name="checkFunc">Judges one leaf, and may lower what is left of its count.</param>
    public abstract bool Check(Func<TokenActivationEvent, bool> checkFunc);

    /// <summary>A copy with progress of its own.</summary>
    public abstract TokenEvent Clone();

    /// <summary>How much is still to be done.</summary>
    public abstract int CountValue();

    /// <summary>Whether the other is the same condition, however far each has come.</summary>
    public abstract bool CompareOriginal(object? other);

    public virtual bool IsValid() => false;

    /// <summary>Items of the inventory that a script in this condition waits for.</summary>
    public virtual List<string>? GetObservedObjectsNames() => null;

    /// <summary>Calls back for every leaf, in order.</summary>
    public abstract void AddListeners(Action<TokenActivationEvent>? addListenerForEvent);

    /// <param name="getQuestlinesFromEvent">Adds the questlines of one leaf to the list.</param>
    public void GetQuestlines(List<string> questlines, Action<List<string>, TokenActivationEvent> getQuestlinesFromEvent) =>
        AddListeners(leaf => getQuestlinesFromEvent(questlines, leaf));

    object ICloneable.Clone() => Clone();

    internal static bool AreSameOriginals(List<TokenEvent>? conditions, List<TokenEvent>? others) =>
        conditions is null || others is null
            ? conditions == others
            : conditions.Count == others.Count && conditions.Zip(others).All(static pair => pair.First?.CompareOriginal(pair.Second) ?? pair.Second is null);
}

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

    public override TokenEvent? ReadJson(JsonReader reader, Type objectType, TokenEvent? existingValue, bool hasExistingValue, JsonSerializer serializer)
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

    public override void WriteJson(JsonWriter writer, TokenEvent? value, JsonSerializer serializer) => throw new NotSupportedException();
}
