/*
 * Keeps components sorted by run order, then number, and calls them in rounds. Add only notes an
 * arrival and Remove only marks an entry, so the indices of a round in progress stay valid. The
 * next outermost run begins with Settle, which drops the marked entries and sorts in the arrivals.
 */
namespace Engine;

/// <summary>A sorted list that may change while it runs: what leaves is skipped at once, what comes waits for the next run.</summary>
internal sealed class CallbackList(Moments moment)
{
    private readonly List<Entry> _entries = [];
    private readonly HashSet<Component> _arrivals = [];
    private int _left;
    private int _running;

    public Moments Moment { get; } = moment;

    public bool HasAny => _entries.Count - _left + _arrivals.Count > 0;

    public void Add(Component component) => _arrivals.Add(component);

    public void Remove(Component component)
    {
        if (_arrivals.Remove(component))
            return;
        int index = _entries.BinarySearch(new Entry(component, false));
        if (index >= 0)
            Leave(index);
    }

    public void Run(Action<Component> call) => Run(call, once: false);

    /// <summary>Everything that is called leaves the list.</summary>
    public void RunOnce(Action<Component> call) => Run(call, once: true);

    private void Run(Action<Component> call, bool once)
    {
        // A run started from within a callback must not settle, as that would shift entries under
        // the outer loop.
        if (_running == 0)
            Settle();
        _running++;
        int count = _entries.Count;
        for (int i = 0; i < count; i++)
        {
            var (component, hasLeft) = _entries[i];
            if (hasLeft)
                continue;
            // Marked before the call, so that HasAny no longer counts it and a Remove from inside
            // changes nothing.
            if (once)
                Leave(i);
            EngineLog.Guard(component, call);
        }
        _running--;
    }

    private void Leave(int index)
    {
        // A second mark would count twice in _left and make HasAny too low.
        if (_entries[index].HasLeft)
            return;
        _entries[index] = _entries[index] with { HasLeft = true };
        _left++;
    }

    private void Settle()
    {
        // Marked entries go first, so that a component that left and came back does not stand here
        // twice.
        if (_left > 0)
        {
            _entries.RemoveAll(static e => e.HasLeft);
            _left = 0;
        }
        if (_arrivals.Count == 0)
            return;
        bool inOrder = true;
        foreach (var component in _arrivals)
        {
            var entry = new Entry(component, false);
            // One arrival that does not sort behind the last entry forces a full sort; otherwise
            // appending is enough.
            inOrder &= _entries.Count == 0 || _entries[^1].CompareTo(entry) < 0;
            _entries.Add(entry);
        }
        _arrivals.Clear();
        if (!inOrder)
            _entries.Sort();
    }

    /// <summary>Whoever has left keeps the place until the next run, so that the order holds.</summary>
    private readonly record struct Entry(Component Component, bool HasLeft) : IComparable<Entry>
    {
        public int CompareTo(Entry other)
        {
            int order = Component.Kind.RunOrder.CompareTo(other.Component.Kind.RunOrder);
            return order != 0 ? order : Component.Number.CompareTo(other.Component.Number);
        }
    }
}
