using Offers.ModelInternal;

namespace Offers;

/// <summary>
/// All offers, and which of them run. Of each type one ordinary offer runs at a time: the first by priority of those whose
/// conditions hold. Special offers run besides.
/// <code>
/// OffersModel.Instance.BankOffers.GetFirstOfferWithEffect(OfferEffect.multiplicator)?.GetTimeToCompleteText();
/// OffersModel.Instance.AddListener(OfferEventCode.Started, evt => …);
/// </code>
/// </summary>
public sealed class OffersModel : EventDispatcher<OfferEvent>, IOfferStates
{
    private readonly Dictionary<string, IOffer> _allOffers = [];
    private readonly OrderedDictionary<OfferTypes, List<IOffer>> _offersByType = [];
    private readonly List<IOffer> _pendingOffers = [];
    private readonly Dictionary<OfferTypes, List<IOffer>> _activeOfferByType = [];
    private readonly IOfferContainer[] _activeOfferContainers;
    private readonly List<DailyRewardProvider> _dailyProviders = [];
    private bool _isInitialized;

    private OffersModel()
    {
        _activeOfferContainers = [BankOffers, SaleOffers, BuffOffers, AbilityOffers];
        OffersDebugData = new OfferDebugTextData(_offersByType);
    }

    public static OffersModel Instance => Holder.Instance.Model;

    public BankOffers BankOffers { get; } = new();

    public SaleOffers SaleOffers { get; } = new();

    public BuffOffers BuffOffers { get; } = new();

    public AbilityOffers AbilityOffers { get; } = new();

    /// <summary>All offers for developers.</summary>
    public OfferDebugTextData OffersDebugData { get; }

    /// <summary>What a past offer gives every day, where there are several one that has something now; null when there is none.</summary>
    public DailyRewardProvider? DailyProvider =>
        _dailyProviders.Find(static provider => provider.HasPendingRewards) ?? _dailyProviders.Find(static provider => provider.IsActive) ?? _dailyProviders.LastOrDefault();

    public bool IsOfferExist(string id) => _allOffers.ContainsKey(id);

    public IOffer? GetOffer(string? id) => id is null ? null : _allOffers.GetValueOrDefault(id);

    /// <summary>Whether it runs or not.</summary>
    public IOffer? GetFirst(OfferTypes type) => _offersByType.TryGetValue(type, out var offers) ? offers[0] : null;

    IOfferProgress? IOfferStates.GetOffer(string? id) => GetOffer(id);

    /// <summary>Those that run; null when none of the type has run since the start.</summary>
    public List<IOffer>? GetOffersByType(OfferTypes type) => _activeOfferByType.GetValueOrDefault(type);

    public bool IsOfferActive(IOffer offer) => GetOffersByType(offer.Type)?.Contains(offer) == true;

    /// <summary>Those that run and sell this product of the store.</summary>
    public List<IOffer> GetAllOffersForProductId(string productId) =>
        [.. _activeOfferContainers.SelectMany(container => container.GetOffersForProductId(productId))];

    public void ChangeOffersStatisticWithPayment(string productId, int priceInCents)
    {
        foreach (var container in _activeOfferContainers)
            container.ChangeOffersStatisticWithPayment(productId, priceInCents);
    }

    /// <summary>
    /// Each shows its window once in a run, and the player sees one a day: the others wait for the next day, and have their
    /// buttons meanwhile.
    /// </summary>
    public void ShowAllActiveOffersWindows()
    {
        var offers = _offersByType.Values.SelectMany(static offers => offers).ToList();
        if (!offers.Exists(static offer => IsToday(offer.WindowTime)))
            offers.Find(offer => IsOfferActive(offer) && offer.HasOfferWindow && offer.WindowTime < offer.StartTime)?.ShowOfferWindow();
    }

    /// <summary>Makes the offer known, so that conditions can ask for it. <see cref="FollowOffer"/> comes next.</summary>
    /// <returns>False when the id is taken.</returns>
    public bool AddOffer(IOffer offer)
    {
        if (!_allOffers.TryAdd(offer.Id, offer))
        {
            Log.Error("Another offer has same id = " + offer.Id);
            return false;
        }
        if (!_offersByType.TryGetValue(offer.Type, out var sameType))
            _offersByType.Add(offer.Type, sameType = []);
        sameType.Add(offer);
        return true;
    }

    /// <summary>From here on the model hears what happens to the offer. One that is over for good only remains known.</summary>
    public void FollowOffer(IOffer offer)
    {
        if (offer.StateType == OfferStateTypes.Ended)
            return;
        if (offer.StateType == OfferStateTypes.Started)
            AddActiveOffer(offer);
        offer.AddListener(OfferEventCode.Started, OnOfferStarted);
        offer.AddListener(OfferEventCode.Completed, OnOfferCompleted);
        offer.AddListener(OfferEventCode.TimedOut, OnOfferTimedOut);
    }

    public bool IsCanStartOffer(IOffer offer) => offer.IsSpecial || _isInitialized && IsFree(offer.Type);

    public void AddToPendingOffers(IOffer offer)
    {
        if (offer.StateType != OfferStateTypes.Pending)
        {
            Log.Error("Try add nonPending offer to pendings list", this);
            return;
        }
        _pendingOffers.Add(offer);
        _pendingOffers.Sort(static (a, b) => b.CompareTo(a));
    }

    public void TryStartPendingOffer(OfferTypes type)
    {
        if (_pendingOffers.Find(offer => offer.Type == type) is not { } first)
            return;
        _pendingOffers.Remove(first);
        first.Start();
    }

    /// <summary>Starts the best of those that wait, one of each type that is free. The first call opens the model.</summary>
    public void CheckOffersAndTryStart()
    {
        foreach (var type in _offersByType.Keys.ToList())
        {
            if (IsFree(type))
                TryStartPendingOffer(type);
        }
        _isInitialized = true;
    }

    public void CreateDailyRewardProvider(JConfigDailyDeliveryReward bonus, string offerId) => _dailyProviders.Add(DailyRewardProvider.Create(bonus, offerId));

    public void InitDailyRewardProviderFromSave()
    {
        foreach (var saved in SaveFacade.UserInfo.DailyBonuses.ToList())
        {
            if (DailyRewardProvider.Create(saved) is { } provider)
                _dailyProviders.Add(provider);
        }
    }

    public void AddListener(OfferEventCode code, Action<OfferEvent> callback) => AddListener(OfferEvent.NameOf(code), callback);

    public void RemoveListener(OfferEventCode code, Action<OfferEvent> callback) => RemoveListener(OfferEvent.NameOf(code), callback);

    private static bool IsToday(int time) =>
        time.UnixTimeStampToDateTime().ToLocalTime().Date == SynchronousDateTime.UtcNow.ToLocalTime().Date;

    private bool IsFree(OfferTypes type) => GetOffersByType(type)?.TrueForAll(static running => running.IsSpecial) != false;

    private void AddActiveOffer(IOffer offer)
    {
        if (IsOfferActive(offer))
        {
            Log.Error("offer already active! offer = ", this, offer);
            return;
        }
        foreach (var container in _activeOfferContainers)
            container.AddOffer(offer);
        if (!_activeOfferByType.TryGetValue(offer.Type, out var active))
            _activeOfferByType.Add(offer.Type, active = []);
        active.Add(offer);
    }

    private void RemoveActiveOffer(IOffer offer)
    {
        foreach (var container in _activeOfferContainers)
            container.RemoveOffer(offer);
        GetOffersByType(offer.Type)?.Remove(offer);
    }

    private void OnOfferStarted(OfferEvent evt)
    {
        OffersDebugData.Refresh();
        AddActiveOffer(evt.Offer!);
        Dispatch(evt);
        SignalsContext.Dispatch(EventEnum.OfferActive, evt.Offer!.Id);
        SignalsContext.Dispatch(EventEnum.OfferStarted, evt.Offer.Id);
    }

    private void OnOfferCompleted(OfferEvent evt)
    {
        OffersDebugData.Refresh();
        RemoveActiveOffer(evt.Offer!);
        Dispatch(evt);
        SignalsContext.Dispatch(EventEnum.OfferEnded, evt.Offer!.Id);
        // While the offers are created, the best of those that wait isn't known yet.
        if (_isInitialized)
            CheckOffersAndTryStart();
    }

    private void OnOfferTimedOut(OfferEvent evt)
    {
        OffersDebugData.Refresh();
        if (evt.Offer!.PurchasesCount == 0)
            SignalsContext.Dispatch(EventEnum.OfferExpiredNotPurchased, evt.Offer.Id);
    }

    /// <summary>Each game has its own.</summary>
    private sealed class Holder : Singleton<Holder>
    {
        public OffersModel Model { get; } = new();
    }
}
