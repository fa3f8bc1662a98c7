namespace Offers;

/// <summary>An offer of the game, whether it runs or not. Times are Unix seconds, 0 for never.</summary>
public interface IOffer : ISavedOffer, IOfferProgress, IComparable<IOffer>
{
    OfferTypes Type { get; }

    OfferEffect Effect { get; }

    int? Duration { get; }

    int Priority { get; }

    int FinishTime { get; }

    /// <summary>When the player last saw its window.</summary>
    int WindowTime { get; }

    bool IsSpecial { get; }

    /// <summary>Conditions still to be met before it starts, with their progress.</summary>
    List<TokenEvent>? ActivationEvents { get; }

    /// <summary>Conditions still to be met before it ends, with their progress.</summary>
    List<TokenEvent>? CompletionEvents { get; }

    void Start();

    void Finish();

    /// <summary>Its time is over.</summary>
    void TimedOut();

    /// <summary>In seconds; null while it doesn't run, or when only conditions end it.</summary>
    int? GetTimeToComplete();

    /// <summary>The same for the player; empty without a time.</summary>
    string GetTimeToCompleteText();

    void ChangeStatisticWithPayment(int priceInCents);

    /// <summary>It has a window, and what it sells can be bought.</summary>
    bool HasOfferWindow { get; }

    void ShowOfferWindow();

    /// <summary>The player sees what it offers: it need not come up by itself any more.</summary>
    void NoteWindow();

    void SetState(OfferStateTypes stateType);

    void AddListener(OfferEventCode code, Action<OfferEvent> callback);

    void RemoveListener(OfferEventCode code, Action<OfferEvent> callback);

    void RemoveAllListeners(Action<OfferEvent>? callback);

    void Dispatch(OfferEvent evt);

    string OfferTokenToString();

    void AddPurchase();

    /// <summary>It is sold for money, but the store doesn't know it: nobody could buy it.</summary>
    bool HasUninitializedIapPrice();
}
