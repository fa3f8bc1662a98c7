namespace Offers;

/// <summary>More crystals, or free ones, in the bank.</summary>
public sealed class BankOfferItem(string id, TokenBankOffer offerToken) : AbstractOfferItem<TokenBankOffer>(id, offerToken)
{
    private bool _isBonusGiven;

    /// <summary>What it gives every day afterwards.</summary>
    public JConfigDailyDeliveryReward Bonus => JConfigDailyDeliveryReward.Get(OfferToken.BonusId);

    public override bool HasOfferWindow => Effect is OfferEffect.multiplicator or OfferEffect.daily_delivery_DEPRECATED;

    protected override OfferStatistics Statistics => OfferStatistics.Bank;

    public bool IsContainsLotId(string? lotId) => lotId is not null && OfferToken.LotsInfo.ContainsKey(lotId);

    public bool IsForAllLots() => OfferToken.IsForAllLots;

    public TokenBankOfferLotInfo GetLotInfo(string? lotId) =>
        lotId is not null && OfferToken.LotsInfo.TryGetValue(lotId, out var info) ? info : TokenBankOfferLotInfo.NULL;

    /// <summary>The lots that it names.</summary>
    public List<TokenBankItem> GetTokenBankItems()
    {
        var lots = BankConfig.Bank.Real;
        return [.. OfferToken.LotsInfo.Keys.Where(lots.ContainsKey).Select(lot => lots[lot])];
    }

    public bool IsContainsProductId(string productId) =>
        (IsForAllLots() ? BankConfig.Bank.Real.Values : GetTokenBankItems().AsEnumerable()).Any(lot => lot.GetProductId() == productId);

    public int GetDailyBonusTotalReward() => Effect == OfferEffect.daily_delivery_DEPRECATED ? Bonus.GetTotalReward() : 0;

    public override void Finish()
    {
        base.Finish();
        if (Effect == OfferEffect.daily_delivery_DEPRECATED && !IsTimedOut && !_isBonusGiven && Bonus != JConfigDailyDeliveryReward.NULL)
            OffersModel.Instance.CreateDailyRewardProvider(Bonus, Id);
        _isBonusGiven = false;
    }

    /// <summary>The purchase that may end it has brought its days already.</summary>
    public void MarkBonusGiven() => _isBonusGiven = StateType == OfferStateTypes.Started;

    protected override void OpenWindow() => ShopNeighbours.Windows.OpenBank(BankOpeningReason.OfferAuto);
}

/// <summary>A pack of things for a better price.</summary>
public sealed class SaleOfferItem(string id, TokenSaleOffer offerToken) : AbstractOfferItem<TokenSaleOffer>(id, offerToken)
{
    public JConfigResourcePack Pack => JConfigResourcePack.Get(OfferToken.PackId);

    public override bool HasOfferWindow => !HasUninitializedIapPrice();

    protected override OfferStatistics Statistics => OfferStatistics.Sale;

    public override TokenPriceCurrency GetPrice() => Pack.GetPrice();

    protected override void OpenWindow() => ShopNeighbours.Windows.ShowResourcePack(this);
}

/// <summary>Crafts and repairs take less time. It has no window.</summary>
public sealed class BuffOfferItem(string id, TokenBuffOffer offerToken) : AbstractOfferItem<TokenBuffOffer>(id, offerToken)
{
    public override bool HasOfferWindow => false;

    protected override OfferStatistics Statistics => OfferStatistics.Buff;

    /// <param name="time">In seconds.</param>
    public int CalculateTime(int time) => OfferToken.TimeFactor is { } factor ? (int)MathF.Round(factor * time) : time;

    protected override void OpenWindow() { }
}

public sealed class AbilityOfferItem(string id, TokenAbilityOffer offerToken) : AbstractOfferItem<TokenAbilityOffer>(id, offerToken)
{
    public override bool HasOfferWindow => !HasUninitializedIapPrice();

    protected override OfferStatistics Statistics => OfferStatistics.Buff;

    public JConfigAbility Ability() => JConfigAbility.Get(OfferToken.Ability);

    public override TokenPriceCurrency GetPrice() => Ability().GetPrice();

    protected override void OpenWindow() => ShopNeighbours.Windows.ShowAbility(this);
}
