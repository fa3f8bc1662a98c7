namespace Kernova.IAP.Adapter;

/// <summary>
/// A store as its platform offers it. It answers on the main thread and never inside a call. It remembers each purchase, and
/// tells of it at every start, until the game has confirmed that the player has the goods.
/// </summary>
public interface IInAppStore
{
    /// <summary>It lives on the net.</summary>
    bool NeedsConnection { get; }

    /// <param name="customer">Hears of everything from now on, purchases of earlier runs included.</param>
    void Open(IReadOnlyList<string> productIds, IStoreCustomer customer);

    void Buy(StoreProduct product);

    /// <returns>Whether the store has noted it.</returns>
    bool Confirm(StorePurchase purchase);
}

public interface IStoreCustomer
{
    void OnStoreOpened(IReadOnlyList<StoreProduct> products);

    void OnStoreFailed(StoreFailure reason);

    void OnPurchased(StorePurchase purchase);

    void OnPurchaseFailed(string productId, PurchaseFailure reason);
}

/// <param name="Price">In the player's currency.</param>
/// <param name="PriceText">The price as the player knows it.</param>
public sealed record StoreProduct(string Id, string Currency, decimal Price, string PriceText, bool IsAvailable = true);

/// <param name="Product">Null when the store no longer knows what it was.</param>
/// <param name="TransactionId">No two purchases share it.</param>
public sealed record StorePurchase(StoreProduct? Product, string TransactionId);

public enum StoreFailure
{
    PurchasingUnavailable,
    NoAnswer,
}

public enum PurchaseFailure
{
    PurchasingUnavailable,
    Cancelled,

    /// <summary>The last purchase of the same product isn't confirmed yet.</summary>
    DuplicateTransaction,

    Declined,
}
