namespace Mirel.Shop;

/// <summary>Everything that is sold for money. Only the store knows what it costs a player; the prices here are for statistics.</summary>
public sealed class JConfigInAppPurchases() : JConfigInstance<JConfigInAppPurchases>(CONFIG_PATH)
{
    public const string CONFIG_PATH = "rules/inapps";

    private const string UnknownPrice = "unknown";

    public static JConfigInAppPurchases Instance => GetInstance(CONFIG_PATH);

    /// <summary>Crystals, alone or with things.</summary>
    [JsonProperty("bank", ObjectCreationHandling = ObjectCreationHandling.Replace)]
    public List<TokenInApp> Bank { get; set => field = value ?? []; } = [];

    [JsonProperty("resource_packs")]
    public List<TokenInApp> ResourcePacks { get; set => field = value ?? []; } = [];

    [JsonProperty("abilities")]
    public List<TokenInApp> Abilities { get; set => field = value ?? []; } = [];

    /// <summary>The older name of <see cref="Bank"/>, which wins.</summary>
    [JsonProperty("real")]
    private List<TokenInApp> Real
    {
        set
        {
            if (Bank.Count == 0)
                Bank = value;
        }
    }

    private IEnumerable<TokenInApp> All => [.. Bank, .. ResourcePacks, .. Abilities];

    public static bool TryFindId(List<TokenInApp>? list, string? id, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out TokenInApp? found)
    {
        found = list?.Find(product => product.Id == id);
        return found is not null;
    }

    public TokenInApp? GetInAppById(string? id) => All.FirstOrDefault(product => product.Id == id);

    public List<string> GetAllProductIds() => [.. All.Select(static product => product.Id)];

    public bool IsBankInApp(string id) => TryFindId(Bank, id, out _);

    public bool IsResourcePackInApp(string id) => TryFindId(ResourcePacks, id, out _);

    public bool IsAbilityInApp(string id) => TryFindId(Abilities, id, out _);

    public string GetReferencePriceForInapp(string? id) => GetInAppById(id) is { } product ? PriceText.Format((decimal)product.Price) : UnknownPrice;
}

public sealed class TokenInApp : TokenBase
{
    /// <summary>Of the product in the store.</summary>
    [JsonProperty("id")]
    public string Id { get; set; } = "";

    /// <summary>In US dollars.</summary>
    [JsonProperty("price")]
    public float Price { get; set; }

    public int PriceInCents => (int)MathF.Round(Price * 100);
}
