namespace Match3.ECS;

/// <summary>Row by row. Sort by it before a random pick, so that the pick doesn't depend on the order of a group.</summary>
public sealed class SimplePositionComparer<TEntity> : IComparer<TEntity> where TEntity : class, IPosition
{
    public int Compare(TEntity? itemA, TEntity? itemB)
    {
        if (itemA is null || itemB is null)
            return (itemA is null ? 0 : 1) - (itemB is null ? 0 : 1);
        var (a, b) = (itemA.position.Value, itemB.position.Value);
        return a.y != b.y ? a.y.CompareTo(b.y) : a.x.CompareTo(b.x);
    }
}
