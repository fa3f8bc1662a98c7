using Kernova.IAP.Adapter;
using Kernova.Utils.Files;

namespace Mirel.Shop;

/// <summary>
/// The store that the game comes with. It needs no connection and takes no money, but is as strict as any other: a purchase is
/// on the disk before the game hears of it, and stays there until the game has confirmed it.
/// </summary>
public sealed class LocalStore(IPaymentDesk desk) : IInAppStore
{
    private const string FileName = "purchases.json";
    private readonly Dictionary<string, StoreProduct> _products = [];
    private List<Purchase> _unconfirmed = [];
    private IStoreCustomer? _customer;
    private bool _isAtTill;

    public bool NeedsConnection => false;

    private static string FilePath => Path.Combine(Storage.DataFolder, FileName);

    public void Open(IReadOnlyList<string> productIds, IStoreCustomer customer)
    {
        _customer = customer;
        _unconfirmed = Read();
        string currency = Localization.LocaleCurrencyCode ?? "";
        foreach (string id in productIds)
        {
            if (JConfigInAppPurchases.Instance.GetInAppById(id) is { } product)
                _products[id] = JConfigLocalStore.Instance.Label(product, currency);
        }
        Loom.QueueOnMainThread(() =>
        {
            customer.OnStoreOpened([.. _products.Values]);
            _unconfirmed.ToList().ForEach(Tell);
        });
    }

    public void Buy(StoreProduct product)
    {
        // One after the other: the till is still taken, or the last purchase of this is not settled.
        if (_isAtTill || _unconfirmed.Exists(purchase => purchase.Product == product.Id))
        {
            Refuse(product, PurchaseFailure.DuplicateTransaction);
            return;
        }
        _isAtTill = true;
        desk.Ask(product, answer =>
        {
            _isAtTill = false;
            if (answer == PaymentAnswer.Cancel)
                Refuse(product, PurchaseFailure.Cancelled);
            else if (answer == PaymentAnswer.Pay && Note(new Purchase(Guid.NewGuid().ToString("N"), product.Id)) is { } noted)
                Loom.QueueOnMainThread(() => Tell(noted));
            else
                Refuse(product, PurchaseFailure.Declined);
        });
    }

    public bool Confirm(StorePurchase purchase) => Write(_unconfirmed.FindAll(noted => noted.Id != purchase.TransactionId));

    private static List<Purchase> Read()
    {
        string path = FilePath;
        var noted = FileFacade.IsFileExists(path) && FileFacade.LoadTextFile(path, out string? text) ? JsonCoder.Decode<List<Purchase>>(text) : null;
        // A damaged one keeps nobody from the others.
        return noted?.FindAll(static purchase => purchase is { Id: not null, Product: not null }) ?? [];
    }

    /// <returns>Null when the disk doesn't take it: then nothing is bought.</returns>
    private Purchase? Note(Purchase purchase) => Write([.. _unconfirmed, purchase]) ? purchase : null;

    private bool Write(List<Purchase> purchases)
    {
        if (!FileFacade.WriteAllTextSafe(FilePath, JsonConvert.SerializeObject(purchases)))
            return false;
        _unconfirmed = purchases;
        return true;
    }

    private void Tell(Purchase purchase) =>
        _customer!.OnPurchased(new StorePurchase(_products.GetValueOrDefault(purchase.Product), purchase.Id));

    private void Refuse(StoreProduct product, PurchaseFailure reason) =>
        Loom.QueueOnMainThread(() => _customer!.OnPurchaseFailed(product.Id, reason));

    private sealed record Purchase(string Id, string Product);
}

/// <summary>Where the player says whether to pay.</summary>
public interface IPaymentDesk
{
    /// <param name="answer">Is called exactly once.</param>
    void Ask(StoreProduct product, Action<PaymentAnswer> answer);
}

public enum PaymentAnswer
{
    Pay,
    Cancel,

    /// <summary>As if the bank had refused: shows what the game does then.</summary>
    Fail,
}
