namespace Offers.ModelInternal;

public sealed class BankOffers : OffersContainer<BankOfferItem>
{
    public override List<IOffer> GetOffersForProductId(string productId) => [.. ActiveOffers.Where(offer => offer.IsContainsProductId(productId))];

    public bool HasOfferForBankToken(TokenBankItem lot) => GetFirstOfferForBankToken(lot) is not null;

    public bool HasOfferForBankToken(TokenBankItem lot, OfferEffect effect) => GetFirstOfferForBankToken(lot, effect) is not null;

    /// <summary>The one that began first, whatever their priorities.</summary>
    public BankOfferItem? GetFirstOfferForBankToken(TokenBankItem lot) => ActiveOffers.Find(offer => IsFor(offer, lot));

    /// <inheritdoc cref="GetFirstOfferForBankToken(TokenBankItem)"/>
    public BankOfferItem? GetFirstOfferForBankToken(TokenBankItem lot, OfferEffect effect) =>
        GetOffersWithEffect(effect).Find(offer => IsFor(offer, lot));

    private static bool IsFor(BankOfferItem offer, TokenBankItem lot) => offer.IsForAllLots() || offer.IsContainsLotId(lot.LotId);
}

public sealed class SaleOffers : OffersContainer<SaleOfferItem>
{
    public SaleOfferItem? GetFirstOffer() => GetFirstOfferWithEffect(OfferEffect.sell);

    public override List<IOffer> GetOffersForProductId(string productId) => [.. ActiveOffers.Where(offer => offer.GetPrice().IsInAppWithId(productId))];
}

/// <summary>Whoever asks how long a craft or a repair takes gets the shorter time.</summary>
public sealed class BuffOffers : OffersContainer<BuffOfferItem>, ICraftBuffs
{
    public int CalculateTimer(int seconds) => GetFirstOfferWithEffect(OfferEffect.timer_reduce)?.CalculateTime(seconds) ?? seconds;
}

public sealed class AbilityOffers : OffersContainer<AbilityOfferItem>
{
    public AbilityOfferItem? GetFirstOffer() => GetFirstOfferWithEffect(OfferEffect.ability);

    public override List<IOffer> GetOffersForProductId(string productId) =>
        JConfigInAppPurchases.Instance.GetInAppById(productId) is not null && AbilitiesConfig.Instance.GetAbilityByInapp(productId) is { } ability
            ? GetOffersForAbilityId(ability.Self)
            : [];

    public List<IOffer> GetOffersForAbilityId(string? abilityId) => [.. ActiveOffers.Where(offer => offer.Ability().Self == abilityId)];
}
