using Kernova.Saves;

namespace Mirel.Economy;

/// <summary>What a repair costs, what the player has paid of it and the discount on the rest.</summary>
public sealed class TokenMonetizationPointData : TokenBase, IChangableData
{
    private const float Smallest = 0.000001f;

    /// <summary>Whoever saves it clears this.</summary>
    public bool IsChanged { get; set; }

    [JsonProperty("full_cost", DefaultValueHandling = DefaultValueHandling.Ignore)]
    public float FullCost
    {
        get;
        set => Set(ref field, value > Smallest ? value : 0);
    }

    [JsonProperty("payed", DefaultValueHandling = DefaultValueHandling.Ignore)]
    public float Payed
    {
        get;
        set => Set(ref field, value > Smallest ? value : 0);
    }

    /// <summary>As a share of the price.</summary>
    [JsonProperty("discount", DefaultValueHandling = DefaultValueHandling.Ignore)]
    public float Discount
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>In Unix seconds.</summary>
    [JsonProperty("discount_end", DefaultValueHandling = DefaultValueHandling.Ignore)]
    public int DiscountEnd
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>In seconds.</summary>
    [JsonProperty("duration", DefaultValueHandling = DefaultValueHandling.Ignore)]
    public int Duration
    {
        get;
        set => Set(ref field, value);
    }

    private void Set<T>(ref T field, T value)
    {
        field = value;
        IsChanged = true;
    }
}
