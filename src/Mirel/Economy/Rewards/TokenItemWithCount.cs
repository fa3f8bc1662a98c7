using MessagePack;

namespace Mirel.Economy;

/// <summary>Anything that names an item and a count.</summary>
public interface IItemToken
{
    string? Item { get; }

    int Value { get; }
}

/// <summary>Anything that can be dropped.</summary>
public interface IDropToken
{
    string? Item { get; }

    int Value { get; }
}

[MessagePackObject]
public class TokenItemWithCount : TokenBase, IItemToken
{
    [SerializationConstructor]
    public TokenItemWithCount(string? item, int value) => (Item, Value) = (item, value);

    /// <summary>Without a count it is one.</summary>
    [JsonConstructor]
    public TokenItemWithCount(string? item, int? value) : this(item, value ?? 1) { }

    [Key(0), JsonProperty("item")]
    public string? Item { get; }

    [Key(1), JsonProperty("value")]
    public int Value { get; }

    /// <summary>By item, then by count.</summary>
    public virtual int CompareTo(TokenPriceCurrency? other) =>
        other is null ? 1 : string.CompareOrdinal(Item, other.Item) is not 0 and var order ? order : Value.CompareTo(other.Value);

    public override bool Equals(object? obj) => obj is TokenItemWithCount other && other.Item == Item && other.Value == Value;

    public override int GetHashCode() => HashHelper.Combine(Item, Value);

    protected override string ToStringWithoutParenthesis(EToString flags) =>
        base.ToStringWithoutParenthesis(flags).AddProperty("item", Item, flags).AddProperty("value", Value, flags) ?? "";
}
