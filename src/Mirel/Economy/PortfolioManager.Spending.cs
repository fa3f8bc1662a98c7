using System.Diagnostics.CodeAnalysis;
using KontagentCustomEvents;

namespace Mirel.Economy;

public sealed partial class PortfolioManager
{
    /// <returns>The part that was spent; null, and nothing spent, when there is not enough.</returns>
    public TokenCachedCurrency? Spend(ECurrency currency, int price) => GetWallet(currency)?.Spend(currency, price);

    /// <returns>False, and nothing spent, when there is not enough or the price is not paid from a wallet.</returns>
    public bool TrySpend(TokenPriceCurrency price, PaymentSource source, [NotNullWhen(true)] out TokenCachedCurrency? spent)
    {
        spent = price.IsCrystal ? Spend(ECurrency.Crystals, price.Value) : price.IsCoin ? Spend(ECurrency.Coins, price.Value) : null;
        if (spent is null)
            return false;
        new TrackSpendCurrencyCommand(spent, source).Execute();
        return true;
    }

    public bool SpendResource(string? res, int amount) => res switch
    {
        RESOURCES_CRYSTAL => Spend(ECurrency.Crystals, amount) is not null,
        RESOURCES_COIN => Spend(ECurrency.Coins, amount) is not null,
        _ => false,
    };

    /// <returns>What was taken from the inventory. Null when a wallet has paid, and also when there was not enough.</returns>
    public TokenInventoryItem? RemoveItemFromInventory(string item, int value) => SpendResource(item, value) ? null : Inventory.RemoveItem(item, value);

    /// <inheritdoc cref="RemoveItemFromInventory(string, int)"/>
    public TokenInventoryItem? RemoveItemFromInventory(TokenStateItemNeeded needed) => RemoveItemFromInventory(needed.Item ?? "", needed.Value);

    /// <returns>What was paid; null, and nothing bought, when there are too few crystals.</returns>
    public TokenCachedCurrency? PurchaseForCrystals(string item, int count, int price, bool showRewardWindow)
    {
        var spent = SaveFacade.Instance.KeepTogether(() =>
        {
            var paid = Spend(ECurrency.Crystals, price);
            if (paid is not null)
                AddItem(item, count, ItemTypeEnum.BUY, isNeedDrop: false, paid);
            return paid;
        });
        if (spent is null)
            return null;
        if (showRewardWindow)
            EconomyNeighbours.Purchases.Show([new TokenReward(item, count)]);
        AudioManager.PlaySound(SoundEnum.Buy);
        return spent;
    }
}
