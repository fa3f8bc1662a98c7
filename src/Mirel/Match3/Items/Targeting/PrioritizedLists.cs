namespace Match3.ECS;

/// <summary>Candidates to choose from: the second list only counts when the first has none. Who stands in a list twice weighs twice.</summary>
public sealed class PrioritizedLists
{
    private readonly List<IPosition> _highPriorityList = [];
    private readonly List<IPosition> _lowPriorityList = [];

    public IReadOnlyList<IPosition> HiItems => _highPriorityList;

    public IReadOnlyList<IPosition> LoItems => _lowPriorityList;

    public void AddWithHighPriority(IPosition item) => _highPriorityList.Add(item);

    public void AddWithHighPriority(IEnumerable<IPosition> items) => _highPriorityList.AddRange(items);

    public void AddWithLowPriority(IPosition item) => _lowPriorityList.Add(item);

    public void AddWithLowPriority(IEnumerable<IPosition> items) => _lowPriorityList.AddRange(items);

    public void Clear()
    {
        _highPriorityList.Clear();
        _lowPriorityList.Clear();
    }
}

[Flags]
public enum TargetChoiceParams
{
    None = 0,

    /// <summary>Prefer what lies right under a book.</summary>
    UseClosestUnderBook = 2,
}
