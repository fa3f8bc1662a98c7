namespace Entities;

/// <summary>
/// Asks which components an entity has: all of some, any of others, none of third ones. Matchers that ask the same are equal.
/// </summary>
public sealed class Matcher<TEntity> : IEquatable<Matcher<TEntity>> where TEntity : Entity, new()
{
    private readonly string[] componentNames;
    private readonly int[] all;
    private readonly int[] any;
    private readonly int[] none;
    private readonly int hash;

    /// <summary>Asks nothing yet.</summary>
    public Matcher(string[] componentNames) : this(componentNames, [], [], [])
    {
    }

    private Matcher(string[] componentNames, int[] all, int[] any, int[] none)
    {
        this.componentNames = componentNames;
        this.all = all;
        this.any = any;
        this.none = none;

        var code = new HashCode();
        foreach (var index in (ReadOnlySpan<int>)[.. all, -1, .. any, -2, .. none])
            code.Add(index);
        hash = code.ToHashCode();
    }

    /// <summary>The slots whose changes can change the answer.</summary>
    internal IEnumerable<int> Indices => all.Union(any).Union(none);

    internal bool AsksForPresence => all.Length + any.Length > 0;

    public Matcher<TEntity> AllOf(params int[] indices) => new(componentNames, Join(all, indices), any, none);

    public Matcher<TEntity> AllOf(params Matcher<TEntity>[] matchers) => AllOf(Slots(matchers, static matcher => matcher.all));

    public Matcher<TEntity> AnyOf(params int[] indices) => new(componentNames, all, Join(any, indices), none);

    public Matcher<TEntity> AnyOf(params Matcher<TEntity>[] matchers) => AnyOf(Slots(matchers, static matcher => matcher.any));

    public Matcher<TEntity> NoneOf(params int[] indices) => new(componentNames, all, any, Join(none, indices));

    public Matcher<TEntity> NoneOf(params Matcher<TEntity>[] matchers) => NoneOf(Slots(matchers, static matcher => matcher.any));

    /// <summary>Collect entities that begin to match, or that match and get one of the components anew.</summary>
    public Trigger<TEntity> Added() => new(this, GroupEvent.Added);

    /// <summary>Collect entities that cease to match, or that match and get one of the components anew.</summary>
    public Trigger<TEntity> Removed() => new(this, GroupEvent.Removed);

    public Trigger<TEntity> AddedOrRemoved() => new(this, GroupEvent.AddedOrRemoved);

    public bool Matches(TEntity entity)
    {
        foreach (var index in all)
            if (!entity.HasComponent(index))
                return false;
        foreach (var index in none)
            if (entity.HasComponent(index))
                return false;
        foreach (var index in any)
            if (entity.HasComponent(index))
                return true;
        return any.Length == 0;
    }

    public bool Equals(Matcher<TEntity>? other) => ReferenceEquals(this, other) ||
        other is not null && hash == other.hash &&
        all.AsSpan().SequenceEqual(other.all) && any.AsSpan().SequenceEqual(other.any) && none.AsSpan().SequenceEqual(other.none);

    public override bool Equals(object? other) => Equals(other as Matcher<TEntity>);

    public override int GetHashCode() => hash;

    public override string ToString()
    {
        return string.Join(".", new[] { Text("AllOf", all), Text("AnyOf", any), Text("NoneOf", none) }.Where(text => text != ""));

        string Text(string kind, int[] indices) =>
            indices.Length == 0 ? "" : $"{kind}({string.Join(", ", indices.Select(index => componentNames[index]))})";
    }

    private static int[] Join(int[] first, int[] second) => [.. first.Union(second).Order()];

    /// <summary>
    /// The slots of matchers that can stand inside another: those of one component, or of the same kind of question.
    /// </summary>
    private static int[] Slots(Matcher<TEntity>[] matchers, Func<Matcher<TEntity>, int[]> sameKind)
    {
        var slots = new List<int>();
        foreach (var matcher in matchers)
        {
            var asked = matcher.all.Length + matcher.any.Length + matcher.none.Length;
            if (asked == 1 && matcher.none.Length == 0)
                slots.AddRange(matcher.Indices);
            else if (asked > 0 && sameKind(matcher).Length == asked)
                slots.AddRange(sameKind(matcher));
            else
                throw new EntityException($"{matcher} cannot stand inside another matcher of this kind.",
                    "Chain the conditions instead: AllOf(…).AnyOf(…).NoneOf(…).");
        }

        return [.. slots];
    }
}
