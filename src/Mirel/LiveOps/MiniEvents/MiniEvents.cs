using KontagentCustomEvents;

namespace Mirel.LiveOps;

/// <summary>
/// Begins and ends mini-events by the rules of their config. A run ends with its time, by its closure conditions or with its
/// last gift; a new one begins when none is running. Whoever shows an event finishes it: see <see cref="EventComplete"/>.
/// </summary>
public sealed partial class MiniEvents : Singleton<MiniEvents>
{
    private readonly List<EventType> _registeredMinievents = [];
    private readonly Dictionary<string, Timer> _timers = [];
    private readonly Dictionary<string, EventChecker> _closures = [];

    /// <summary>Their first time has come while another event of their type was running.</summary>
    private readonly List<TokenMiniEvent> _delayedStarts = [];

    private readonly HashSet<string> _completing = [];

    /// <summary>Of the group of players that was looked up last.</summary>
    private TokenMiniEvents? _config;

    /// <summary>A run has begun, or goes on after a restart; the second value tells whether it is new.</summary>
    public event Action<TokenMiniEvent, bool>? EventStarted;

    /// <summary>A run is over. A listener calls <see cref="FinishEvent"/> before it returns.</summary>
    public event Action<TokenMiniEvent>? EventComplete;

    public enum TrackAction
    {
        start = 0,
        progress = 1,
        fail = 2,
        finish = 3,
    }

    /// <summary>In the order of their starts.</summary>
    public List<TokenMiniEvent> ActiveEvents { get; } = [];

    public bool HasActiveEvents => ActiveEvents.Count > 0;

    /// <summary>How often one has begun or ended: whoever shows them looks again when it has changed.</summary>
    public int Changes { get; private set; }

    private static MiniEventsEntry Saved => SaveFacade.MiniEvents;

    /// <summary>Once, after the save is loaded. Events start with the first scene.</summary>
    public void Init()
    {
        foreach (string name in Saved.GetAllCachedEvents.Where(static run => run.Value.Type == EventType.Unknown).Select(static run => run.Key).ToList())
        {
            Report($"Removing cached event {name} with Unknown type!");
            Saved.CompleteEvent(name, allRewardsCollected: false);
        }
        InterfaceNeighbours.Course.Ready += TryStartRegisteredMinievents;
    }

    public TokenMiniEvent? ActiveEvent(EventType type) => ActiveEvents.Find(running => running.EventType == type);

    /// <summary>Somebody can show events of this type, and the player has come far enough for them.</summary>
    public void RegisterMinievent(EventType type)
    {
        if (!_registeredMinievents.Contains(type))
            _registeredMinievents.Add(type);
    }

    /// <summary>In seconds; null for an event without an end.</summary>
    public int? TimeLeftInTimer(string? name) => name is not null && _timers.TryGetValue(name, out var timer) ? timer.TimeLeft : null;

    public bool IsAllGiftsTaken(TokenMiniEvent evt)
    {
        if (evt.Gifts.Count == 0)
        {
            Report($"Event {evt.Name} has no gifts!");
            return true;
        }
        if (Saved.ReceivedRewards(evt.Name) is { } received)
            return evt.Gifts.TrueForAll(gift => received.Contains(gift.MileStone));
        Report($"Failed to get cached event {evt.Name}");
        return true;
    }

    /// <param name="value">Below 1 all is lost; any other counts as one step.</param>
    public void ProcessMiniEventProgress(string? name, int value)
    {
        if (Saved.GetCachedEvent(name) is not { } run)
            return;
        if (value >= 1)
        {
            Saved.IncrementProgress(name);
            new TrackMiniEventCommand(run, TrackAction.progress, run.Progress).Execute();
            return;
        }
        int lost = run.Progress;
        Saved.ResetProgress(name);
        if (lost >= 1)
            new TrackMiniEventCommand(run, TrackAction.fail, lost).Execute();
    }

    /// <summary>The player has the gift. The last one completes the event.</summary>
    public void ProcessReceivedReward(TokenMiniEvent evt, int milestone)
    {
        Saved.SaveReceivedReward(evt.Name, milestone);
        if (IsAllGiftsTaken(evt))
            OnEventComplete(evt);
    }

    public void FinishEvent(TokenMiniEvent evt, bool isSucceed)
    {
        ActiveEvents.Remove(evt);
        Changes++;
        if (Saved.GetCachedEvent(evt.Name) is { } run)
            new TrackMiniEventCommand(run, TrackAction.finish, 0).Execute();
        if (Saved.CompleteEvent(evt.Name, isSucceed) is not { } completions)
            return;
        if (isSucceed)
            SignalsContext.Dispatch(EventEnum.MiniEventSucceed, evt.Name, completions.SucceedCount);
        else
            SignalsContext.Dispatch(EventEnum.MiniEventExpired, evt.Name, completions.ExpiresCount);
        SignalsContext.Dispatch(EventEnum.MiniEventCompleted, evt.Name, completions.SucceedCount + completions.ExpiresCount);
    }

    /// <summary>Conditions that were met once stay met.</summary>
    private static bool IsEventClosed(TokenMiniEvent evt)
    {
        if (evt.ClosureEvents is not { } closure)
            return false;
        ChangeEventContext.CheckActivationEvent(closure);
        return closure.Count == 0;
    }

    private static bool IsExpired(string name) =>
        Saved.Duration(name) >= 1 && SynchronousDateTime.UtcNowTimeStamp >= Saved.CompleteTime(name);

    private static bool IsAlreadyStartedInThisPeriod(string name) => SynchronousDateTime.UtcNowTimeStamp < Saved.GetPeriodEndForMiniEvent(name);

    /// <summary>The end of the first running period that the conditions name.</summary>
    private static int GetPeriodEndTime(List<TokenEvent> conditions)
    {
        var periods = new List<string?>();
        conditions.ForEach(condition => condition.AddListeners(leaf =>
        {
            if (leaf.IsEvent(EventEnum.TimePeriod))
                periods.Add(leaf.Item);
        }));
        return periods.Find(TimePeriodsSheduler.Instance.IsInsideTimePeriod) is { } running ? TimePeriodsSheduler.Instance.GetPeriodEndTime(running) : -1;
    }

    private void Report(string error) => BugTrack.NotifyError(BugData.Get(this).Add(error));

    /// <summary>Once: later scenes change nothing.</summary>
    private void TryStartRegisteredMinievents()
    {
        InterfaceNeighbours.Course.Ready -= TryStartRegisteredMinievents;
        foreach (var type in _registeredMinievents.ToList())
        {
            // One that ended meanwhile may have made room for it already.
            if (ActiveEvent(type) is not null)
                continue;
            if (Saved.GetCachedEventByType(type)?.Name is { } name)
                TryStartCachedEvent(name);
            else
                TryStartNewMinievent(type);
        }
        // Some play for more than a week without a restart: the same events come again.
        SignalsContext.GetEventSignalByEvent(nameof(EventEnum.TimePeriod)).AddListener((_, _, _, _) => StartNext());
    }

    /// <summary>One that the config no longer has would keep others of its type from starting for ever.</summary>
    private void TryStartCachedEvent(string name)
    {
        string? segment = Saved.Segment(name);
        _config = BalanceManager.Instance.GetMiniEventsForSegment(segment);
        if (_config?.Events.Find(configured => configured.Name == name) is { } evt)
        {
            OnEventStarted(evt, isNew: false);
            return;
        }
        Report($"Failed to start cached event! Segment:{segment}, Name:{name}. Force remove cache!");
        Saved.CompleteEvent(name, allRewardsCollected: false);
    }

    private void TryStartNewMinievent(EventType type)
    {
        _config = BalanceManager.Instance.GetMiniEventsForSegment(null);
        foreach (var evt in (_config?.Events ?? []).Where(configured => configured.EventType == type).Select(static configured => configured.Clone()).ToList())
        {
            if (!TryRegularStart(evt))
                SubscribeOnActivationEvents(evt);
        }
    }

    private bool TryRegularStart(TokenMiniEvent evt)
    {
        if (!CanBeStarted(evt))
            return false;
        ProcessNewEventStart(evt);
        return true;
    }

    private bool CanBeStarted(TokenMiniEvent evt) =>
        IsConfigured(evt) && !IsEventClosed(evt) && !IsAlreadyStartedInThisPeriod(evt.Name) && !HasActiveEvents
        && ChangeEventContext.FindUnmet(evt.FirstStartActivationEvents).Count == 0
        && ChangeEventContext.FindUnmet(evt.RegularStartActivationEvents).Count == 0;

    private bool IsConfigured(TokenMiniEvent evt)
    {
        string? fault = evt switch
        {
            { EventType: EventType.Unknown } => "Minievents config contains event with Unknown Type! ",
            { RegularStartActivationEvents: null or [] } => "Minievents config contains event with Empty ActivationEvents! ",
            // It would be complete as soon as it began, and begin again.
            { EventType: EventType.ProgressStair, Gifts: [] } => "Minievents config contains event without gifts! ",
            _ => null,
        };
        if (fault is not null)
            Report(fault + evt.Name);
        return fault is null;
    }

    /// <summary>Each calls back once.</summary>
    private void SubscribeOnActivationEvents(TokenMiniEvent evt)
    {
        if (!IsConfigured(evt))
            return;
        if (ChangeEventContext.FindUnmet(evt.FirstStartActivationEvents) is { Count: > 0 } first)
            new EventChecker().Init(first, () => StartFirstTime(evt));
        if (ChangeEventContext.FindUnmet(evt.RegularStartActivationEvents).Count > 0)
            new EventChecker().Init(evt.RegularStartActivationEvents.CloneList()!, () => TryRegularStart(evt));
    }

    /// <summary>Beside events of other types.</summary>
    private void StartFirstTime(TokenMiniEvent evt)
    {
        if (Saved.GetCachedEvent(evt.Name) is not null)
            return;
        if (ActiveEvent(evt.EventType) is null)
            ProcessNewEventStart(evt);
        else
            _delayedStarts.Add(evt);
    }

    private void ProcessNewEventStart(TokenMiniEvent evt)
    {
        Saved.WriteStartedEvent(evt, _config?.Segment ?? "");
        var run = Saved.GetCachedEvent(evt.Name)!;
        OnEventStarted(evt, isNew: true);
        new TrackMiniEventCommand(run, TrackAction.start, 0).Execute();
    }

    private void OnEventStarted(TokenMiniEvent configured, bool isNew)
    {
        var evt = configured.Clone();
        ActiveEvents.Add(evt);
        Changes++;
        if (IsEventClosed(evt) || IsExpired(evt.Name) || (evt.EventType == EventType.ProgressStair && IsAllGiftsTaken(evt)))
        {
            OnEventComplete(evt);
            return;
        }
        if (GetPeriodEndTime(configured.RegularStartActivationEvents ?? []) is > 0 and var periodEnd)
            Saved.AddTimrePeriod(evt.Name, periodEnd);
        WaitForEnd(evt);
        EventStarted?.Invoke(evt, isNew);
    }

    private void WaitForEnd(TokenMiniEvent evt)
    {
        if (Saved.Duration(evt.Name) > 0)
        {
            var timer = new Timer(() => OnEventComplete(evt));
            _timers[evt.Name] = timer;
            timer.SetFireDate(Saved.CompleteTime(evt.Name));
        }
        if (evt.ClosureEvents is not { } closure)
            return;
        var checker = new EventChecker();
        _closures[evt.Name] = checker;
        checker.Init(closure, () => OnEventComplete(evt));
    }

    private void StopWaitingForEnd(string name)
    {
        if (_timers.Remove(name, out var timer))
            timer.Terminate();
        if (_closures.Remove(name, out var closure))
            closure.CleanUp();
    }

    /// <summary>Gifts that are given while an event is being completed complete it no second time.</summary>
    private void OnEventComplete(TokenMiniEvent evt)
    {
        if (!ActiveEvents.Contains(evt) || !_completing.Add(evt.Name))
            return;
        StopWaitingForEnd(evt.Name);
        EventComplete?.Invoke(evt);
        _completing.Remove(evt.Name);
        StartNext();
    }

    private void StartNext()
    {
        foreach (var delayed in _delayedStarts.ToList())
        {
            if (ActiveEvent(delayed.EventType) is null && _delayedStarts.Remove(delayed))
                ProcessNewEventStart(delayed);
        }
        foreach (var evt in _config?.Events.ToList() ?? [])
        {
            if (_registeredMinievents.Contains(evt.EventType) && Saved.GetCachedEvent(evt.Name) is null)
                TryRegularStart(evt);
        }
    }
}
