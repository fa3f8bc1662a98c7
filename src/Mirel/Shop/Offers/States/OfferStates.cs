namespace Offers;

public sealed class AvaliableOfferState : AbstractOfferState
{
    public override OfferStateTypes StateType => OfferStateTypes.Available;

    public override void EnterState()
    {
        if (Offer.ActivationEvents is { } conditions)
            InitEvents(conditions);
        else
            NextState();
    }

    protected override void NextState()
    {
        if (Model.IsCanStartOffer(Offer))
            Offer.Start();
        else
            NextState(OfferStateTypes.Pending);
    }
}

public sealed class PendingOfferState : AbstractOfferState
{
    public override OfferStateTypes StateType => OfferStateTypes.Pending;

    public override void EnterState() => Model.AddToPendingOffers(Offer);
}

public sealed class WaitingStartedOfferState : AbstractOfferState
{
    public override OfferStateTypes StateType => OfferStateTypes.WaitingStarted;

    public override void EnterState()
    {
        if (Token.Delay is { } delay)
            NextStateInTime(Offer.StartTime + delay);
        else
            NextState();
    }

    protected override void NextState() => NextState(Model.IsCanStartOffer(Offer) ? OfferStateTypes.Started : OfferStateTypes.Pending);
}

public sealed class StartedOfferState : AbstractOfferState
{
    public override OfferStateTypes StateType => OfferStateTypes.Started;

    public override void EnterState()
    {
        if (Token.Duration is { } duration)
            NextStateInTime(Offer.StartTime + (Token.Delay ?? 0) + duration);
        if (IsCurrent && Token.CompletionEvents.Count > 0 && Offer.CompletionEvents is { } conditions)
            InitEvents(conditions);
        if (IsCurrent)
            Offer.Dispatch(new OfferEvent(OfferEventCode.Started, Offer));
    }

    protected override void NextState() => Offer.Finish();

    protected override void CompleteTimerHandler() => Offer.TimedOut();
}

public sealed class EndedOfferState : AbstractOfferState
{
    public override OfferStateTypes StateType => OfferStateTypes.Ended;
}

public sealed class IdleOfferState : AbstractOfferState
{
    /// <summary>The offer must be over for everybody before it can come again, also when the clock turns right now.</summary>
    private const int LeastSeconds = 2;

    public override OfferStateTypes StateType => OfferStateTypes.Idle;

    public override void EnterState()
    {
        if (Token.IdleTime is { } rest)
            NextStateInTime(Offer.FinishTime + int.Max(rest, LeastSeconds));
        else
            NextState();
    }

    protected override void NextState() => NextState(OfferStateTypes.Available);
}
