using System.Text;
using Kernova.IAP;

namespace Offers;

/// <summary>Tells those who listen to one offer what happens to it.</summary>
public abstract class AbstractBaseOfferItem : EventDispatcher<OfferEvent>
{
    private (int? Seconds, string Text) _timeToComplete = (null, "");

    public abstract int? Duration { get; }

    public abstract int? GetTimeToComplete();

    /// <summary>Can be asked for in every frame.</summary>
    public string GetTimeToCompleteText()
    {
        int? left = GetTimeToComplete();
        if (left != _timeToComplete.Seconds)
            _timeToComplete = (left, left is { } seconds ? StringFormatter.GetFormattedTime(int.Max(0, seconds), StringFormatter.TimeFormat.VeryCompactLocalizedTimeTwoDays) : "");
        return _timeToComplete.Text;
    }

    public virtual void AddListener(OfferEventCode code, Action<OfferEvent> callback) => AddListener(OfferEvent.NameOf(code), callback);

    public virtual void RemoveListener(OfferEventCode code, Action<OfferEvent> callback) => RemoveListener(OfferEvent.NameOf(code), callback);
}

/// <param name="id">By which saves, events and conditions know it.</param>
/// <param name="offerToken">Belongs to the config and is never changed.</param>
public abstract class AbstractOfferItem<T>(string id, T offerToken) : AbstractBaseOfferItem, IOffer where T : TokenBaseOffer
{
    /// <summary>The delay was over before the game was started: it isn't waited for again.</summary>
    private bool _hasWaited;

    private OwnClock _clock = new();

    public T OfferToken { get; } = offerToken;

    public string Id { get; } = id;

    public int PurchasesCount { get; private set; }

    public IOfferState? State { get; private set; }

    public int StartTime { get; private set; }

    public int FinishTime { get; private set; }

    public int WindowTime { get; private set; }

    public List<TokenEvent>? ActivationEvents { get; private set; } = offerToken.ActivationEvents.CloneList();

    public List<TokenEvent>? CompletionEvents { get; private set; } = offerToken.CompletionEvents.CloneList();

    /// <summary>The last run ended by its time.</summary>
    public bool IsTimedOut { get; private set; }

    public OfferTypes Type => OfferToken.Type;

    public OfferEffect Effect => OfferToken.Effect;

    public override int? Duration => OfferToken.Duration;

    public int Priority => OfferToken.Priority;

    public bool IsSpecial => OfferToken.IsSpecial;

    public OfferStateTypes StateType => State?.StateType ?? OfferStateTypes.Available;

    /// <summary>Where this kind of offer is counted.</summary>
    protected abstract OfferStatistics Statistics { get; }

    private int Delay => OfferToken.Delay ?? 0;

    private static int Now => SynchronousDateTime.UtcNowTimeStamp;

    public abstract bool HasOfferWindow { get; }

    public void ShowOfferWindow()
    {
        if (!HasOfferWindow)
            return;
        NoteWindow();
        OpenWindow();
    }

    public void NoteWindow()
    {
        WindowTime = Now;
        Save();
    }

    public virtual TokenPriceCurrency GetPrice() => TokenPriceCurrency.UNKNOWN;

    public void Start()
    {
        (StartTime, _clock) = (_hasWaited ? Now - Delay : Now, OwnClock.Start());
        IsTimedOut = false;
        bool isWaiting = OfferToken.Delay is not null && !_hasWaited;
        _hasWaited = false;
        SetState(isWaiting ? OfferStateTypes.WaitingStarted : OfferStateTypes.Started);
        Save();
        ChangeStatisticWithStart();
        new TrackOfferCommand(this, OfferTrackEvtName.Receive).Execute();
    }

    public virtual void Finish()
    {
        (FinishTime, _hasWaited) = (Now, false);
        if (OfferToken.IdleTime is not null)
        {
            // Before the rest begins: the next run starts from nothing.
            ActivationEvents = OfferToken.ActivationEvents.CloneList();
            CompletionEvents = OfferToken.CompletionEvents.CloneList();
        }
        SetState(OfferToken.IdleTime is null ? OfferStateTypes.Ended : OfferStateTypes.Idle);
        Dispatch(new OfferEvent(OfferEventCode.Completed, this));
        Save();
        ChangeStatisticWithFinish();
    }

    public void TimedOut()
    {
        IsTimedOut = true;
        Dispatch(new OfferEvent(OfferEventCode.TimedOut, this));
        Finish();
        new TrackOfferCommand(this, OfferTrackEvtName.Timeout).Execute();
    }

    public void SetState(OfferStateTypes stateType)
    {
        State?.LeaveState();
        State = AbstractOfferState.CreateState(stateType);
        State.Init(this, OfferToken);
        State.EnterState();
    }

    public OfferSavedData GetDataForSave() => new()
    {
        StartTime = StartTime,
        FinishTime = FinishTime,
        PurchasesCount = PurchasesCount,
        WindowTime = WindowTime,
        StateType = StateType,
        ActivationEvents = ActivationEvents,
        CompletionEvents = CompletionEvents,
        Clock = _clock,
    };

    public void UpdateFromSaveData(OfferSavedData data)
    {
        // Nothing rests longer because the clock was ahead.
        (StartTime, FinishTime, WindowTime) = (data.StartTime, int.Min(data.FinishTime, Now), int.Min(data.WindowTime, Now));
        (PurchasesCount, _clock) = (data.PurchasesCount, data.Clock);
        (ActivationEvents, CompletionEvents) = (data.ActivationEvents, data.CompletionEvents);
        _hasWaited = data.StateType is OfferStateTypes.WaitingStarted or OfferStateTypes.Pending
            && OfferToken.Delay is not null && StartTime > FinishTime && StartTime + Delay <= Now;
        // What had run out by such a clock goes on, also beside one that has begun since.
        bool goesOn = Duration is { } duration && StartTime + Delay + duration is var end && end > Now && end <= data.FinishTime;
        SetState(goesOn ? OfferStateTypes.Started : data.StateType);
        if (data.FinishTime > Now)
            Save();
    }

    public override int? GetTimeToComplete() =>
        Duration is { } duration && StateType == OfferStateTypes.Started ? StartTime + Delay + duration - Now : null;

    public void AddPurchase() => PurchasesCount++;

    public bool HasUninitializedIapPrice() =>
        GetPrice() is { IsInApp: true } price && (!IAPFacade.IsInitialized || !IAPFacade.HasProduct(price.Item));

    public void ChangeStatisticWithPayment(int priceInCents)
    {
        Stats.Increment(Statistics.Payments, priceInCents);
        Stats.Increment(Statistics.PaymentCount, 1);
    }

    public int CompareTo(IOffer? other) => other is null ? 1 : Priority.CompareTo(other.Priority);

    public override bool Equals(object? obj) => obj is IOffer other && other.Id == Id;

    public override int GetHashCode() => Id.GetHashCode(StringComparison.Ordinal);

    public string OfferTokenToString() => OfferToken.ToString();

    protected override string ToStringWithoutParenthesis(EToString flags) => new StringBuilder(base.ToStringWithoutParenthesis(flags))
        .AppendProperty(nameof(Id), Id, flags)
        .AppendProperty("Offer", OfferToken, flags)
        .AppendProperty(nameof(StartTime), StartTime, flags)
        .AppendProperty(nameof(FinishTime), FinishTime, flags)
        .AppendProperty(nameof(State), StateType, flags)
        .AppendProperty("Activation", ActivationEvents, flags)
        .AppendProperty("Completion", CompletionEvents, flags)
        .ToString();

    protected abstract void OpenWindow();

    private void Save() => SaveFacade.Offers.SaveOffer(this);

    private void ChangeStatisticWithStart()
    {
        Stats.Increment(Statistics.Count, 1);
        Stats.SetParamToCurrentTime(Statistics.StartTime);
    }

    private void ChangeStatisticWithFinish() => Stats.SetParamToCurrentTime(Statistics.FinishTime);
}

/// <summary>What is counted of one kind of offers.</summary>
public sealed record OfferStatistics(StatParam Count, StatParam StartTime, StatParam FinishTime, StatParam Payments, StatParam PaymentCount)
{
    public static readonly OfferStatistics Bank = new(
        StatParam.offer_bank_count, StatParam.offer_bank_start_time, StatParam.offer_bank_finish_time,
        StatParam.offer_bank_payments, StatParam.offer_bank_payment_count);

    public static readonly OfferStatistics Sale = new(
        StatParam.offer_sale_count, StatParam.offer_sale_start_time, StatParam.offer_sale_finish_time,
        StatParam.offer_sale_payments, StatParam.offer_sale_payment_count);

    /// <summary>Abilities count here too.</summary>
    public static readonly OfferStatistics Buff = new(
        StatParam.offer_buff_count, StatParam.offer_buff_start_time, StatParam.offer_buff_finish_time,
        StatParam.offer_buff_payments, StatParam.offer_buff_payment_count);
}
