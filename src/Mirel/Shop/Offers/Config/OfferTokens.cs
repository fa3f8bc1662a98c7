using MessagePack;

namespace Offers;

/// <summary>Changes what the lots of the bank give.</summary>
[MessagePackObject]
public sealed class TokenBankOffer : TokenBaseOffer
{
    public const string AllLots = "all";

    [IgnoreMember]
    public override OfferTypes Type => OfferTypes.bank;

    /// <summary>By the lot; "all" stands for every lot.</summary>
    [Key(11), JsonProperty("lots")]
    public OrderedDictionary<string, TokenBankOfferLotInfo> LotsInfo { get; set => field = value ?? []; } = [];

    /// <summary>The record of what is given every day after the offer.</summary>
    [Key(12), JsonProperty("bonus")]
    public string? BonusId { get; set; }

    [Key(13), JsonProperty("bank_window")]
    public BankWindowType BankWindow { get; set; }

    [IgnoreMember]
    public bool IsForAllLots => LotsInfo.ContainsKey(AllLots);

    public override IOffer CreateOfferItem(string id) => new BankOfferItem(id, this);
}

[MessagePackObject]
public sealed class TokenBankOfferLotInfo : TokenBase
{
    public static readonly TokenBankOfferLotInfo NULL = new();

    /// <summary>Replaces the lot's own while the offer runs.</summary>
    [Key(0), JsonProperty("icon")]
    public string? Icon { get; set; }

    /// <summary>For the lot's crystals.</summary>
    [Key(1), JsonProperty("multiplicator")]
    public float? Multiplicator { get; set; }
}

/// <summary>Sells a pack of things.</summary>
public sealed class TokenSaleOffer : TokenBaseOffer
{
    public override OfferTypes Type => OfferTypes.sale;

    [JsonProperty("pack"), NamesRecords("")]
    public string? PackId { get; set; }

    public override IOffer CreateOfferItem(string id) => new SaleOfferItem(id, this);
}

/// <summary>Shortens crafts and repairs.</summary>
public sealed class TokenBuffOffer : TokenBaseOffer
{
    public override OfferTypes Type => OfferTypes.buff;

    [JsonProperty("time_factor")]
    public float? TimeFactor { get; set; }

    public override IOffer CreateOfferItem(string id) => new BuffOfferItem(id, this);
}

/// <summary>Sells or gives an ability.</summary>
public sealed class TokenAbilityOffer : TokenBaseOffer
{
    public override OfferTypes Type => OfferTypes.ability;

    [JsonProperty("ability"), NamesRecords("")]
    public string? Ability { get; set; }

    public override IOffer CreateOfferItem(string id) => new AbilityOfferItem(id, this);
}
