namespace Match3.ECS.RelationSorter;

/// <summary>Types that must run one after the other.</summary>
public sealed class SortRelation
{
    private SortRelation(string name) => Name = name;

    public string Name { get; }

    public List<Type> TypesOrder { get; } = [];

    public static SortRelation Create(string name) => new(name);

    /// <param name="description">Why the type stands here; for readers only.</param>
    public SortRelation Add(Type type, string description = "")
    {
        if (TypesOrder.Contains(type))
            throw new RelationSortDuplicateException($"Sort relation '{Name}' already contains type '{type.FullName}'");
        TypesOrder.Add(type);
        return this;
    }

    public SortRelation Add<T>(string description = "") => Add(typeof(T), description);
}

public sealed record BinarySortRelation(Type Previous, Type Next);

public class RelationSortException(string message) : Exception(message);

public sealed class RelationSortLoopException(string message) : RelationSortException(message);

public sealed class RelationSortDuplicateException(string message) : RelationSortException(message);
