using MessagePack;
using Offers;

namespace Mirel.Shop;

/// <summary>One lot of the bank: crystals, and in a set also things.</summary>
public sealed class TokenBankItem : TokenBase
{
    public const string PROPERTY_title = "title";
    public const string PROPERTY_items = "items";
    public const string PROPERTY_icon = "icon";
    public const string PROPERTY_value = "value";
    public const string PROPERTY_price = "price";

    public string LotId { get; set; } = "";

    [JsonProperty(PROPERTY_title)]
    public string? Title { get; set; }

    /// <summary>What comes with the crystals.</summary>
    [JsonProperty(PROPERTY_items)]
    public List<TokenReward> Items { get; set => field = value ?? []; } = [];

    [JsonProperty(PROPERTY_icon)]
    public string? Icon { get; set; }

    /// <summary>Crystals, without any offer.</summary>
    [JsonProperty(PROPERTY_value)]
    public int Value { get; set; }

    /// <summary>A product of the store.</summary>
    [JsonProperty(PROPERTY_price, ObjectCreationHandling = ObjectCreationHandling.Replace)]
    public TokenPriceCurrency Price { get; set => field = value ?? TokenPriceCurrency.UNKNOWN; } = TokenPriceCurrency.UNKNOWN;

    public bool HasItems => Items.Count > 0;

    /// <summary>Older content has one. It is read, and no lot shows it.</summary>
    [JsonProperty("label")]
    private TokenBankLabel? Label { set => _ = value; }

    /// <summary>Empty, which no product is, when the price is none of the store.</summary>
    public string GetProductId()
    {
        if (Price.IsInApp)
            return Price.Item ?? "";
        Log.Error(this, "Price for this item is not inapp!");
        return "";
    }

    /// <summary>What it shows and gives now.</summary>
    public TokenBankItemVO GetVO() => OffersModel.Instance.BankOffers.GetFirstOfferForBankToken(this) is { } offer
        ? GetVoWithLotInfo(offer.GetLotInfo(offer.IsForAllLots() ? TokenBankOffer.AllLots : LotId))
        : GetVOWithOutOffers();

    public TokenBankItemVO GetVoWithLotInfo(TokenBankOfferLotInfo lotInfo)
    {
        float multiplier = lotInfo.Multiplicator ?? 1;
        return new TokenBankItemVO(lotInfo.Icon ?? Icon, (int)MathF.Round(multiplier * Value), (int)MathF.Round((multiplier - 1) * 100));
    }

    public TokenBankItemVO GetVOWithOutOffers() => new(Icon, Value, 0);

    public int GetPureValue() => Value;

    protected override string ToStringWithoutParenthesis(EToString flags) => base.ToStringWithoutParenthesis(flags)
        .AddProperty(nameof(LotId), LotId, flags)
        .AddProperty(PROPERTY_title, Title, flags)
        .AddProperty(PROPERTY_items, Items.Count, flags)
        .AddProperty(PROPERTY_icon, Icon, flags)
        .AddProperty(PROPERTY_value, Value, flags)
        .AddProperty(PROPERTY_price, Price, flags) ?? "";

    /// <param name="Value">Crystals, with what the offer adds.</param>
    /// <param name="OfferPercent">How much that is; 0 without an offer.</param>
    public readonly record struct TokenBankItemVO(string? Icon, int Value, int OfferPercent);
}

/// <summary>A word on a lot, and the colour of its plate.</summary>
[MessagePackObject]
public sealed class TokenBankLabel : TokenBase
{
    public const string PROPERTY_text = "text";
    public const string PROPERTY_color = "color";

    [Key(0), JsonProperty(PROPERTY_text)]
    public string? Text { get; set; }

    [Key(1), JsonProperty(PROPERTY_color)]
    public DecoratedLabelComponent.Color Skin { get; set; }
}
