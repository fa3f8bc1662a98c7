namespace Offers;

/// <summary>What an offer waits for now. There is a new one for each change of state.</summary>
public interface IOfferState
{
    OfferStateTypes StateType { get; }

    void Init(IOffer offer, TokenBaseOffer offerToken);

    void LeaveState();

    void EnterState();
}

/// <summary>
/// Waits for conditions, for a time, or for both. Entering a state can lead on to the next at once: after anything that may
/// have done so, ask <see cref="IsCurrent"/>.
/// </summary>
public abstract class AbstractOfferState : IOfferState
{
    private IOffer? _offer;
    private TokenBaseOffer? _offerToken;
    private Timer? _timer;
    private EventChecker? _checker;

    public abstract OfferStateTypes StateType { get; }

    protected static OffersModel Model => OffersModel.Instance;

    protected IOffer Offer => _offer!;

    protected TokenBaseOffer Token => _offerToken!;

    protected bool IsCurrent { get; private set; }

    public static AbstractOfferState CreateState(OfferStateTypes type)
    {
        switch (type)
        {
            case OfferStateTypes.Available:
                return new AvaliableOfferState();
            case OfferStateTypes.Pending:
                return new PendingOfferState();
            case OfferStateTypes.WaitingStarted:
                return new WaitingStartedOfferState();
            case OfferStateTypes.Started:
                return new StartedOfferState();
            case OfferStateTypes.Idle:
                return new IdleOfferState();
            default:
                if (type != OfferStateTypes.Ended)
                    Log.Error($"Can't create OfferState because unknown OfferStateTypes = {type}");
                return new EndedOfferState();
        }
    }

    public virtual void Init(IOffer offer, TokenBaseOffer offerToken) => (_offer, _offerToken, IsCurrent) = (offer, offerToken, true);

    public virtual void LeaveState()
    {
        IsCurrent = false;
        _timer?.Terminate();
        _checker?.CleanUp();
    }

    public virtual void EnterState() { }

    /// <summary>All conditions hold.</summary>
    protected virtual void CompleteEventHandler() => NextState();

    protected virtual void NextState() { }

    protected virtual void CompleteTimerHandler() => NextState();

    protected void NextState(OfferStateTypes type)
    {
        Offer.SetState(type);
        SaveOffer();
    }

    /// <param name="timestamp">In Unix seconds. What is over already goes on at once.</param>
    protected void NextStateInTime(int timestamp)
    {
        int left = timestamp - SynchronousDateTime.UtcNowTimeStamp;
        if (left < 1)
        {
            CompleteTimerHandler();
            return;
        }
        _timer = new Timer(CompleteTimerHandler);
        _timer.FireAfter(left, repeatable: false);
    }

    /// <param name="conditions">The offer's own: what is met goes out of it for good.</param>
    protected void InitEvents(List<TokenEvent> conditions)
    {
        if (ChangeEventContext.CheckActivationEvent(conditions))
            SaveOffer();
        if (conditions.Count == 0)
        {
            CompleteEventHandler();
            return;
        }
        _checker = new EventChecker();
        _checker.Init(conditions, CompleteEventHandler, SaveOffer);
    }

    private void SaveOffer() => SaveFacade.Offers.SaveOffer(Offer);
}
