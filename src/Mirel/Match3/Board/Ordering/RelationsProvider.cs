using System.Globalization;
using System.Text;

namespace Match3.ECS.RelationSorter;

/// <summary>
/// Puts objects into one order from relations between their types. A group always stays in one piece: a relation between
/// members of different groups holds for the groups in which they part.
/// </summary>
public abstract class RelationsProvider<TObject> : IComparer<TObject>, IDisposable where TObject : class
{
    private const int MaxMoves = 1000;

    private readonly List<TObject> _objects = [];
    private readonly List<SortRelation> _relations = [];
    private readonly List<BinarySortRelation> _binaryRelations = [];
    private readonly List<SortBatch> _batches = [];
    private readonly List<SortItem> _rawItems = [];
    private readonly Dictionary<Type, SortItem> _typeItems = [];
    private readonly Dictionary<Type, int> _places = [];
    private List<Type> _sortedTypes = [];
    private Action<string>? _logAction;

    public bool IsSorted { get; private set; }

    /// <summary>The relations of this provider, beside those that its groups declare.</summary>
    protected abstract IEnumerable<SortRelation> CollectRelations();

    public void Add(TObject added)
    {
        if (IsSorted)
            return;
        if (!_objects.Exists(present => present.GetType() == added.GetType()))
        {
            _objects.Add(added);
            return;
        }
        string error = $"SystemsFactory error: object with type '{added.GetType().FullName}' already added!";
        Log.Error(error);
        LogMessage(() => error);
    }

    public void Add(SortBatch<TObject> batch)
    {
        if (IsSorted)
            return;
        _relations.AddRange(batch.GetSortRelations());
        _objects.AddRange(batch.GetAllObjects());
        _batches.AddRange(batch.GetBatches());
    }

    public List<TObject> GetSortedObjects()
    {
        SortObjects(_objects);
        return _objects;
    }

    public void SortObjects(List<TObject> objects)
    {
        SortTypes();
        QuickSort(objects, 0, objects.Count - 1);
    }

    /// <summary>Objects whose type no relation names are equal to all others.</summary>
    public virtual int Compare(TObject? x, TObject? y) =>
        x is not null && y is not null && _places.TryGetValue(x.GetType(), out int a) && _places.TryGetValue(y.GetType(), out int b)
            ? a.CompareTo(b)
            : 0;

    public IReadOnlyList<Type> GetSortedTypes() =>
        IsSorted ? _sortedTypes : throw new RelationSortException("Items isn't sorted yet");

    public IReadOnlyList<SortRelation> GetRelations() => _relations;

    public IEnumerable<Type> GetRawTypes() => _rawItems.Select(item => item.TypeKey);

    public IEnumerable<Type> DependentTypesOf(Type type) =>
        _typeItems[type].Previous.Concat(_typeItems[type].Next).SelectMany(item => item.SelfTypes);

    public void SetLoggerAction(Action<string>? log) => _logAction = log;

    [LogHide]
    public void LogMessage(Func<string> text) => _logAction?.Invoke(text());

    public virtual void Dispose()
    {
        _relations.Clear();
        _rawItems.Clear();
        _typeItems.Clear();
        _sortedTypes.Clear();
        _places.Clear();
        _logAction = null;
        IsSorted = false;
        GC.SuppressFinalize(this);
    }

    private void SortTypes()
    {
        if (IsSorted)
            return;
        _relations.AddRange(CollectRelations());
        LiftRelations();
        CollectItems();
        LinkItems();
        FindLoops();
        OrderTypes();
        for (int i = 0; i < _sortedTypes.Count; i++)
            _places[_sortedTypes[i]] = i;
        IsSorted = true;
    }

    private void LiftRelations()
    {
        foreach (var relation in _relations)
        {
            for (int i = 1; i < relation.TypesOrder.Count; i++)
                _binaryRelations.Add(Lift(relation.TypesOrder[i - 1], relation.TypesOrder[i]));
        }
        LogMessage(() => $"Binary relations:\n{string.Join("\n", _binaryRelations.Select(r => $" {r.Previous.Name} -> {r.Next.Name}"))}\n");
    }

    private BinarySortRelation Lift(Type previous, Type next)
    {
        var before = GroupsOf(previous);
        var after = GroupsOf(next);
        for (int i = 0; i < Math.Max(before.Count, after.Count); i++)
        {
            if (i == before.Count)
                return new(previous, after[i].GetType());
            if (i == after.Count)
                return new(before[i].GetType(), next);
            if (before[i] != after[i])
                return new(before[i].GetType(), after[i].GetType());
        }
        return new(previous, next);
    }

    /// <summary>The groups around a type, outermost first.</summary>
    private List<SortBatch> GroupsOf(Type type)
    {
        var groups = new List<SortBatch>();
        while (_batches.Find(batch => batch.Types.Contains(type)) is { } group)
        {
            groups.Insert(0, group);
            type = group.GetType();
        }
        return groups;
    }

    private void CollectItems()
    {
        LogMessage(() => "Added batches:\n"
            + string.Join("\n", _batches.Select(b => $" {b.GetType().Name}: {{{string.Join(", ", b.Types.Select(t => t.Name))}}}")) + "\n");
        foreach (var type in _binaryRelations.SelectMany(pair => new[] { pair.Previous, pair.Next }).Distinct())
        {
            var item = new SortItem(type, _batches.Find(batch => batch.GetType() == type));
            _rawItems.Add(item);
            _typeItems.Add(type, item);
        }
        LogMessage(() => $"Collected types: {_rawItems.Count}\n");
    }

    private void LinkItems()
    {
        LogMessage(() => $"Apply dependencies ({_binaryRelations.Count})... \n");
        foreach (var (previous, next) in _binaryRelations)
        {
            _typeItems[previous].AddNext(_typeItems[next]);
            _typeItems[next].AddPrevious(_typeItems[previous]);
        }
        LogMessage(() => $"Sorting items dependencies:{string.Concat(_rawItems.Select(item => $"\n - {item}"))}\n");
    }

    private void FindLoops()
    {
        var closed = new HashSet<SortItem>();
        var path = new List<Type>();
        var ends = new List<string>();
        foreach (var item in _rawItems)
            FindLoops(item, path, closed, ends);
        LogMessage(() => $"Forward graph paths:\n{string.Join("\n", ends)}");
    }

    /// <param name="closed">Whoever wants to read all paths sees them again; for loops, once is enough.</param>
    /// <param name="ends">The paths that nothing follows.</param>
    private void FindLoops(SortItem item, List<Type> path, HashSet<SortItem> closed, List<string> ends)
    {
        if (_logAction is null && closed.Contains(item))
            return;
        path.AddRange(item.SelfTypes);
        foreach (var next in item.Next)
        {
            if (next.SelfTypes.Any(path.Contains))
            {
                throw new RelationSortLoopException($"loop dependency detected for '{next}'\n  "
                    + $"{string.Join(" -> ", path.Select(type => type.Name))} -> {next.TypeKey.Name}");
            }
            FindLoops(next, path, closed, ends);
        }
        if (_logAction is not null && item.Next.Count == 0)
            ends.Add(string.Join(" -> ", path.Select(type => type.Name)));
        path.RemoveRange(path.Count - item.SelfTypes.Count, item.SelfTypes.Count);
        closed.Add(item);
    }

    /// <summary>Moves each type that stands before one of its predecessors right behind the last of them, until none does.</summary>
    private void OrderTypes()
    {
        var types = _rawItems.SelectMany(item => item.AllTypes).Distinct().ToList();
        LogMessage(() => $"Unsorted types: {string.Join(", ", types.Select(type => type.Name))}");
        var predecessors = types.ToDictionary(type => type, type => _rawItems.Where(item => item.AllTypes.Contains(type))
            .SelectMany(item => item.Previous).SelectMany(previous => previous.AllTypes).Distinct().ToArray());
        int moves = 0, checks = 0;
        var told = new StringBuilder();
        for (int index = 0; index < types.Count; index++)
        {
            checks++;
            var type = types[index];
            int last = 0;
            foreach (var predecessor in predecessors[type])
                last = Math.Max(last, types.IndexOf(predecessor));
            if (index >= last)
                continue;
            types.RemoveAt(index);
            types.Insert(last, type);
            if (_logAction is not null)
                told.Append(CultureInfo.InvariantCulture, $"\n - move {type.Name} items from {index} to {last + 1}");
            if (++moves > MaxMoves)
                throw new RelationSortException($"Limit ({MaxMoves}) of swap iterations reached ...");
            index = -1;
        }
        _sortedTypes = types;
        LogMessage(() => $"Swap iterations: {moves} / checks: {checks}{told}\nSorted types: {string.Join(", ", types.Select(type => type.Name))}");
    }

    /// <summary>Types without a place in the order stay where this particular sort leaves them, so the library's own won't do.</summary>
    private void QuickSort(List<TObject> objects, int low, int high)
    {
        if (low >= high)
            return;
        var pivot = objects[low + (high - low) / 2];
        int i = low, j = high;
        while (i <= j)
        {
            while (i < high && Compare(objects[i], pivot) < 0)
                i++;
            while (j > low && Compare(pivot, objects[j]) < 0)
                j--;
            if (i > j)
                break;
            (objects[i], objects[j]) = (objects[j], objects[i]);
            i++;
            j--;
        }
        QuickSort(objects, low, j);
        QuickSort(objects, i, high);
    }
}

public abstract class RelationsProvider : RelationsProvider<object>;
