using Kernova.IAP.Adapter;

namespace Mirel.Shop;

/// <summary>What the store that comes with the game shows as prices.</summary>
public sealed class JConfigLocalStore() : JConfigInstance<JConfigLocalStore>(CONFIG_PATH)
{
    public const string CONFIG_PATH = "rules/local_store";

    private const string ReferenceCurrency = "USD";

    public static JConfigLocalStore Instance => GetInstance(CONFIG_PATH);

    /// <summary>How much of each currency one dollar is. Players with others see dollars.</summary>
    [JsonProperty("currencies")]
    public Dictionary<string, decimal> Currencies { get; set => field = value ?? []; } = [];

    public StoreProduct Label(TokenInApp product, string currency)
    {
        var price = decimal.Round((decimal)product.Price, 2);
        if (Currencies.TryGetValue(currency, out decimal rate))
            price = Smooth(price * rate);
        else
            currency = ReferenceCurrency;
        return new StoreProduct(product.Id, currency, price, $"{currency} {PriceText.Format(price)}");
    }

    /// <summary>Such as 4.99 or 449.</summary>
    private static decimal Smooth(decimal price) => price < 100 ? decimal.Max(1, decimal.Round(price)) - 0.01m : decimal.Round(price / 10) * 10 - 1;
}
