namespace Match3.ECS.RelationSorter;

/// <summary>A type among those that must stand before and behind it.</summary>
internal sealed class SortItem(Type typeKey, SortBatch? batch)
{
    public Type TypeKey { get; } = typeKey;

    /// <summary>The group that the type stands for, if it is one.</summary>
    public SortBatch? Batch { get; } = batch;

    public List<SortItem> Previous { get; } = [];

    public List<SortItem> Next { get; } = [];

    public IReadOnlyList<Type> SelfTypes { get; } = batch?.Types ?? [typeKey];

    public IReadOnlyList<Type> AllTypes => field ??= Batch?.GetAllTypes().ToList() ?? [TypeKey];

    public void AddPrevious(SortItem item)
    {
        if (!Previous.Contains(item))
            Previous.Add(item);
    }

    public void AddNext(SortItem item)
    {
        if (!Next.Contains(item))
            Next.Add(item);
    }

    public override string ToString()
    {
        string previous = Previous.Count > 0 ? $"prev[{Previous.Count}] -> " : "";
        string members = Batch is null ? "" : $"{{{Batch.Types.Count}}}";
        string next = Next.Count > 0 ? $" -> next[{Next.Count}]" : "";
        return $"{{SortItem' {previous}{TypeKey.Name}{members}{next}}}";
    }
}
