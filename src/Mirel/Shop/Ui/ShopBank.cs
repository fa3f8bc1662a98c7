using KontagentCustomEvents;
using Offers;
using Offers.ModelInternal;
using UI.Setup.Receive;

namespace Mirel.Shop;

/// <summary>The shop as the rest of the interface sees it.</summary>
public sealed class ShopBank : IBank, IPackShop
{
    public event Action? OffersChanged;

    public ShopBank()
    {
        OffersModel.Instance.AddListener(OfferEventCode.Started, Tell);
        OffersModel.Instance.AddListener(OfferEventCode.Completed, Tell);
    }

    public string? MultiplierTimeLeft => Offers.GetFirstOfferWithEffect(OfferEffect.multiplicator)?.GetTimeToCompleteText();

    public bool ShowsOfferAsButton => BankConfig.Instance.ShowOfferAsButton;

    public bool HasGift => Offers.HasOfferWithEffect(OfferEffect.gift) || Offers.HasOfferWithEffect(OfferEffect.daily_delivery_DEPRECATED);

    public bool IsOpen => BankConfig.Bank.Real.Count > 0;

    private static BankOffers Offers => OffersModel.Instance.BankOffers;

    public void OpenVoluntarily() => Open(BankOpeningReason.Voluntarily);

    public void OpenForMoves() => Open(BankOpeningReason.NoMoves);

    public void OpenForLives() => Open(BankOpeningReason.NoLives);

    public void ExecuteShortage(PaymentSource? source, int shortage)
    {
        if (source is not null)
            BankTrackingCacheManager.CacheItem(source, shortage);
        OpenBankWindowCommand.ExecuteShortage();
    }

    public bool OfferPacks(string item)
    {
        if (!HasPacks(item) || JConfigResource.Find(item) is not { } resource)
            return false;
        InterfaceController.Instance.ShowWindow(BuyingBoosterPack.Create(resource));
        return true;
    }

    void IPackShop.Open(string item)
    {
        if (JConfigResource.Find(item) is { } resource)
            InterfaceController.Instance.ShowWindow(BuyingPack.Create(resource));
    }

    private static void Open(BankOpeningReason reason) => new OpenBankWindowCommand(reason).Execute();

    private static bool HasPacks(string item) => BalanceManager.Instance.ParseBundledPrices().ContainsKey(item);

    private void Tell(OfferEvent evt) => OffersChanged?.Invoke();
}
