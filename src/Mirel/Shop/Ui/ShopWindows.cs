using Offers;
using UI.Setup.DailyBonusFromOffer;
using UI.Setup.Receive;

namespace Mirel.Shop;

/// <summary>Shows what the rules of the shop want to be seen.</summary>
public sealed class ShopWindows : IShopWindows
{
    private static InterfaceController Windows => InterfaceController.Instance;

    public void OpenBank(BankOpeningReason reason) => new OpenBankWindowCommand(reason).Execute();

    public void CloseBank()
    {
        Windows.CloseWindow<Bank>();
        Windows.CloseWindow<BankWithBonus>();
        new TrackCloseBankCommand(postpay: true).Execute();
    }

    public void ShowResourcePack(SaleOfferItem offer) => Windows.ShowWindow(ResourcePackOffer.Create(offer));

    public void ShowAbility(AbilityOfferItem offer) => Windows.ShowWindow(AbilityOffer.Create(offer));

    public void ShowBoughtLot(List<TokenReward> rewards) =>
        Windows.ShowWindow(rewards.Count > 1 && !Windows.IsWindowSetuped<PurchasedItemList>()
            ? PurchasedItemList.Create(rewards, static () => { })
            : FlyingReward.Create(rewards, null));

    public void ShowBoughtCalendar(DailyOfferReceived calendar) => Windows.ShowWindow(calendar);

    public void ShowOpenPurchase() => Windows.ShowWindow(WaitingForTransactionToComplete.Create());

    public void ShowBoughtPack(List<TokenReward> items) => Windows.ShowWindow(PurchasedItemList.Create(items, Windows.CloseWindow<ResourcePackOffer>));

    public void ShowBoughtAbility(TokenAbility ability)
    {
        Windows.ShowWindow(AbilityAlertSetup.Create(ability));
        Windows.CloseWindow<AbilityOffer>();
    }
}
