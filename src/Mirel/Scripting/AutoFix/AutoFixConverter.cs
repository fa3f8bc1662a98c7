using GameCore.Scripting;
using Newtonsoft.Json.Linq;

namespace AutoFix;

/// <summary>Reads an operation of a fix, such as {"object": "objects/well", "x": 2, "y": 3, "toState": "repaired"}.</summary>
public sealed class AutoFixConverter<TObj> : JsonConverter where TObj : class, new()
{
    private static readonly (string Fix, string Script)[] Names =
    [
        ("object", "Name"), ("location", "Location"), ("state", "State"), ("toState", "ToState"), ("operator", "Operator"), ("success", "success"),
        ("force", "force"), ("flip", "Flip"), ("count", "Value"),
    ];

    public override bool CanWrite => false;

    public override bool CanConvert(Type objectType) => true;

    public override object ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer)
    {
        var (fix, operation) = (JObject.Load(reader), new JObject());
        foreach (var (from, to) in Names)
        {
            if (fix[from] is { Type: not JTokenType.Null } value)
                operation[to] = value;
        }
        operation.TryAdd("Flip", false);
        // Conditions compare with 0 where nothing is told; instructions do without a value.
        if (typeof(ICondition).IsAssignableFrom(typeof(TObj)))
            operation.TryAdd("Value", 0);
        if (fix["x"] is { Type: JTokenType.Integer } x && fix["y"] is { Type: JTokenType.Integer } y)
            operation["At"] = new JArray(x, y);
        if (int.TryParse((string?)fix["task"], out int task))
            operation["TaskId"] = task;
        var made = new TObj();
        using var content = operation.CreateReader();
        serializer.Populate(content, made);
        return made;
    }

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) => throw new NotImplementedException();
}
