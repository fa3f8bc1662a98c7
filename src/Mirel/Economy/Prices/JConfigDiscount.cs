namespace Mirel.Economy;

/// <summary>Discounts on what a repair still lacks.</summary>
public sealed class JConfigDiscount : JConfigPure
{
    public const string CONFIG_PATH = "rules/discount";

    [JsonConstructor]
    public JConfigDiscount(
        [JsonProperty("active")] bool isActive,
        [JsonProperty("first_discount")] float firstDiscount,
        int duration,
        string? after,
        [JsonProperty("bonus_table")] List<TokenDiscountBonusRule>? bonusTable) : base(null, false)
    {
        (IsActive, FirstDiscount, Duration, After) = (isActive, firstDiscount, duration, after);
        BonusTable = bonusTable is { Count: > 0 } ? bonusTable : [new TokenDiscountBonusRule(0, 0, 0)];
        BonusTable.Sort(static (a, b) => a.Proportion.IsApproximately(b.Proportion) ? b.Balance.CompareTo(a.Balance) : b.Proportion.CompareTo(a.Proportion));
    }

    [JsonProperty("active")]
    public bool IsActive { get; }

    /// <summary>For players who have repaired little, as a share of the price.</summary>
    [JsonProperty("first_discount")]
    public float FirstDiscount { get; }

    /// <summary>In seconds.</summary>
    [JsonProperty("duration")]
    public int Duration { get; }

    /// <summary>The questline that comes before all discounts; null for none.</summary>
    [JsonProperty("after")]
    public string? After { get; }

    /// <summary>The first rule that fits holds: highest proportion first, then highest balance.</summary>
    [JsonProperty("bonus_table")]
    public List<TokenDiscountBonusRule> BonusTable { get; }
}

/// <param name="proportion">At least this share of the earlier repairs was paid for.</param>
/// <param name="balance">The player has at least so many times the price.</param>
[method: JsonConstructor]
public sealed class TokenDiscountBonusRule(float proportion, float balance, [JsonProperty("bonus")] float bonusValue) : TokenBase
{
    [JsonProperty("proportion")]
    public float Proportion { get; } = proportion;

    [JsonProperty("balance")]
    public float Balance { get; } = balance;

    /// <summary>As a share of the price.</summary>
    [JsonProperty("bonus")]
    public float BonusValue { get; } = bonusValue;
}
