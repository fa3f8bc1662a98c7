using Chests;
using Kernova.UI.Setup;
using Mirel.Debuggers;
using Mirel.Economy;
using Offers;
using UI.Setup.Chest;
using UI.Setup.Choice;
using UI.Setup.Receive;

namespace Mirel.Shop;

/// <summary>The shop's windows, for testers.</summary>
internal static class ShopTestWindows
{
    private const string Group = "Shop";

    public static void Add()
    {
        TestWindows.Add(Group, "Bank", static () => Bank.Create(isOffer: false));
        TestWindows.Add(Group, "Bank with an offer", static () => With(OfferTypes.bank, static _ => Bank.Create(isOffer: true)));
        TestWindows.Add(Group, "Bank of an offer", static () => With(OfferTypes.bank, static _ => BankWithBonus.Create()));
        TestWindows.Add(Group, "Booster packs", static () => BuyingBoosterPack.Create(JConfigResource.Find("craft_items/m3/wand")!));
        TestWindows.Add(Group, "Packs", static () => BuyingPack.Create(JConfigResource.Find("resources/energy")!));
        TestWindows.Add(Group, "Offered pack", static () => With(OfferTypes.sale, static offer => ResourcePackOffer.Create((SaleOfferItem)offer)));
        TestWindows.Add(Group, "Offered ability", static () => With(OfferTypes.ability, static offer => AbilityOffer.Create((AbilityOfferItem)offer)));
        TestWindows.Add(Group, "Bought ability", static () => AbilityAlertSetup.Create(new TokenAbility { AbilityDuration = 7200 }));
        TestWindows.Add(Group, "Till", static () => LocalPayment.Create(new("test", "EUR", 4.99m, "EUR 4,99"), static _ => { }));
        TestWindows.Add(Group, "Chests for sale", static () => UI.Setup.Chest.Chests.Create());
        TestWindows.Add(Group, "What a chest has", static () => Info.Create(ChestsManager.Instance.GetChests()[^1]));
        TestWindows.Add(Group, "Opened chest", static () => ChestReward.Create(TestWindows.Rewards, ChestsManager.Instance.GetChests()[^1].Config.Icon, null));
        TestWindows.Add(Group, "Purchase failed", static () => PurchaseFailed.Create());
        TestWindows.Add(Group, "Purchases disabled", static () => PurchasesDisabled.Create());
        TestWindows.Add(Group, "Store is away", static () => StoreLoadingFailed.Create());
    }

    /// <summary>The first offer of the type runs from now on.</summary>
    private static AbstractSetup? With(OfferTypes type, Func<IOffer, AbstractSetup> create)
    {
        if (OffersModel.Instance.GetFirst(type) is not { } offer)
            return null;
        if (!OffersModel.Instance.IsOfferActive(offer))
            offer.Start();
        return create(offer);
    }
}
