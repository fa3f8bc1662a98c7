using Chests;
using Mirel.Debuggers;
using Offers;
using UI.Setup.Chest;
using UI.Setup.Choice;
using UI.Setup.DailyBonusFromOffer;
using UI.Setup.Receive;

namespace Mirel.Shop;

/// <summary>The shop's windows, for testers.</summary>
internal static class ShopTestWindows
{
    private const string Group = "Shop";

    public static void Add()
    {
        TestWindows.Add(Group, "Bank", static () => Bank.Create(isOffer: false));
        TestWindows.Add(Group, "Bank of an offer", static () => BankWithBonus.Create());
        TestWindows.Add(Group, "Crystal calendar", static () => DailyBonusInfo.Create(JConfigDailyDeliveryReward.Get("daily_delivery/calendar")));
        TestWindows.Add(Group, "Bought calendar", static () => new DailyOfferReceived(JConfigDailyDeliveryReward.Get("daily_delivery/calendar"), 500, null));
        TestWindows.Add(Group, "Booster packs", static () => BuyingBoosterPack.Create(JConfigResource.Find("craft_items/m3/frogs")!));
        TestWindows.Add(Group, "Packs", static () => BuyingPack.Create(JConfigResource.Find("resources/energy")!));
        TestWindows.Add(Group, "Offered pack", static () => ResourcePackOffer.Create((SaleOfferItem)OffersModel.Instance.GetFirst(OfferTypes.sale)!));
        TestWindows.Add(Group, "Offered ability", static () => AbilityOffer.Create((AbilityOfferItem)OffersModel.Instance.GetFirst(OfferTypes.ability)!));
        TestWindows.Add(Group, "Bought ability", static () => AbilityAlertSetup.Create(new TokenAbility { AbilityDuration = 7200 }));
        TestWindows.Add(Group, "Till", static () => LocalPayment.Create(new("mirel.crystals.cauldron", "EUR", 4.99m, "EUR 4,99"), static _ => { }));
        TestWindows.Add(Group, "Chests for sale", static () => UI.Setup.Chest.Chests.Create());
        TestWindows.Add(Group, "What a chest has", static () => Info.Create(ChestsManager.Instance.GetChests()[^1]));
        TestWindows.Add(Group, "Buy a chest", static () => UI.Setup.Chest.ConfirmPurchase.Create(ChestsManager.Instance.GetChests().FirstOrDefault(static chest => chest.HasPrice)?.Config, null));
        TestWindows.Add(Group, "Opened chest", static () => ChestReward.Create(TestWindows.Rewards, ChestsManager.Instance.GetChests()[^1].Config.Icon, null));
        TestWindows.Add(Group, "Purchase failed", static () => PurchaseFailed.Create());
        TestWindows.Add(Group, "Purchase open", static () => WaitingForTransactionToComplete.Create());
        TestWindows.Add(Group, "Purchases disabled", static () => PurchasesDisabled.Create());
        TestWindows.Add(Group, "Store is away", static () => StoreLoadingFailed.Create());
    }
}
