namespace Mirel.Economy;

/// <summary>How much of an item something needs.</summary>
public class TokenStateItemNeeded : TokenBase, ICloneable
{
    [JsonProperty("item"), NamesRecords("")]
    public string? Item { get; set; }

    [JsonProperty("value")]
    public int Value { get; set; }

    /// <summary>A match-3 level that belongs to the need.</summary>
    [JsonProperty("m3level")]
    public string? M3Level { get; set; }

    public virtual object Clone() => MemberwiseClone();

    protected override string ToStringWithoutParenthesis(EToString flags) => (base.ToStringWithoutParenthesis(flags)
        .AddProperty("item", Item, flags)
        .AddProperty("value", Value, flags)
        .AddProperty("m3level", M3Level, flags)) ?? "";
}
