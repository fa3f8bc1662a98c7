using System.Collections;

namespace Entities;

public delegate void GroupChanged<TEntity>(Group<TEntity> group, TEntity entity, int index, IComponent component)
    where TEntity : Entity, new();

/// <summary>
/// The entities of a context that match a matcher, kept current. A walk goes over the entities that matched when it began,
/// so components and entities may be changed meanwhile; whoever does that tests each entity before using it.
/// </summary>
public sealed class Group<TEntity> : IReadOnlyCollection<TEntity> where TEntity : Entity, new()
{
    private readonly EntitySet<TEntity> _entities = new();

    internal Group(Matcher<TEntity> matcher)
    {
        Matcher = matcher;
    }

    /// <summary>An entity began to match, or a component that the matcher names was replaced.</summary>
    public event GroupChanged<TEntity>? EntityAdded;

    /// <summary>An entity ceased to match, or a component that the matcher names was replaced: then this comes first, with the old component.</summary>
    public event GroupChanged<TEntity>? EntityRemoved;

    public Matcher<TEntity> Matcher { get; }

    public int Count => _entities.Count;

    public bool Contains(TEntity entity) => _entities.Contains(entity);

    /// <summary>The entities of this moment, in an array of the caller's own. To walk over them, walk over the group itself.</summary>
    public TEntity[] GetEntities() => [.. _entities];

    /// <summary>The one entity, or null when there is none.</summary>
    public TEntity? GetSingleEntity() => Count <= 1
        ? _entities.First
        : throw new EntityException($"{this} should hold one entity, but holds {Count}.",
            "Make sure that only one entity gets the components, or walk over the group.");

    public EntitySet<TEntity>.Enumerator GetEnumerator() => _entities.GetEnumerator();

    IEnumerator<TEntity> IEnumerable<TEntity>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public override string ToString() => $"Group({Matcher})";

    internal GroupEvent? Update(TEntity entity)
    {
        if (!Matcher.Matches(entity))
            return _entities.Remove(entity) ? GroupEvent.Removed : null;
        return entity.IsEnabled && _entities.Add(entity) ? GroupEvent.Added : null;
    }

    internal void Tell(GroupEvent change, TEntity entity, int index, IComponent component) =>
        (change == GroupEvent.Added ? EntityAdded : EntityRemoved)?.Invoke(this, entity, index, component);

    internal void TellReplaced(TEntity entity, int index, IComponent previous, IComponent current)
    {
        if (EntityRemoved is null && EntityAdded is null || !Matcher.Matches(entity))
            return;
        EntityRemoved?.Invoke(this, entity, index, previous);
        EntityAdded?.Invoke(this, entity, index, current);
    }
}
