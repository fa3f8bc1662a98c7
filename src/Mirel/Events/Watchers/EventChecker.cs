namespace Events;

/// <summary>
/// Waits until all conditions of a list are met. It hears the events that they name, and takes each condition out of the
/// list once it is met.
/// </summary>
public sealed class EventChecker : ICleanUpabble
{
    public static readonly string[] ExtendedEvents =
        [nameof(EventEnum.HasResource), nameof(EventEnum.GameParam), nameof(EventEnum.GameTimeParam), nameof(EventEnum.GameTimeSinceParam)];

    /// <summary>One of these meets its condition at once, whatever count was asked for.</summary>
    public static readonly string[] QuestEvents = [nameof(EventEnum.QuestComplete), nameof(EventEnum.QuestStart), nameof(EventEnum.QuestActive)];

    private readonly HashSet<EventSignal> _signalsSet = [];
    private readonly List<EventWithTimer> _eventsWithTimer = [];
    private List<TokenEvent>? _eventsList;
    private Action? _completeCallback;
    private Action? _changeCallBack;

    /// <summary>Travels on a signal of its own for each item.</summary>
    public static bool IsExtendedEvent(string evt) => ExtendedEvents.AsSpan().Contains(evt);

    public static string GetExtendedEventName(string evt, string? item) => $"{evt}_{item}";

    /// <summary>Calls back at once when all conditions of a config hold already, else as soon as they do.</summary>
    public void CallWhenMet(List<TokenEvent>? conditions, Action callback)
    {
        var left = ChangeEventContext.FindUnmet(conditions);
        if (left.Count == 0)
            callback();
        else
            Init(left, callback);
    }

    /// <summary>Only hears events: what holds already must be out of the list.</summary>
    /// <param name="eventsList">Is changed in place. An owner that keeps it in the save goes on after a restart where it was.</param>
    /// <param name="completeCallback">Called once, when none is left.</param>
    /// <param name="changeCallBack">Called whenever one of them has come closer.</param>
    public void Init(List<TokenEvent> eventsList, Action? completeCallback = null, Action? changeCallBack = null)
    {
        CleanUp();
        (_eventsList, _completeCallback, _changeCallBack) = (eventsList, completeCallback, changeCallBack);
        AddListeners();
    }

    /// <summary>Stops waiting. It can be given another list afterwards.</summary>
    public void CleanUp()
    {
        RemoveListeners();
        (_eventsList, _completeCallback, _changeCallBack) = (null, null, null);
    }

    private static bool ChangeEvent(TokenActivationEvent leaf, GameSignalEvent received)
    {
        if (QuestEvents.AsSpan().Contains(received.Evt) && received.Equals(leaf))
        {
            leaf.Value = 0;
            return true;
        }
        if (ChangeEventContext.HasSpecialStrategy(leaf.Event))
            return ChangeEventContext.ProcessSpecialStrategy(leaf, received);
        if (!received.Equals(leaf))
            return false;
        leaf.Value = int.Max(0, leaf.Value - received.Value);
        return true;
    }

    private void AddListeners() => _eventsList?.ForEach(condition => condition.AddListeners(AddListenerForEvent));

    private void AddListenerForEvent(TokenActivationEvent leaf)
    {
        if (!leaf.Event.IsFilled())
            return;
        var signal = SignalsContext.GetEventSignalByEvent(IsExtendedEvent(leaf.Event) ? GetExtendedEventName(leaf.Event, leaf.Item) : leaf.Event);
        if (_signalsSet.Add(signal))
            signal.AddListener(EventHandler);
        if (EventWithTimer.IsSupportEvent(leaf.Event))
            _eventsWithTimer.Add(new EventWithTimer(leaf));
    }

    private void RemoveListeners()
    {
        foreach (var signal in _signalsSet)
            signal.RemoveListener(EventHandler);
        _signalsSet.Clear();
        foreach (var timed in _eventsWithTimer)
            timed.TerminateTimer();
        _eventsWithTimer.Clear();
    }

    private void EventHandler(string evt, string? item, string? location, int value)
    {
        if (_eventsList is not { Count: > 0 } events)
        {
            CleanUp();
            return;
        }
        UpdateTimerEvents(evt, item);
        var received = new GameSignalEvent(evt, item, location, value);
        int count = events.Count;
        if (!CheckEventDelegate.CheckAndChangeEvents(events, leaf => ChangeEvent(leaf, received)))
            return;
        if (events.Count != count)
        {
            RemoveListeners();
            AddListeners();
        }
        _changeCallBack?.Invoke();
        // The callback may have ended the waiting, or begun another.
        if (events.Count > 0 || _eventsList != events)
            return;
        var complete = _completeCallback;
        CleanUp();
        complete?.Invoke();
    }

    /// <summary>What they count from has changed.</summary>
    private void UpdateTimerEvents(string evt, string? item)
    {
        if (!EventWithTimer.IsSupportEvent(evt))
            return;
        foreach (var timed in _eventsWithTimer)
        {
            if (timed.GetEventItem() == item)
                timed.UpdateTimer();
        }
    }
}

public interface ICleanUpabble
{
    void CleanUp();
}
