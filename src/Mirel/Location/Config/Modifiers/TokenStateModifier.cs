namespace Mirel.Location.Config;

/// <summary>What leads out of a state, and what happens then.</summary>
public abstract class TokenStateModifier : TokenBase
{
    /// <summary>The next state; empty to stay in this one.</summary>
    [JsonProperty("state")]
    public string? State { get; set; }

    /// <summary>What the player may get.</summary>
    [JsonProperty("drop"), JsonConverter(typeof(DropGroupsConverter))]
    public List<TokenDropGroup> DropList { get; set => field = value ?? []; } = [];

    /// <summary>What the game is told.</summary>
    [JsonProperty("dispatch")]
    public List<TokenStateDispatch> DispatchList { get; set => field = value ?? []; } = [];

    protected override string ToStringWithoutParenthesis(EToString flags) => base.ToStringWithoutParenthesis(flags)
        .AddProperty("state", State, flags)
        .AddProperty("drop", DropList, flags)
        .AddProperty("dispatch", DispatchList, flags) ?? "";
}

/// <summary>An event of the game, or a call by name.</summary>
[JsonConverter(typeof(PlainObjectConverter))]
public sealed class TokenStateDispatch : TokenActivationEvent
{
    /// <summary>When given, the call goes out and the event doesn't.</summary>
    [JsonProperty("call")]
    public string? Call { get; set; }

    protected override string ToStringWithoutParenthesis(EToString flags) =>
        base.ToStringWithoutParenthesis(flags).AddProperty("call", Call, flags) ?? "";
}

/// <summary>Reads a record member by member where its base class would choose another class by its keys.</summary>
public sealed class PlainObjectConverter : JsonConverter
{
    public override bool CanRead => false;

    public override bool CanWrite => false;

    public override bool CanConvert(Type objectType) => true;

    public override object ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer) => throw new NotSupportedException();

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) => throw new NotSupportedException();
}
