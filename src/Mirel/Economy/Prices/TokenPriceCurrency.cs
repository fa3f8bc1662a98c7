/*
 * Prices made of an item name, an amount and a type that tells how to read the name: under
 * resource it is an item, under inapp the id of a store product. The checks for crystals, coins
 * and products come from type and name together, and PortfolioManager picks the wallet by them.
 * Buying, conversion and display text branch on the same checks, while TokenPriceForPack adds only
 * a count.
 */
using MessagePack;

namespace Mirel.Economy;

/// <summary>What something costs: some of an item, or a product of the store.</summary>
[MessagePackObject]
[method: JsonConstructor, SerializationConstructor]
public class TokenPriceCurrency(string? item, int value, TokenPriceCurrency.PriceType type) : TokenItemWithCount(item, value)
{
    /// <summary>
    /// Neither a resource nor a product: TrySpend refuses it, yet IsNotEnough is false for it too,
    /// since it has no wallet.
    /// </summary>
    public static readonly TokenPriceCurrency UNKNOWN = new("", 0, PriceType.unknown);
    public static readonly TokenPriceCurrency ONE_CRYSTAL = new(PortfolioManager.RESOURCES_CRYSTAL, 1, PriceType.resource);
    public static readonly TokenPriceCurrency ZERO_CRYSTALS = new(PortfolioManager.RESOURCES_CRYSTAL, 0, PriceType.resource);

    public enum PriceType
    {
        /// <summary>
        /// The numbers also order prices in CompareTo, so renumbering changes how mixed lists sort.
        /// </summary>
        unknown = 0,
        resource = 1,
        inapp = 2,
        free = 3,
    }

    [Key(2), JsonProperty("type"), JsonConverter(typeof(EnumAsStringConverter<PriceType>))]
    public PriceType Type { get; } = type;

    [IgnoreMember]
    public bool IsCrystal => IsResource(PortfolioManager.RESOURCES_CRYSTAL);

    [IgnoreMember]
    public bool IsCoin => IsResource(PortfolioManager.RESOURCES_COIN);

    [IgnoreMember]
    public bool IsCurrency => IsCrystal || IsCoin;

    [IgnoreMember]
    public bool IsAnyResource => Type == PriceType.resource;

    /// <summary>Paid with money.</summary>
    [IgnoreMember]
    public bool IsInApp => Type == PriceType.inapp;

    /// <summary>
    /// Type and name must both match: an inapp price whose id happened to be a resource name would
    /// not count as that resource.
    /// </summary>
    public bool IsResource(string resource) => IsAnyResource && Item == resource;

    public bool IsInAppWithId(string id) => IsInApp && Item == id;

    /// <summary>Starts to buy it for money, if that is the price.</summary>
    public bool TryProcessInApp()
    {
        if (IsInApp)
            EconomyNeighbours.Products.BuyProduct(Item);
        // True says only that the price is of the store kind, not that the purchase went through.
        return IsInApp;
    }

    public TokenStateItemNeeded? ToResourcePrice()
    {
        // Only a resource price names an item that can be taken from the player; the others log an
        // error and give null, so callers must handle null.
        if (IsAnyResource)
            return new TokenStateItemNeeded { Item = Item, Value = Value };
        Log.Error("Trying to get resource price from a non-resource price " + this);
        return null;
    }

    /// <summary>
    /// The first matching arm wins. One crystal still shows its number, while any other single item
    /// shows only its name, and three of it show "3" and the name. Free and unknown prices fall to
    /// the last two arms.
    /// </summary>
    public string GetLocalizedPriceString() => this switch
    {
        { IsInApp: true } => EconomyNeighbours.Products.GetProductLocalizedPrice(Item),
        { IsCrystal: true } => $"{Value} {StringFormatter.GetCrystals(Value)}",
        { IsCoin: true } => $"{Value} {StringFormatter.GetCoins(Value)}",
        { Value: 1 } => Localization.String(Item),
        _ => $"{Value} {Localization.String(Item)}",
    };

    /// <summary>
    /// Type goes first, so a resource price (1) sorts before an inapp one (2) whatever the amounts.
    /// Null sorts before everything.
    /// </summary>
    public override int CompareTo(TokenPriceCurrency? other) =>
        other is null ? 1 : Type == other.Type ? base.CompareTo(other) : Type.CompareTo(other.Type);

    /// <summary>
    /// A shallow copy that keeps the runtime type, so a pack stays a pack with its Count.
    /// </summary>
    public TokenPriceCurrency Clone() => (TokenPriceCurrency)MemberwiseClone();

    public override bool Equals(object? obj) => base.Equals(obj) && obj is TokenPriceCurrency other && other.Type == Type;

    public override int GetHashCode() => HashHelper.Combine(base.GetHashCode(), Type);

    protected override string ToStringWithoutParenthesis(EToString flags) => base.ToStringWithoutParenthesis(flags).AddProperty("type", Type, flags) ?? "";
}

/// <summary>What several of an item cost together.</summary>
[method: JsonConstructor]
public sealed class TokenPriceForPack(int? count, TokenPriceCurrency.PriceType type, string? item, int value) : TokenPriceCurrency(item, value, type)
{
    /// <summary>
    /// A missing count means 1, but an explicit 0 stays 0.
    /// </summary>
    [JsonProperty("count")]
    public int Count { get; } = count ?? 1;

    public override bool Equals(object? obj) => base.Equals(obj) && obj is TokenPriceForPack other && other.Count == Count;

    public override int GetHashCode() => HashHelper.Combine(base.GetHashCode(), Count);
}
