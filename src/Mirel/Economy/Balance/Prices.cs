using System.Diagnostics.CodeAnalysis;

namespace Mirel.Economy;

/// <summary>What items cost, for each kind of player.</summary>
[method: JsonConstructor]
public sealed class JConfigPricesBySegment(SegmentDictForPrices? prices) : JConfigPure(null, false)
{
    public const string CONFIG_PATH = "rules/prices";

    [JsonProperty("prices")]
    public SegmentDictForPrices? Prices { get; } = prices;
}

/// <summary>By segment.</summary>
public sealed class SegmentDictForPrices : TokenDictionaryBase<TokenPrices>
{
    public SegmentDictForPrices Clone() => CloneDictionaryCloningValues<SegmentDictForPrices>(static prices => prices.Clone());
}

[method: JsonConstructor]
public sealed class TokenPrices(
    [JsonProperty("dynamic_price")] bool isDynamicPrices,
    TokenPricesDictionary? bundles,
    [JsonProperty("dynamic_prices")] TokenDynamicPricesDictionary? dynamicPrices) : TokenBase
{
    /// <summary>An item that has a dynamic price is sold by it, and not in packs.</summary>
    [JsonProperty("dynamic_price")]
    public bool IsDynamicPrices { get; } = isDynamicPrices;

    [JsonProperty("bundles")]
    public TokenPricesDictionary? Bundles { get; } = bundles;

    [JsonProperty("dynamic_prices")]
    public TokenDynamicPricesDictionary? DynamicPrices { get; } = dynamicPrices;

    public TokenPrices Clone() => new(IsDynamicPrices, Bundles?.Clone(), DynamicPrices?.Clone());
}

/// <summary>By item. What follows a '|' tells several packs of it apart.</summary>
public sealed class TokenPricesDictionary : TokenDictionaryBase<TokenPriceForPack>
{
    public TokenPricesDictionary Clone() => CloneDictionaryCloningValues<TokenPricesDictionary>(static price => (TokenPriceForPack)price.Clone());
}

/// <summary>By item.</summary>
public sealed class TokenDynamicPricesDictionary : TokenDictionaryBase<TokenDynamicPriceForPack>
{
    public bool TryGetPrices(string item, [MaybeNullWhen(false)] out TokenDynamicPriceForPack price) => TryGetValue(item, out price);

    public TokenDynamicPricesDictionary Clone() => CloneDictionaryCloningValues<TokenDynamicPricesDictionary>(static price => price.Clone());
}

/// <summary>A price for each one that falls or rises with how many are bought at once.</summary>
[JsonObject(MemberSerialization.OptIn)]
[method: JsonConstructor]
public sealed class TokenDynamicPriceForPack(List<int>? items, List<float>? prices)
{
    /// <summary>How many have the first price, how many the second, and so on.</summary>
    [JsonProperty("items"), JsonConverter(typeof(SingleOrListConverter<int>))]
    public List<int> Items { get; } = items ?? [];

    /// <summary>The last one holds for all further.</summary>
    [JsonProperty("prices"), JsonConverter(typeof(SingleOrListConverter<float>))]
    public List<float> Prices { get; } = prices ?? [];

    public float Calculate(int count)
    {
        if (Prices.Count == 0)
            return 0;
        float sum = 0;
        int tier = 0;
        for (; tier < Items.Count && Items[tier] < count; tier++)
        {
            sum += Items[tier] * GetPrice(tier);
            count -= Items[tier];
        }
        return sum + int.Max(count, 0) * GetPrice(tier);
    }

    public TokenDynamicPriceForPack Clone() => new([.. Items], [.. Prices]);

    private float GetPrice(int tier) => Prices[int.Min(tier, Prices.Count - 1)];
}

/// <summary>The packs in which each item is sold.</summary>
public sealed class BundledPricesDictionary : Dictionary<string, List<TokenPriceForPack>>
{
    public bool TryGetPrices(string item, [MaybeNullWhen(false)] out List<TokenPriceForPack> prices) => TryGetValue(item, out prices);

    public bool HasMultiplePrices(string item) => TryGetValue(item, out var prices) && prices.Count > 1;

    public bool HasSinglePrice(string item) => TryGetValue(item, out var prices) && prices.Count == 1;
}
