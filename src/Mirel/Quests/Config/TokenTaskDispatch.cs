using System.Text;
using MessagePack;
using Newtonsoft.Json;

namespace Mirel.Quests;

/// <summary>An event that the end of something sends.</summary>
[MessagePackObject]
public sealed class TokenTaskDispatch : TokenBase
{
    [SerializationConstructor]
    public TokenTaskDispatch(string? evt, string? item, int value) => (Event, Item, Value) = (evt, item, value);

    [JsonConstructor]
    public TokenTaskDispatch([JsonProperty("event")] string? evt, string? item, int? value) : this(evt, item, value ?? 1) { }

    [Key(0), JsonProperty("event")]
    public string? Event { get; }

    [Key(1), JsonProperty("item")]
    public string? Item { get; }

    [Key(2), JsonProperty("value")]
    public int Value { get; }

    protected override string ToStringWithoutParenthesis(EToString flags) => new StringBuilder(base.ToStringWithoutParenthesis(flags))
        .AppendProperty("event", Event, flags)
        .AppendProperty("item", Item, flags)
        .AppendProperty("value", Value, flags)
        .ToString();
}
