namespace Chests;

/// <summary>The chests that the game has.</summary>
public sealed class JConfigChests() : JConfigInstance<JConfigChests>(CONFIG_PATH)
{
    public const string CONFIG_PATH = "rules/chests";

    public static JConfigChests Instance => GetInstance(CONFIG_PATH);

    [JsonProperty("enabled")]
    public bool IsEnabled { get; set; }

    /// <summary>Key of the word on the button of a free chest.</summary>
    [JsonProperty("get_free_chest")]
    public string? GetFreeChest { get; set; }

    [JsonProperty("icons")]
    public TokenChestIcons? Icons { get; set; }

    [JsonProperty("chests")]
    public OrderedDictionary<string, TokenChest?> Chests { get; set => field = value ?? []; } = [];
}

public sealed class TokenChestIcons : TokenBase
{
    [JsonProperty("chest_button"), JsonConverter(typeof(TokenLibObjectConverter))]
    public TokenLibObject? ChestButton { get; set; }

    [JsonProperty("exclam_icon"), JsonConverter(typeof(TokenLibObjectConverter))]
    public TokenLibObject? ExclamIcon { get; set; }

    /// <summary>On the button that offers a film.</summary>
    [JsonProperty("advert_icon"), JsonConverter(typeof(TokenLibObjectConverter))]
    public TokenLibObject? AdvertIcon { get; set; }
}

/// <summary>A chest that comes back after a while, or costs something. Times are seconds.</summary>
public sealed class TokenChest : TokenBase
{
    [JsonProperty("title")]
    public string? Title { get; set; }

    /// <summary>Begins the names of its pictures: closed, its parts and open.</summary>
    [JsonProperty("icon"), JsonConverter(typeof(TokenLibObjectConverter))]
    public TokenLibObject? Icon { get; set; }

    /// <summary>What it stands on in the list.</summary>
    [JsonProperty("background")]
    public TokenChestBackground? Background { get; set; }

    /// <summary>Between two free ones; null for a chest that is sold.</summary>
    [JsonProperty("free_interval"), JsonConverter(typeof(TimespanToSecondsConverter))]
    public int? FreeInterval { get; set; }

    [JsonProperty("price")]
    public TokenPriceCurrency? Price { get; set; }

    [JsonProperty("reward")]
    public List<TokenDropGroupWithIcon> Reward { get; set => field = value ?? []; } = [];

    /// <summary>After it, films bring the chest again.</summary>
    [JsonProperty("ad_interval"), JsonConverter(typeof(TimespanToSecondsConverter))]
    public int? AdInterval { get; set; }

    [JsonProperty("ad_shows_total")]
    public int AdShowsTotal { get; set; }

    /// <summary>Films between two free chests.</summary>
    [JsonProperty("ad_shows_per_free_interval")]
    public int AdShowsPerFreeInterval { get; set; }

    [JsonProperty("ad_reward")]
    public List<TokenDropGroup> AdReward { get; set => field = value ?? []; } = [];
}

public sealed class TokenChestBackground : TokenBase
{
    [JsonProperty("image"), JsonConverter(typeof(TokenLibObjectConverter))]
    public TokenLibObject? Image { get; set; }

    /// <summary>Under a finger or the mouse.</summary>
    [JsonProperty("image_pressed"), JsonConverter(typeof(TokenLibObjectConverter))]
    public TokenLibObject? ImagePressed { get; set; }
}
