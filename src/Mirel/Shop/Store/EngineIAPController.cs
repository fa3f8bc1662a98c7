using System.Globalization;
using Kernova.Analytics;
using Kernova.MobileAttribution;
using Kernova.Saves;

namespace Kernova.IAP.Adapter;

/// <summary>
/// Brings each purchase from the store to the player exactly once, whenever the game may end: the goods and the number of the
/// purchase go into the save together, and the store hears that all is done only after that save is on the disk. What it
/// tells again at the next start is known by its number then.
/// </summary>
public sealed class EngineIAPController(
    IInAppStore store, IDeliveryContentFactory deliveryFactory, SignalBus signalBus, SaveBehavior saveBehavior, ISaveWriter saves)
    : IAPController, IStoreCustomer
{
    private const string UnknownPrice = "unknown";

    /// <summary>The store has been asked for these, and has not answered yet.</summary>
    private readonly HashSet<string> _openPurchases = [];

    private Dictionary<string, StoreProduct>? _products;
    private Action<bool>? _initializeCallBack;
    private StoreFailure? _initError;
    private bool _silentInitError;
    private bool _isOpening;

    public bool IsInitialized => _products is not null;

    public bool NeedsConnection => store.NeedsConnection;

    public void Initialize(List<string> productIds, Action<bool> callback, bool silentInitError)
    {
        _silentInitError = silentInitError;
        _initializeCallBack += callback;
        if (IsInitialized)
        {
            TellInitialized();
            return;
        }
        // Whoever comes while the store opens waits with the first.
        if (_isOpening)
            return;
        _isOpening = true;
        store.Open(productIds, this);
    }

    public ProductData? GetProduct(string? id) =>
        Find(id) is { } product ? new ProductData(product.Id, product.Currency, product.Price, product.PriceText) : null;

    public bool HasProduct(string? id) => Find(id) is not null;

    public bool IsPurchaseOpen(string? id) => id is not null && _openPurchases.Contains(id);

    public string GetProductLocalizedPrice(string? id) => Find(id)?.PriceText ?? UnknownPrice;

    public void BuyProduct(string? id)
    {
        if (_initError is { } reason)
            signalBus.Fire(new IAPErrorSignal(ErrorOf(reason)));
        else if (_products is null && _isOpening)
            signalBus.Fire(new IAPErrorSignal(IAPError.InitError));
        else if (_products is null)
            Report("BuyProductID: FAIL. Calling BuyProduct, but not call InitializePurchasing!");
        else if (id is null || !_products.TryGetValue(id, out var product))
            Report($"BuyProductID: FAIL. Not purchasing product because it's not found, id= {id} total products = {_products.Count}");
        else if (!product.IsAvailable)
            Report($"BuyProductID: FAIL. Not purchasing product - not available for purchase, id= {id}");
        else
            Buy(product);
    }

    public void OnStoreOpened(IReadOnlyList<StoreProduct> products)
    {
        (_products, _initError, _isOpening) = (products.ToDictionary(static product => product.Id), null, false);
        Log.Info("Loaded products:");
        foreach (var product in products)
            Log.Info(product.Id, "localizedPriceString =", product.PriceText);
        TellInitialized();
    }

    public void OnStoreFailed(StoreFailure reason)
    {
        (_initError, _isOpening) = (reason, false);
        if (!_silentInitError)
            signalBus.Fire(new IAPErrorSignal(ErrorOf(reason)));
        TellInitialized();
    }

    public void OnPurchased(StorePurchase purchase)
    {
        _openPurchases.Remove(purchase.Product?.Id ?? "");
        if (purchase.Product is null)
        {
            Report(" ProcessPurchase:: purchasedProduct is null");
            store.Confirm(purchase);
        }
        else if (SaveFacade.UserInfo.HasDeliveredPurchase(purchase.TransactionId) || Deliver(purchase.Product.Id, purchase.TransactionId))
        {
            saveBehavior.OnFlushEnabled(() => ConfirmOnceSaved(purchase));
        }
    }

    public void OnPurchaseFailed(string productId, PurchaseFailure reason)
    {
        _openPurchases.Remove(productId);
        if (reason is PurchaseFailure.DuplicateTransaction or PurchaseFailure.Declined)
            Log.Error("Purchase Failed for ProductId:", productId, "with error:", reason);
        if (reason != PurchaseFailure.DuplicateTransaction)
            signalBus.Fire(new IAPErrorSignal(reason switch
            {
                PurchaseFailure.Cancelled => IAPError.RejectPurchase,
                PurchaseFailure.PurchasingUnavailable => IAPError.PurchasesDisabled,
                _ => IAPError.PurchaseFailed,
            }));
    }

    private static IAPError ErrorOf(StoreFailure reason) =>
        reason == StoreFailure.PurchasingUnavailable ? IAPError.PurchasesDisabled : IAPError.StoreLoadingFailed;

    private static void Report(string message) => BugTrack.NotifyError(BugData.Get(typeof(EngineIAPController)).Add(message));

    private StoreProduct? Find(string? id)
    {
        if (_products is null)
            Log.Error(this, " GetProduct:: !IsInitialized()");
        else if (id is not null && _products.TryGetValue(id, out var product))
            return product;
        else
            Report($" GetProduct:: IsInitialized(), product {id} not found in {_products.Count}");
        return null;
    }

    private void Buy(StoreProduct product)
    {
        if (!_openPurchases.Add(product.Id))
        {
            ShopNeighbours.Windows.ShowOpenPurchase();
            return;
        }
        Log.Info("Purchasing product asychronously:", product.Id);
        store.Buy(product);
    }

    private void TellInitialized() => Once.Tell(ref _initializeCallBack, IsInitialized);

    private bool Deliver(string productId, string transactionId) => SaveFacade.Instance.KeepTogether(() =>
    {
        var delivery = deliveryFactory.CreateCommand(productId);
        delivery.Execute();
        if (delivery.Success)
            SaveFacade.UserInfo.AddDeliveredPurchase(transactionId);
        return delivery.Success;
    });

    /// <summary>When this save fails, the next one that succeeds does it.</summary>
    private void ConfirmOnceSaved(StorePurchase purchase)
    {
        saves.Saved += Confirm;
        saves.Save();

        void Confirm()
        {
            saves.Saved -= Confirm;
            if (!store.Confirm(purchase))
                return;
            SaveFacade.UserInfo.ForgetDeliveredPurchase(purchase.TransactionId);
            if (JConfigInAppPurchases.Instance.GetInAppById(purchase.Product!.Id) is not { } product)
                return;
            AnalyticFacade.TrackRevenue(new RevenueVO { type = TransactionType.direct, value = product.PriceInCents });
            AttributionFacade.TrackPurchase(new PurchaseData(product.Id, product.PriceInCents, "USD"));
            Log.Info(string.Create(CultureInfo.InvariantCulture, $"track to Appsflyer richEvent has received revenue: {product.PriceInCents / 100m} USD"));
        }
    }
}
