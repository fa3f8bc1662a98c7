/*
 * Holds the offers of each kind, bank, sale, buff and ability, as a dictionary from offer id to
 * token that keeps the order of its file. A null in the JSON becomes an empty dictionary, so
 * readers can loop without a check.
 */
using MessagePack;

namespace Offers;

// Offers by their ids, which no two of these files share. They are created in the order of the files.

[MessagePackObject]
public sealed class JConfigBankOffers() : JConfigPure(null, false)
{
    public const string CONFIG_PATH = "rules/offers/offers_bank";

    /// <summary>
    /// The key number is the place in the packed data: with another number, data packed earlier
    /// would be misread.
    /// </summary>
    [Key(0), JsonProperty("bank")]
    public OrderedDictionary<string, TokenBankOffer> BankOffers { get; set => field = value ?? []; } = [];
}

public sealed class JConfigSaleOffers() : JConfigPure(null, false)
{
    public const string CONFIG_PATH = "rules/offers/offers_sale";

    [JsonProperty("sale")]
    public OrderedDictionary<string, TokenSaleOffer> SaleOffers { get; set => field = value ?? []; } = [];
}

public sealed class JConfigBuffOffers() : JConfigPure(null, false)
{
    public const string CONFIG_PATH = "rules/offers/offers_buff";

    [JsonProperty("buff")]
    public OrderedDictionary<string, TokenBuffOffer> BuffOffers { get; set => field = value ?? []; } = [];
}

public sealed class JConfigAbilityOffers() : JConfigPure(null, false)
{
    public const string CONFIG_PATH = "rules/offers/offers_ability";

    [JsonProperty("ability")]
    public OrderedDictionary<string, TokenAbilityOffer> AbilityOffers { get; set => field = value ?? []; } = [];
}
