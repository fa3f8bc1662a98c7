using System.Runtime.ExceptionServices;

namespace Entities;

/// <summary>A complete set of contexts.</summary>
public interface IContexts
{
    Context[] allContexts { get; }
}

/// <summary>What can be done with a context whatever its entities are. See <see cref="Context{TEntity}"/>.</summary>
public abstract class Context
{
    private readonly Stack<Slot>?[] _pools;
    private readonly Stack<Slot[]> _freeSlots = new();
    private readonly Slot[] _noComponents;
    private readonly List<IEntityIndex> _indexes = [];

    /// <summary>Changes whose listeners are being called at this moment, one inside the other.</summary>
    private int _changes;
    private readonly List<(Stack<Slot> Pool, Slot Component)> _waiting = [];

    private protected Context(ContextInfo info)
    {
        Info = info;
        _noComponents = new Slot[info.ComponentTypes.Length];
        _pools = new Stack<Slot>?[info.ComponentTypes.Length];
        for (var index = 0; index < _pools.Length; index++)
            _pools[index] = info.Flags.Contains(index) ? null : new Stack<Slot>();
    }

    public ContextInfo Info { get; }

    public string Name => Info.Name;

    /// <summary>The number of entities.</summary>
    public abstract int Count { get; }

    protected int NextCreationIndex { get; set; }

    public abstract void DestroyAllEntities();

    public void ResetCreationIndex() => NextCreationIndex = 0;

    /// <summary>Destroys all entities and counts the next ones from 0 again.</summary>
    public void Reset()
    {
        DestroyAllEntities();
        ResetCreationIndex();
    }

    /// <summary>
    /// Prepares what so many entities with all components need, so that play allocates little. No entity is created, which
    /// would change the order of the later ones.
    /// </summary>
    public void WarmUp(int entities)
    {
        while (_freeSlots.Count < entities)
            _freeSlots.Push(new Slot[_noComponents.Length]);
        for (var index = 0; index < _pools.Length; index++)
            while (_pools[index] is { } pool && pool.Count < entities)
                pool.Push(new Slot(NewComponent(index)));
    }

    public void AddEntityIndex(IEntityIndex index)
    {
        if (_indexes.Exists(other => other.Name == index.Name))
            throw new EntityException($"The {Name} context already has an index named {index.Name}.", "Add each index once.");
        _indexes.Add(index);
    }

    public IEntityIndex GetEntityIndex(string name)
    {
        foreach (var index in _indexes)
            if (index.Name == name)
                return index;
        throw new EntityException($"The {Name} context has no index named {name}.", "Mark the component's member with [EntityIndex].");
    }

    public override string ToString() => Name;

    internal IComponent CreateComponent(int index) =>
        _pools[index] is { } pool && pool.TryPop(out var slot) ? slot.Component! : NewComponent(index);

    internal void BeginChange() => _changes++;

    /// <param name="discarded">Serves again once the outermost change is through, since listeners may still read it.</param>
    internal void EndChange(int index, IComponent? discarded)
    {
        if (discarded is not null && _pools[index] is { } pool)
        {
            if (_changes == 1)
                pool.Push(new Slot(discarded));
            else
                _waiting.Add((pool, new Slot(discarded)));
        }

        if (--_changes > 0 || _waiting.Count == 0)
            return;
        foreach (var (itsPool, component) in _waiting)
            itsPool.Push(component);
        _waiting.Clear();
    }

    internal abstract void OnComponentAdded(Entity entity, int index, IComponent component);

    internal abstract void OnComponentReplaced(Entity entity, int index, IComponent previous, IComponent current);

    internal abstract void OnComponentRemoved(Entity entity, int index, IComponent component);

    internal abstract void Destroy(Entity entity);

    private protected void Start(Entity entity) => entity.Start(this, NextCreationIndex++,
        _freeSlots.TryPop(out var slots) ? slots : new Slot[_noComponents.Length]);

    private protected void End(Entity entity)
    {
        _freeSlots.Push(entity.End(_noComponents, out var failure));
        if (failure is not null)
            ExceptionDispatchInfo.Throw(failure);
    }

    private IComponent NewComponent(int index) => (IComponent)Activator.CreateInstance(Info.ComponentTypes[index])!;
}
