namespace Mirel.LiveOps;

/// <summary>How far the player has come in the daily bonus.</summary>
public sealed class TokenCachedDailyBonusForRetention : TokenBase
{
    /// <summary>The day that comes next.</summary>
    [JsonProperty("day")]
    public string Day { get; set; } = "";

    /// <summary>In Unix seconds.</summary>
    [JsonProperty("ready_time")]
    public int ReadyTime { get; set; }

    [JsonProperty("clock")]
    public Persistence.OwnClock Clock { get; set; } = new();

    [JsonProperty("last_claimed_day")]
    public int LastClaimedDay { get; set; }

    [JsonProperty("claimed_reward")]
    public Dictionary<string, List<TokenReward>> ClaimedReward { get; } = [];
}
