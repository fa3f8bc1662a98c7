using Offers;

namespace Mirel.Persistence;

/// <summary>The player's profile. Times are Unix seconds.</summary>
public sealed class TokenSaveUser : TokenBase
{
    [JsonProperty("ordinal_daily_bonus")]
    public TokenCachedDailyBonusForRetention DailyBonusForRetention { get; } = new();

    [JsonProperty("daily_bonus")]
    public TokenCachedDailyBonusFromOffer? DailyBonusOffer { get; set; }

    /// <summary>Those that began before the last one, and may still give something.</summary>
    [JsonProperty("earlier_daily_bonuses")]
    public List<TokenCachedDailyBonusFromOffer> EarlierDailyBonuses { get; } = [];

    /// <summary>The last completed repairs.</summary>
    [JsonProperty("monetization_point_list")]
    public List<TokenMonetizationPointData> MonetizationPointList { get; } = [];

    /// <summary>Crystals bought with money, in total.</summary>
    [JsonProperty("real_purchased")]
    public int RealPurchased { get; set; }

    /// <summary>Money spent, in total.</summary>
    [JsonProperty("purchases_cost")]
    public float PurchasesCost { get; set; }

    [JsonProperty("has_purchases")]
    public bool HasPurchases { get; set; }

    /// <summary>Purchases whose goods are in this save, as long as the store may tell of them again.</summary>
    [JsonProperty("delivered_purchases")]
    public List<string> DeliveredPurchases { get; } = [];

    /// <summary>Crystals that a product of the store brings by an offer that may be over now.</summary>
    [JsonProperty("promised_crystals")]
    public Dictionary<string, int> PromisedCrystals { get; } = [];

    /// <summary>What such a product brings every day afterwards.</summary>
    [JsonProperty("promised_calendars")]
    public Dictionary<string, TokenCachedDailyBonusFromOffer> PromisedCalendars { get; } = [];

    /// <summary>What the last repair window needed of items that can be crafted.</summary>
    [JsonProperty("craftable_items")]
    public Dictionary<string, int>? CraftableItems { get; set; }

    /// <summary>The item whose craft button was pressed last.</summary>
    [JsonProperty("prefer_craftable_item")]
    public string? PreferCraftableItem { get; set; }

    [JsonProperty("adv_campaign")]
    public bool AdvCampaignReward { get; set; }

    [JsonProperty("install_source")]
    public string? InstallSource { get; set; }

    [JsonProperty("new_cfg")]
    public bool NewCfg { get; set; } = true;

    [JsonProperty("redenominated")]
    public bool Redenominated { get; set; } = true;

    /// <summary>The version of the game to which the save was last brought.</summary>
    [JsonProperty("app_version")]
    public string? AppVersion { get; set; }

    /// <summary>Of the save's form.</summary>
    [JsonProperty("save_version")]
    public int Revision { get; set; }

    [JsonProperty("test_user")]
    public bool? TestUser { get; set; }

    [JsonProperty("experience")]
    public int? Exp { get; set; }

    [JsonProperty("level")]
    public int? Level { get; set; } = 1;

    /// <summary>Only in older saves.</summary>
    [JsonProperty("real_cash")]
    public int? RealLegacy { get; set; }

    /// <summary>Only in older saves.</summary>
    [JsonProperty("m3_level")]
    public int Match3Level { get; set; }

    /// <summary>The location that was loaded last.</summary>
    [JsonProperty("current_house")]
    public string? CurrentHouseName { get; set; }

    [JsonProperty("current_progressbar_house")]
    public string? CurrentHouseNameForProgressbar { get; set; }

    /// <summary>Main questlines whose end has been rewarded.</summary>
    [JsonProperty("house_ended")]
    public List<string>? HouseEnded { get; set; }

    [JsonProperty("crystall")]
    public TokenCachedCurrency Crystals { get; set; } = new TokenCachedCrystals();

    [JsonProperty("coins")]
    public TokenCachedCurrency Coins { get; set; } = new TokenCachedCoins();

    [JsonProperty("vk_invite_session_count")]
    public int? VKInviteSessionsCount { get; set; }

    [JsonProperty("fb_invite_session_count")]
    public int? FBInviteSessionsCount { get; set; }

    [JsonProperty("last_save_time")]
    public int? Timestamp { get; set; }

    [JsonProperty("clock_behind")]
    public int ClockBehind { get; set; }

    [JsonProperty("person_id")]
    public string? PersonId { get; set; }

    [JsonProperty("email")]
    public string? Email { get; set; }

    /// <summary>1 when the device is too slow for the filter.</summary>
    [JsonProperty("disable_sepia")]
    public int? DisableSepia { get; set; }

    [JsonProperty("parse_installation_id")]
    public string? ParseInstallationId { get; set; }

    /// <summary>Number of the series of rewarded videos.</summary>
    [JsonProperty("ad_complexShowCount")]
    public int AdComplexShowCount { get; set; }

    [JsonProperty("last_unrev_ad_start_time")]
    public int? LastUnrewardedAdStartTime { get; set; }

    /// <summary>What the last rewarded video has brought, as long as the player has not got it.</summary>
    [JsonProperty("owed_ad_bonus")]
    public TokenReward? OwedAdBonus { get; set; }

    /// <summary>Videos shown in the current series.</summary>
    [JsonProperty("ad_show_count")]
    public int AdShowCount { get; set; }

    [JsonProperty("ad_time_for_start_next_complex")]
    public int AdTimeForStartNextComplex { get; set; }

    /// <summary>Earned while not signed in to the games service.</summary>
    [JsonProperty("unaccounted_achievements")]
    public List<string>? UnaccountedAchievements { get; set; }

    /// <summary>The balance by which each recipe in progress was started.</summary>
    [JsonProperty("segment_for_recipe")]
    public Dictionary<string, string> SegmentForRecipe { get; } = [];

    [JsonProperty("news_showed")]
    public Dictionary<string, int> NewsShowed { get; } = [];

    [JsonProperty("user_name")]
    public string? UserName { get; set; }

    [JsonProperty("lives")]
    public int? Lives { get; set; }

    [JsonProperty("life_restore_time")]
    public int? LivesRestoreTime { get; set; }

    [JsonProperty("m3_button_help_showed")]
    public bool IsM3StartButtonShowed { get; set; }

    /// <summary>The game was first started without a connection.</summary>
    [JsonProperty("offline_game_birth")]
    public bool IsOfflineGameBirth { get; set; }

    [JsonProperty("need_skip_mainline")]
    public bool IsNeedSkipMainline { get; set; }

    [JsonProperty("hide_core_loop_hint")]
    public bool HideCoreLoopHint { get; set; }

    [JsonProperty("is_consent_received")]
    public bool IsConsentReceived { get; set; }

    [JsonProperty("rate_state")]
    public string? RateState { get; set; }

    [JsonProperty("rate_scenario")]
    public string? RateScenario { get; set; }

    [JsonProperty("rate_time")]
    public long? RateTime { get; set; }

    [JsonProperty("life_ad_time")]
    public int LifeAdRestoreTime { get; set; }
}
