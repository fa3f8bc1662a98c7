namespace Engine;

/// <summary>Running components by the callbacks they override, each list in order of run order and creation.</summary>
internal sealed class Callbacks
{
    private readonly CallbackList _starts = new(Moments.Start);
    private readonly CallbackList _frames = new(Moments.Frame);
    private readonly CallbackList _lateFrames = new(Moments.LateFrame);
    private readonly CallbackList _fixedSteps = new(Moments.FixedStep);
    private readonly CallbackList _pauses = new(Moments.Pause);
    private readonly CallbackList _focuses = new(Moments.Focus);
    private readonly CallbackList _lowMemories = new(Moments.LowMemory);
    private readonly CallbackList _quits = new(Moments.Quit);
    private readonly CallbackList[] _all;

    public Callbacks() => _all = [_starts, _frames, _lateFrames, _fixedSteps, _pauses, _focuses, _lowMemories, _quits];

    public void Add(Component component)
    {
        foreach (var list in _all)
        {
            if ((component.Kind.Moments & list.Moment) != 0 && !(list == _starts && component.IsStarted))
                list.Add(component);
        }
    }

    public void Remove(Component component)
    {
        foreach (var list in _all)
        {
            if ((component.Kind.Moments & list.Moment) != 0)
                list.Remove(component);
        }
    }

    /// <summary>Also starts what the started components bring to life.</summary>
    public void Start()
    {
        while (_starts.HasAny)
        {
            _starts.Run(static c =>
            {
                Game.Current.Callbacks._starts.Remove(c);
                c.IsStarted = true;
                c.OnStart();
            });
        }
    }

    public void Frame() => _frames.Run(static c => c.OnFrame());

    public void LateFrame() => _lateFrames.Run(static c => c.OnLateFrame());

    public void FixedStep() => _fixedSteps.Run(static c => c.OnFixedStep());

    public void Pause(bool paused) => _pauses.Run(paused ? static c => c.OnPause(true) : static c => c.OnPause(false));

    public void Focus(bool focused) => _focuses.Run(focused ? static c => c.OnFocus(true) : static c => c.OnFocus(false));

    public void LowMemory() => _lowMemories.Run(static c => c.OnLowMemory());

    public void Quit() => _quits.Run(static c => c.OnQuit());
}

/// <summary>A sorted list that may change while it runs: what leaves is skipped at once, what comes waits for the next run.</summary>
internal sealed class CallbackList(Moments moment)
{
    private readonly List<Component?> _items = [];
    private readonly List<Component> _arrivals = [];
    private int _living;
    private int _gaps;
    private int _depth;

    public Moments Moment { get; } = moment;

    public bool HasAny => _living + _arrivals.Count > 0;

    public void Add(Component component) => _arrivals.Add(component);

    public void Remove(Component component)
    {
        if (_arrivals.Remove(component))
            return;
        int index = Find(component);
        if (index < 0)
            return;
        _items[index] = null;
        _gaps++;
        _living--;
    }

    public void Run(Action<Component> call)
    {
        if (_depth == 0)
            Settle();
        _depth++;
        int count = _items.Count;
        for (int i = 0; i < count; i++)
        {
            if (_items[i] is not { } component)
                continue;
            try
            {
                call(component);
            }
            catch (Exception e)
            {
                EngineLog.Exception(e);
            }
        }
        _depth--;
    }

    private void Settle()
    {
        if (_gaps > 0)
        {
            _items.RemoveAll(static c => c is null);
            _gaps = 0;
        }
        if (_arrivals.Count == 0)
            return;
        bool inOrder = true;
        foreach (var component in _arrivals)
        {
            inOrder &= _items.Count == 0 || Compare(_items[^1]!, component) <= 0;
            _items.Add(component);
        }
        _living += _arrivals.Count;
        _arrivals.Clear();
        if (!inOrder)
            _items.Sort(static (a, b) => Compare(a!, b!));
    }

    private int Find(Component component)
    {
        // Gaps keep no key, so the search steps over them to the next living neighbour.
        int low = 0, high = _items.Count - 1;
        while (low <= high)
        {
            int middle = (low + high) / 2, probe = middle;
            while (probe <= high && _items[probe] is null)
                probe++;
            if (probe > high)
            {
                high = middle - 1;
                continue;
            }
            int order = Compare(_items[probe]!, component);
            if (order == 0)
                return probe;
            if (order < 0)
                low = probe + 1;
            else
                high = middle - 1;
        }
        return -1;
    }

    private static int Compare(Component a, Component b) =>
        a.Kind.RunOrder != b.Kind.RunOrder ? a.Kind.RunOrder.CompareTo(b.Kind.RunOrder) : a.Number.CompareTo(b.Number);
}
