namespace Entities;

public enum GroupEvent
{
    Added,
    Removed,
    AddedOrRemoved,
}

/// <summary>What makes a collector take an entity.</summary>
public readonly record struct Trigger<TEntity>(Matcher<TEntity> Matcher, GroupEvent Event) where TEntity : Entity, new()
{
    public static implicit operator Trigger<TEntity>(Matcher<TEntity> matcher) => matcher.Added();
}

/// <summary>Remembers entities until they are taken out, each once, in the order in which they came.</summary>
public interface ICollector
{
    int Count { get; }

    void Activate();

    /// <summary>Stops collecting and forgets what was collected.</summary>
    void Deactivate();

    void Clear();

    /// <summary>Hands out the collected entities, destroyed ones too, and forgets them.</summary>
    void MoveTo<T>(EntitySet<T> entities) where T : class, IEntity;
}

/// <summary>Collects the entities of one context that triggers name.</summary>
public sealed class Collector<TEntity> : ICollector where TEntity : Entity, new()
{
    private readonly EntitySet<TEntity> _collected = new();
    private readonly (Group<TEntity> Group, GroupEvent Event)[] _sources;
    private readonly GroupChanged<TEntity> _collect;
    private bool _active;

    internal Collector(Context<TEntity> context, ReadOnlySpan<Trigger<TEntity>> triggers)
    {
        _collect = (_, entity, _, _) => _collected.Add(entity);
        _sources = new (Group<TEntity>, GroupEvent)[triggers.Length];
        for (var i = 0; i < triggers.Length; i++)
            _sources[i] = (context.GetGroup(triggers[i].Matcher), triggers[i].Event);
        Activate();
    }

    public int Count => _collected.Count;

    /// <summary>What was collected so far, destroyed entities too.</summary>
    public EntitySet<TEntity> Entities => _collected;

    public void Activate()
    {
        if (_active)
            return;
        _active = true;
        foreach (var (group, change) in _sources)
        {
            if (change != GroupEvent.Removed)
                group.EntityAdded += _collect;
            if (change != GroupEvent.Added)
                group.EntityRemoved += _collect;
        }
    }

    public void Deactivate()
    {
        _active = false;
        foreach (var (group, _) in _sources)
        {
            group.EntityAdded -= _collect;
            group.EntityRemoved -= _collect;
        }

        Clear();
    }

    public void Clear() => _collected.Clear();

    public void MoveTo<T>(EntitySet<T> entities) where T : class, IEntity
    {
        foreach (var entity in _collected)
            entities.Add((T)(IEntity)entity);
        Clear();
    }
}
