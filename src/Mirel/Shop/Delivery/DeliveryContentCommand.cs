using Kernova.IAP;
using Offers;

namespace IAP;

public sealed class DeliveryContentFactory : IDeliveryContentFactory
{
    public ICommand CreateCommand(string productId) => new DeliveryContentCommand(productId, isGift: false);
}

/// <summary>
/// Gives the player what a product of the store stands for. It succeeds as soon as the player has anything of it: whatever
/// fails after that is reported, and never brings the goods a second time.
/// </summary>
/// <param name="isGift">An offer gives it away: nothing counts as paid.</param>
public sealed class DeliveryContentCommand(string productId, bool isGift) : AbstractCommand
{
    private const string FirstPurchase = "af_first_purchase";
    private readonly TokenInApp? _inApp = JConfigInAppPurchases.Instance.GetInAppById(productId);

    protected override void ExecInternal()
    {
        if (_inApp is null)
        {
            LogError("Try Delivery Content with null inapp item, product id =", productId);
            Terminate();
            return;
        }
        // Whoever hears of the purchase finds the goods in the inventory and the windows open. A place that loads hears of it when it is there.
        bool isLoading = SignalsContext.Pause;
        SignalsContext.Pause = true;
        try
        {
            if (SoldGoods.Find(_inApp, isGift) is { } goods)
                Deliver(goods, _inApp);
        }
        finally
        {
            Try(() => SignalsContext.Pause = isLoading);
        }
        NotifyComplete();
    }

    private static void Try(Action step) => EngineLog.Guard(step);

    /// <summary>Until the game is ready nobody writes the save by themselves; what was paid for can't wait for that.</summary>
    private static void Save()
    {
        if (GameState.IsReady)
            SaveLoop.SaveTo(SaveFlags.Disk | SaveFlags.Cloud | SaveFlags.S3);
        else
            SaveFacade.Instance.Save();
    }

    private void Deliver(SoldGoods goods, TokenInApp product)
    {
        List<IOffer> offers = [];
        SaveFacade.Instance.KeepTogether(() =>
        {
            Credit(goods);
            if (!isGift)
                Try(() => CountPayment(product));
            Try(() => offers = CountInOffers());
        });
        Try(Save);
        Try(ShopNeighbours.Windows.CloseBank);
        new TrackInvoiceBankCommand(TrackInvoiceBankCommand.ActionType.Accept).Execute();
        Try(goods.Report);
        Try(static () => AudioManager.PlaySound(SoundEnum.Buy));
        Try(goods.Show);
        TellOthers(goods, offers);
    }

    private void Credit(SoldGoods goods)
    {
        foreach (var credit in goods.Credits())
        {
            if (Success)
                Try(credit);
            else
                credit();
            Success = true;
        }
    }

    private void CountPayment(TokenInApp product)
    {
        SaveFacade.UserInfo.AddPurchasesCost(product.Price);
        OffersModel.Instance.ChangeOffersStatisticWithPayment(productId, product.PriceInCents);
        Stats.Increment(StatParam.payments, product.PriceInCents);
        Stats.Increment(StatParam.payment_count, 1);
        Stats.SetParamToCurrentTime(StatParam.last_buy_time);
    }

    private List<IOffer> CountInOffers()
    {
        var offers = OffersModel.Instance.GetAllOffersForProductId(productId).FindAll(static offer => offer.StateType == OfferStateTypes.Started);
        foreach (var offer in offers)
        {
            offer.AddPurchase();
            SaveFacade.Offers.SaveOffer(offer);
        }
        return offers;
    }

    private void TellOthers(SoldGoods goods, List<IOffer> offers)
    {
        if (Stats.GetIntParam(StatParam.payment_count) == 1)
            SignalsContext.Dispatch(EventEnum.TrackToAppsFlyer, FirstPurchase);
        foreach (var offer in offers)
            SignalsContext.Dispatch(EventEnum.OfferPurchasesCount, offer.Id, offer.PurchasesCount);
        if (!isGift)
            SignalsContext.Dispatch(EventEnum.ProductPurchased, productId);
        if (goods.LotId is not { } lot)
            return;
        if (!isGift)
            TellOfLot(EventEnum.BankLotPurchased, EventEnum.BankAnyLotPurchased, lot);
        TellOfLot(EventEnum.BankLotReceived, EventEnum.BankAnyLotReceived, lot);
    }

    private static void TellOfLot(EventEnum one, EventEnum any, string lot)
    {
        SignalsContext.Dispatch(one, lot);
        SignalsContext.Dispatch(one, "any");
        SignalsContext.Dispatch(any, lot);
    }
}
