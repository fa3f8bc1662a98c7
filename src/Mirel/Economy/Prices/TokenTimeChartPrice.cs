using MessagePack;

namespace Mirel.Economy;

/// <summary>A price up to a length of time.</summary>
[MessagePackObject]
[method: JsonConstructor, SerializationConstructor]
public sealed class TokenTimeChartPrice(TokenPriceCurrency? price, [JsonProperty("time_range")] int timeRange) : TokenBase
{
    [Key(0), JsonProperty("price")]
    public TokenPriceCurrency? Price { get; } = price;

    /// <summary>In seconds, itself included.</summary>
    [Key(1), JsonProperty("time_range")]
    public int TimeRange { get; set; } = timeRange;

    /// <summary>Times beyond the last point have its price.</summary>
    public static TokenPriceCurrency GetPriceForTime(List<TokenTimeChartPrice>? list, int time)
    {
        if (list is not { Count: > 0 })
            return TokenPriceCurrency.UNKNOWN;
        var points = list.OrderBy(static point => point.TimeRange).ToList();
        return (points.Find(point => point.TimeRange >= time) ?? points[^1]).Price ?? TokenPriceCurrency.UNKNOWN;
    }
}
