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
    private readonly Stack<IComponent>?[] pools;
    private readonly Stack<IComponent?[]> freeSlots = new();
    private readonly IComponent?[] noComponents;
    private readonly List<IEntityIndex> indexes = [];

    private readonly List<(int Index, IComponent Component)> discarded = [];
    private int changes;

    private protected Context(ContextInfo info)
    {
        Info = info;
        noComponents = new IComponent?[info.ComponentTypes.Length];
        pools = new Stack<IComponent>?[info.ComponentTypes.Length];
        for (var index = 0; index < pools.Length; index++)
            pools[index] = info.Flags.Contains(index) ? null : new Stack<IComponent>();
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

    public void ClearComponentPools()
    {
        freeSlots.Clear();
        foreach (var pool in pools)
            pool?.Clear();
    }

    /// <summary>
    /// Prepares what so many entities with all components need, so that play allocates little. No entity is created, which
    /// would change the order of the later ones.
    /// </summary>
    public void WarmUp(int entities)
    {
        while (freeSlots.Count < entities)
            freeSlots.Push(new IComponent?[noComponents.Length]);
        for (var index = 0; index < pools.Length; index++)
            while (pools[index] is { } pool && pool.Count < entities)
                pool.Push(NewComponent(index));
    }

    public void AddEntityIndex(IEntityIndex index)
    {
        if (indexes.Exists(other => other.Name == index.Name))
            throw new EntityException($"The {Name} context already has an index named {index.Name}.", "Add each index once.");
        indexes.Add(index);
    }

    public IEntityIndex GetEntityIndex(string name)
    {
        foreach (var index in indexes)
            if (index.Name == name)
                return index;
        throw new EntityException($"The {Name} context has no index named {name}.", "Mark the component's member with [EntityIndex].");
    }

    public override string ToString() => Name;

    internal IComponent CreateComponent(int index) =>
        pools[index] is { } pool && pool.TryPop(out var component) ? component : NewComponent(index);

    internal T CreateComponent<T>(int index) where T : class, IComponent, new() =>
        pools[index] is { } pool && pool.TryPop(out var component) ? (T)component : new T();

    /// <summary>Listeners may still read the old component: it serves again once the outermost change is through.</summary>
    internal void BeginChange() => changes++;

    internal void Discard(int index, IComponent component) => discarded.Add((index, component));

    internal void EndChange()
    {
        if (--changes > 0)
            return;
        foreach (var (index, component) in discarded)
            pools[index]?.Push(component);
        discarded.Clear();
    }

    internal abstract void OnComponentAdded(Entity entity, int index, IComponent component);

    internal abstract void OnComponentReplaced(Entity entity, int index, IComponent previous, IComponent current);

    internal abstract void OnComponentRemoved(Entity entity, int index, IComponent component);

    internal abstract void Destroy(Entity entity);

    private protected void Start(Entity entity) => entity.Start(this, NextCreationIndex++,
        freeSlots.TryPop(out var slots) ? slots : new IComponent?[noComponents.Length]);

    private protected void End(Entity entity)
    {
        freeSlots.Push(entity.End(noComponents, out var failure));
        if (failure is not null)
            ExceptionDispatchInfo.Throw(failure);
    }

    private IComponent NewComponent(int index) => (IComponent)Activator.CreateInstance(Info.ComponentTypes[index])!;
}
