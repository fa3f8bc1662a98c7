namespace Offers;

/// <summary>A reward that an offer gives every day for some days. Times are Unix seconds.</summary>
public sealed class TokenCachedDailyBonusFromOffer : TokenBase
{
    [JsonProperty("id")]
    public string? Id { get; set; }

    [JsonProperty("start")]
    public int StartTime
    {
        get;
        set => field = int.Max(value, 0);
    }

    [JsonProperty("last_usage")]
    public int LastUsage
    {
        get;
        set => field = int.Max(value, 0);
    }

    [JsonProperty("completed")]
    public bool Completed { get; set; }

    [JsonProperty("offer_id")]
    public string? OfferId { get; set; }
}
