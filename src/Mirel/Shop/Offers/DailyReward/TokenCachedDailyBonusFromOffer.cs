namespace Offers;

/// <summary>A reward that an offer gives every day for some days. Times are Unix seconds by its own clock.</summary>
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

    /// <summary>The one that was taken last, from 1; 0 for none.</summary>
    [JsonProperty("gift")]
    public int Gift { get; set; }

    /// <summary>When the day of that gift began; without one, when all began. Older saves have 0.</summary>
    [JsonProperty("day")]
    public int Day { get; set; }

    /// <summary>All gifts that were taken, from 1. Older saves have none.</summary>
    [JsonProperty("taken")]
    public List<int> Taken { get; private set; } = [];

    [JsonProperty("clock")]
    public OwnClock Clock { get; set; } = new();

    /// <summary>No gift is left.</summary>
    [JsonProperty("completed")]
    public bool Completed { get; set; }

    [JsonProperty("offer_id")]
    public string? OfferId { get; set; }
}
