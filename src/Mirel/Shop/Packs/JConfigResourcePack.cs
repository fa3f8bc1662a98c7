namespace Mirel.Shop;

/// <summary>Things that are sold together for money.</summary>
public sealed class JConfigResourcePack : JConfigForSale<JConfigResourcePack>
{
    public const string CONFIG_PATH = "resource_packs/";

    [JsonProperty("items")]
    public List<TokenReward> Items { get; set => field = value ?? []; } = [];

    public TokenPriceCurrency GetPrice() =>
        Self.IsFilled() && ResourcesPacksConfig.Instance.Prices.TryGetValue(Self, out var price) ? price : TokenPriceCurrency.UNKNOWN;
}

/// <summary>What packs cost.</summary>
public sealed class ResourcesPacksConfig() : JConfigInstance<ResourcesPacksConfig>(CONFIG_PATH)
{
    public const string CONFIG_PATH = "rules/resource_packs";

    public static ResourcesPacksConfig Instance => GetInstance(CONFIG_PATH);

    /// <summary>By the path of the pack's config, in the order of the file.</summary>
    [JsonProperty("prices")]
    public OrderedDictionary<string, TokenPriceCurrency> Prices { get; set => field = value ?? []; } = [];

    /// <summary>The first that is sold as this product of the store.</summary>
    public JConfigResourcePack? GetTokenResourcePackByInapp(string id) =>
        Prices.FirstOrDefault(price => price.Value.IsInAppWithId(id)).Key is { } path ? JConfigResourcePack.Get(path) : null;
}
