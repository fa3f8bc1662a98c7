namespace Entities;

/// <summary>
/// Asks which components an entity has: all of some, any of others, none of third ones. Matchers that ask the same are equal.
/// </summary>
public sealed class Matcher<TEntity> : IEquatable<Matcher<TEntity>> where TEntity : Entity, new()
{
    private readonly string[] _componentNames;
    private readonly int[] _all;
    private readonly int[] _any;
    private readonly int[] _none;
    private readonly int _hash;

    /// <summary>Asks nothing yet.</summary>
    public Matcher(string[] componentNames) : this(componentNames, [], [], [])
    {
    }

    private Matcher(string[] componentNames, int[] all, int[] any, int[] none)
    {
        _componentNames = componentNames;
        _all = all;
        _any = any;
        _none = none;

        var code = new HashCode();
        foreach (var index in (ReadOnlySpan<int>)[.. all, -1, .. any, -2, .. none])
            code.Add(index);
        _hash = code.ToHashCode();
    }

    /// <summary>The slots whose changes can change the answer.</summary>
    internal IEnumerable<int> Indices => _all.Union(_any).Union(_none);

    internal bool AsksForPresence => _all.Length + _any.Length > 0;

    public Matcher<TEntity> AllOf(params int[] indices) => new(_componentNames, Join(_all, indices), _any, _none);

    public Matcher<TEntity> AllOf(params Matcher<TEntity>[] matchers) => AllOf(Slots(matchers, static matcher => matcher._all));

    public Matcher<TEntity> AnyOf(params int[] indices) => new(_componentNames, _all, Join(_any, indices), _none);

    public Matcher<TEntity> AnyOf(params Matcher<TEntity>[] matchers) => AnyOf(Slots(matchers, static matcher => matcher._any));

    public Matcher<TEntity> NoneOf(params int[] indices) => new(_componentNames, _all, _any, Join(_none, indices));

    public Matcher<TEntity> NoneOf(params Matcher<TEntity>[] matchers) => NoneOf(Slots(matchers, static matcher => matcher._any));

    /// <summary>Collect entities that begin to match, or that match and get one of the components anew.</summary>
    public Trigger<TEntity> Added() => new(this, GroupEvent.Added);

    /// <summary>Collect entities that cease to match, or that match and get one of the components anew.</summary>
    public Trigger<TEntity> Removed() => new(this, GroupEvent.Removed);

    public Trigger<TEntity> AddedOrRemoved() => new(this, GroupEvent.AddedOrRemoved);

    public bool Matches(TEntity entity)
    {
        foreach (var index in _all)
            if (!entity.HasComponent(index))
                return false;
        foreach (var index in _none)
            if (entity.HasComponent(index))
                return false;
        foreach (var index in _any)
            if (entity.HasComponent(index))
                return true;
        return _any.Length == 0;
    }

    public bool Equals(Matcher<TEntity>? other) => ReferenceEquals(this, other) ||
        other is not null && _hash == other._hash &&
        _all.AsSpan().SequenceEqual(other._all) && _any.AsSpan().SequenceEqual(other._any) && _none.AsSpan().SequenceEqual(other._none);

    public override bool Equals(object? other) => Equals(other as Matcher<TEntity>);

    public override int GetHashCode() => _hash;

    public override string ToString()
    {
        return string.Join(".", new[] { Text("AllOf", _all), Text("AnyOf", _any), Text("NoneOf", _none) }.Where(text => text != ""));

        string Text(string kind, int[] indices) =>
            indices.Length == 0 ? "" : $"{kind}({string.Join(", ", indices.Select(index => _componentNames[index]))})";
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
            var asked = matcher._all.Length + matcher._any.Length + matcher._none.Length;
            if (asked == 1 && matcher._none.Length == 0)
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
