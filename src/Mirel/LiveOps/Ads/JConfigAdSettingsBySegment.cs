namespace Mirel.LiveOps;

/// <summary>How often films are offered, and where, for each kind of player.</summary>
public sealed class JConfigAdSettingsBySegment() : JConfigPure(null, false)
{
    public const string CONFIG_PATH = "rules/ads/settings";

    [JsonProperty("settings")]
    public AdsSettingsTokenForSegments? AdsSettings { get; set; }
}

public sealed class AdsSettingsTokenForSegments : TokenDictionaryBase<AdsSettingsToken>;

public sealed class AdsSettingsToken : TokenBase
{
    /// <summary>Films in a row; then the player waits until <see cref="TimeForComplex"/> is over.</summary>
    [JsonProperty("max_shows_in_complex")]
    public int MaxShowsInComplex { get; set; }

    /// <summary>A film during which the game has ended is paid when the game comes back sooner than this.</summary>
    [JsonProperty("max_delta_time")]
    public int MaxDeltaTimeForReward { get; set; } = 86400;

    /// <summary>And later than this.</summary>
    [JsonProperty("min_delta_time")]
    public int MinDeltaTimeForReward { get; set; } = 20;

    /// <summary>In seconds, from the first film of a row on.</summary>
    [JsonProperty("time_for_complex")]
    public int TimeForComplex { get; set; }

    [JsonProperty("ads_ui")]
    public TokenAdsUI? AdsUi { get; set; }

    [JsonProperty("ads_start_description")]
    public string? AdsStartDescription { get; set; }

    /// <summary>After a film, when there is another one.</summary>
    [JsonProperty("ads_continue_description")]
    public string? AdsContinueDescription { get; set; }

    [JsonProperty("ads_close_description")]
    public string? AdsCloseDescription { get; set; }

    [JsonProperty("ads_reward_description")]
    public string? AdsrewardDescription { get; set; }

    [JsonProperty("life_for_ads_restore_time")]
    public int LifeForAdRestoreTime { get; set; }
}

public sealed class TokenAdsUI : TokenBase
{
    public const string BUTTON_ELEMENT = "button";

    [JsonProperty("elements"), JsonConverter(typeof(SingleOrListConverter<string>))]
    public List<string>? Elements { get; set; }

    /// <summary>On the main bar.</summary>
    public bool IsNeedButton => Elements?.Contains(BUTTON_ELEMENT) == true;
}
