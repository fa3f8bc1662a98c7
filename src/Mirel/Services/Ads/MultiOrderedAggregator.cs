/*
 * Puts several aggregators behind one: film requests go to the current one, pause and consent to
 * all in the order. Init starts those that are named and picks the first that is bound. A failed
 * load, or a reward with no further film ready, moves on to the next, round the list. The calls
 * and the event handlers share _currentIndex and _isShowing, and the latter holds back a switch
 * while a film runs.
 */
namespace Kernova.Ad;

/// <summary>Asks several in their order: who has no film gives way to the next. Without anybody there are no films.</summary>
public sealed class MultiOrderedAggregator(AdSettings settings, IEnumerable<IAdAggregator> aggregators, MockAggregator nobody, ILogger logger) : IAdAggregator
{
    private readonly List<string> _order = settings.AggregatorsOrder;
    /// <summary>
    /// Two aggregators with the same type name make this throw.
    /// </summary>
    private readonly Dictionary<string, IAdAggregator> _aggregators = aggregators.ToDictionary(static aggregator => aggregator.GetAggregatorType());
    private int? _currentIndex;

    /// <summary>Nobody else takes over during a film.</summary>
    private bool _isShowing;

    public event Action<bool>? AdLoaded;

    public event Action? AdEnded;

    public event Action<bool>? AdRewarded;

    public bool NeedsConnection => Current.NeedsConnection;

    private IAdAggregator Current => _currentIndex is { } index ? Find(_order[index]) : nobody;

    public string GetAggregatorType() => Current.GetAggregatorType();

    public void Init()
    {
        if (_order.Count == 0)
        {
            logger.Verbose(this, "Aggregators Order is empty");
            return;
        }
        _order.ForEach(type => Find(type).Init());
        SwitchToNext();
    }

    public void Activate() => Current.Activate();

    public void LoadVideo() => Current.LoadVideo();

    public bool ShowRewardedVideo()
    {
        // It may have ended before this returns.
        _isShowing = true;
        bool hasBegun = Current.ShowRewardedVideo();
        // A reward or an end raised inside the call has already cleared the flag. Assigning
        // hasBegun would set it again, and no later switch would get through.
        _isShowing &= hasBegun;
        return hasBegun;
    }

    public bool IsVideoAvailable() => Current.IsVideoAvailable();

    public void OnApplicationPause(bool paused) => _order.ForEach(type => Find(type).OnApplicationPause(paused));

    public void SetConsent(bool consent) => _order.ForEach(type => Find(type).SetConsent(consent));

    /// <summary>From now on this one is asked first. It must be one of the order.</summary>
    public void SwitchTo(string type)
    {
        int index = _aggregators.ContainsKey(type) ? _order.IndexOf(type) : -1;
        if (index < 0)
            logger.Error(this, "Type", type, " not found in aggregatorsOrder");
        else if (index != _currentIndex && !_isShowing)
            SwitchTo(index);
    }

    private IAdAggregator Find(string type)
    {
        if (_aggregators.TryGetValue(type, out var aggregator))
            return aggregator;
        logger.Error(this, "Can't  get aggregator fot type =", type);
        return nobody;
    }

    private void SwitchToNext()
    {
        if (!_isShowing)
            SwitchTo(FindNext());
    }

    private void SwitchTo(int index)
    {
        // Current depends on the index, so the handlers must come off before it changes, or the
        // former one would still be heard.
        var former = Current;
        former.AdLoaded -= OnLoaded;
        former.AdRewarded -= OnRewarded;
        former.AdEnded -= OnEnded;
        _currentIndex = index;
        var current = Current;
        logger.Info(this, "Switch to ", current.GetAggregatorType());
        current.AdLoaded += OnLoaded;
        current.AdRewarded += OnRewarded;
        current.AdEnded += OnEnded;
        current.Activate();
    }

    private int FindNext()
    {
        // Before the first switch null + 1 is null, so the search starts at 0. With three names
        // and index 2, start is 3 and the search goes 0, 1, 2: the current one is tried last.
        int start = _currentIndex + 1 ?? 0;
        for (int i = 0; i < _order.Count; i++)
        {
            int index = (start + i) % _order.Count;
            if (Find(_order[index]) != nobody)
                return index;
        }
        logger.Error(this, "Can't assign new Aggregator");
        // None of the order is bound, so Find turns index 0 into the mock.
        return 0;
    }

    private void OnLoaded(bool success)
    {
        // Switching goes first, so that a listener who loads again after a failure reaches the
        // next one.
        if (!success)
            SwitchToNext();
        AdLoaded?.Invoke(success);
    }

    private void OnRewarded(bool success)
    {
        _isShowing = false;
        AdRewarded?.Invoke(success);
        if (!Current.IsVideoAvailable())
            SwitchToNext();
    }

    private void OnEnded()
    {
        _isShowing = false;
        AdEnded?.Invoke();
    }
}
