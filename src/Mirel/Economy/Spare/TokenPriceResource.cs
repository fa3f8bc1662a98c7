namespace Mirel.Economy;

/// <summary>What a resource of the shop costs.</summary>
public sealed class TokenPriceResource : TokenBase
{
    [JsonProperty("real")]
    public int Real { get; set; }

    [JsonProperty("value")]
    public int Value { get; set; }

    protected override string ToStringWithoutParenthesis(EToString flags) =>
        base.ToStringWithoutParenthesis(flags).AddProperty("real", Real, flags).AddProperty("value", Value, flags) ?? "";
}
