namespace Offers;

/// <summary>Crystals for every day after an offer.</summary>
public sealed class JConfigDailyDeliveryReward : JConfigWithCache<JConfigDailyDeliveryReward>
{
    public const string CONFIG_PATH = "daily_delivery/";

    private TokenDailyReward? _reward;

    [JsonProperty("header")]
    public string? Header { get; set; }

    [JsonProperty("title")]
    public string? Title { get; set; }

    [JsonProperty("description")]
    public string? Description { get; set; }

    [JsonProperty("info")]
    public string? Info { get; set; }

    [JsonProperty("rewards")]
    public List<TokenDailyReward> RewardsList { get; set => field = value ?? []; } = [];

    /// <summary>The time of day at which the next one can be had, in seconds after midnight.</summary>
    [JsonProperty("update_time")]
    public int UpdateTime { get; set; }

    [JsonProperty("icon")]
    public string? Icon { get; set; }

    /// <summary>The table for the currency of this device.</summary>
    public TokenDailyReward Reward => _reward ??= FindReward();

    public int GetRewardCount() => Reward.GetCount();

    /// <param name="index">The day, from 0.</param>
    public int GetReward(int index) => index < Reward.Real.Count ? Reward.Real[index] : 0;

    public int GetTotalReward() => Reward.GetTotalReal();

    private TokenDailyReward FindReward()
    {
        string? currency = Localization.LocaleCurrencyCode;
        if ((RewardsList.Find(table => table.ContainsCurrency(currency)) ?? RewardsList.Find(static table => !table.HasCurrency())) is { } found)
            return found;
        Log.Error(this, "No valid bonus config found! Default currency also have failed to load!");
        return new TokenDailyReward();
    }
}

public sealed class TokenDailyReward : TokenBase
{
    /// <summary>Null marks the table for all others.</summary>
    [JsonProperty("currency")]
    public List<string>? CurrencyList { get; set; }

    /// <summary>Crystals of the first day, the second and so on.</summary>
    [JsonProperty("real")]
    public List<int> Real { get; set => field = value ?? []; } = [];

    public int GetCount() => Real.Count;

    public int GetTotalReal() => Real.Sum();

    public bool ContainsCurrency(string? code) => code is not null && CurrencyList?.Contains(code) == true;

    public bool HasCurrency() => CurrencyList is not null;
}
