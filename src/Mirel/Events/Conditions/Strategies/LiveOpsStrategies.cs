/*
 * Judges conditions on offers, bank lots, mini-events and time periods. Most answers come from the
 * present state, so they can be asked for at any moment; a bank lot is counted only from the
 * signal that has just come. Offers and mini-events also look at the signal, since it can tell
 * more than the state does at that moment.
 */
using Offers;

namespace Events;

/// <summary>The item is the offer's id.</summary>
public sealed class OfferChangeEventStrategy : IChangeActivationEventStrategy
{
    /// <summary>
    /// An unknown offer answers false and leaves the leaf untouched. OfferStarted looks only at the
    /// start time, so it can hold whether the offer still runs or not.
    /// </summary>
    public bool ChangeEvent(TokenActivationEvent evt, GameSignalEvent? signalEvt) =>
        EventNeighbours.Offers.GetOffer(evt.Item) is { } offer && evt.MeetIf(evt.GetEventEnum() switch
        {
            EventEnum.OfferStarted => offer.StartTime != 0,
            EventEnum.OfferActive => offer.StateType == OfferStateTypes.Started,
            EventEnum.OfferEnded => IsOver(offer),
            // The event comes while the offer is about to end.
            EventEnum.OfferExpiredNotPurchased => signalEvt?.Equals(evt) == true || IsOver(offer) && offer.PurchasesCount == 0,
            EventEnum.OfferPurchasesCount => offer.PurchasesCount >= evt.Value,
            _ => false,
        });

    /// <summary>
    /// An idle offer counts as over though it will come again, so a condition that holds now may
    /// not hold later.
    /// </summary>
    private static bool IsOver(IOfferProgress offer) => offer.StateType is OfferStateTypes.Ended or OfferStateTypes.Idle;
}

/// <summary>Counts deliveries of any of the lots in the item, which commas part. Nothing of them is kept.</summary>
public sealed class BankAnyLotChangeEventStrategy : IChangeActivationEventStrategy
{
    public bool ChangeEvent(TokenActivationEvent evt, GameSignalEvent? signalEvt)
    {
        // Lots are compared exactly, spaces and letter case included. Without a signal nothing is
        // counted.
        if (signalEvt is not { Item: { } lot } received || !evt.IsNamed(received.Evt) || evt.Item?.Split(',').Contains(lot) != true)
            return false;
        // One delivery takes off one, whatever value the signal carries: a leaf with 3 needs three
        // deliveries.
        evt.Value--;
        return true;
    }
}

/// <summary>How often a mini-event has ended.</summary>
public abstract class MiniEventStrategy : IChangeActivationEventStrategy
{
    public bool ChangeEvent(TokenActivationEvent evt, GameSignalEvent? signalEvt)
    {
        // A matching signal must carry the total so far, not an increase, as its value replaces
        // the saved count. Without a signal or a saved record the count is 0.
        int count = signalEvt is { } received && evt.IsNamed(received.Evt) && received.Item == evt.Item
            ? received.Value
            : SaveFacade.MiniEvents.GetCompletionInfo(evt.Item) is { } saved ? Count(saved.SucceedCount, saved.ExpiresCount) : 0;
        // The value serves as a flag here: with 3 asked for, a count of 2 leaves 1 and a count of
        // 3 leaves 0.
        evt.Value = count >= evt.OriginalValue ? 0 : 1;
        return evt.IsChecked();
    }

    protected abstract int Count(int succeeded, int expired);
}

public sealed class MiniEventSucceedStrategy : MiniEventStrategy
{
    protected override int Count(int succeeded, int expired) => succeeded;
}

public sealed class MiniEventExpiredStrategy : MiniEventStrategy
{
    protected override int Count(int succeeded, int expired) => expired;
}

public sealed class MiniEventCompletedStrategy : MiniEventStrategy
{
    /// <summary>
    /// Both ways to end count: 2 successes and 1 expiry make 3.
    /// </summary>
    protected override int Count(int succeeded, int expired) => succeeded + expired;
}

public sealed class TimePeriodStrategy : IChangeActivationEventStrategy
{
    public bool ChangeEvent(TokenActivationEvent evt, GameSignalEvent? signalEvt) =>
        evt.MeetIf(TimePeriodsSheduler.Instance.IsInsideTimePeriod(evt.Item));
}
