namespace Offers.ModelInternal;

/// <summary>Offers of one kind that run. Others are ignored.</summary>
public interface IOfferContainer
{
    bool IsSuitableType(IOffer offer);

    void AddOffer(IOffer offer);

    void RemoveOffer(IOffer offer);

    List<IOffer> GetOffersForProductId(string productId);

    void ChangeOffersStatisticWithPayment(string productId, int priceInCents);
}

/// <inheritdoc cref="IOfferContainer"/>
public abstract class OffersContainer<T> : IOfferContainer where T : class, IOffer
{
    private static readonly List<T> EmptyList = [];

    private readonly Dictionary<OfferEffect, List<T>> _activeOffersByEffect = [];

    /// <summary>In the order in which they began.</summary>
    protected List<T> ActiveOffers { get; } = [];

    public bool IsSuitableType(IOffer offer) => offer is T;

    public void AddOffer(IOffer offer)
    {
        if (offer is not T suitable)
            return;
        if (ActiveOffers.Contains(suitable))
        {
            Log.Error("Try add already started offer", this, offer);
            return;
        }
        ActiveOffers.Add(suitable);
        if (!_activeOffersByEffect.TryGetValue(offer.Effect, out var sameEffect))
            _activeOffersByEffect.Add(offer.Effect, sameEffect = []);
        sameEffect.Add(suitable);
    }

    public void RemoveOffer(IOffer offer)
    {
        if (offer is not T suitable || !ActiveOffers.Remove(suitable))
            return;
        var sameEffect = _activeOffersByEffect[offer.Effect];
        sameEffect.Remove(suitable);
        if (sameEffect.Count == 0)
            _activeOffersByEffect.Remove(offer.Effect);
    }

    /// <summary>Also when the store doesn't know what it sells.</summary>
    public bool HasOfferWithEffect(OfferEffect effect) => _activeOffersByEffect.ContainsKey(effect);

    /// <summary>Those that can be bought.</summary>
    public List<T> GetOffersWithEffect(OfferEffect effect) =>
        _activeOffersByEffect.TryGetValue(effect, out var offers) ? offers.FindAll(static offer => !offer.HasUninitializedIapPrice()) : EmptyList;

    public T? GetFirstOfferWithEffect(OfferEffect effect) =>
        _activeOffersByEffect.TryGetValue(effect, out var offers) ? offers.Find(static offer => !offer.HasUninitializedIapPrice()) : null;

    public virtual List<IOffer> GetOffersForProductId(string productId) => [];

    public void ChangeOffersStatisticWithPayment(string productId, int priceInCents) =>
        GetOffersForProductId(productId).FirstOrDefault()?.ChangeStatisticWithPayment(priceInCents);
}
