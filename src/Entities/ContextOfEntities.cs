namespace Entities;

/// <summary>Makes and holds the entities of one kind, and keeps groups of them.</summary>
public abstract class Context<TEntity>(ContextInfo info) : Context(info) where TEntity : Entity, new()
{
    private readonly EntitySet<TEntity> _entities = new();
    private readonly Dictionary<Matcher<TEntity>, Group<TEntity>> _groups = [];
    private readonly List<Group<TEntity>>?[] _groupsOfSlot = new List<Group<TEntity>>?[info.ComponentTypes.Length];

    public override int Count => _entities.Count;

    /// <summary>All entities. A walk goes over those that were there when it began.</summary>
    public EntitySet<TEntity> Entities => _entities;

    public TEntity CreateEntity()
    {
        var entity = new TEntity();
        Start(entity);
        _entities.Add(entity);
        return entity;
    }

    /// <summary>The entities of this moment, in an array of the caller's own.</summary>
    public TEntity[] GetEntities() => [.. _entities];

    /// <summary>The entities that match at this moment, in an array of the caller's own.</summary>
    public TEntity[] GetEntities(Matcher<TEntity> matcher) => GetGroup(matcher).GetEntities();

    /// <summary>The same group for equal matchers.</summary>
    public Group<TEntity> GetGroup(Matcher<TEntity> matcher)
    {
        if (_groups.TryGetValue(matcher, out var group))
            return group;
        if (!matcher.AsksForPresence)
            throw new EntityException($"{matcher} names no component that entities should have.", "Add AllOf(…) or AnyOf(…).");

        group = new Group<TEntity>(matcher);
        foreach (var entity in _entities)
            group.Update(entity);
        _groups.Add(matcher, group);
        foreach (var index in matcher.Indices)
            (_groupsOfSlot[index] ??= []).Add(group);
        return group;
    }

    /// <summary>A collector that takes an entity whenever one of the triggers fires.</summary>
    public Collector<TEntity> CreateCollector(params ReadOnlySpan<Trigger<TEntity>> triggers) => new(this, triggers);

    public override void DestroyAllEntities()
    {
        foreach (var entity in _entities)
            if (entity.IsEnabled)
                entity.Destroy();
    }

    /// <summary>The one entity that holds a unique component, or null.</summary>
    protected TEntity? GetHolder(Matcher<TEntity> component) => GetGroup(component).GetSingleEntity();

    /// <summary>The entity that holds a unique component, which must exist.</summary>
    protected TEntity RequireHolder(Matcher<TEntity> component) => GetHolder(component)
        ?? throw new EntityException($"{Name} has no entity with {component}.", "Ask first whether the context has it.");

    /// <summary>An entity for a unique component that no entity may hold yet.</summary>
    protected TEntity CreateHolder(Matcher<TEntity> component, int index)
    {
        if (GetHolder(component) is null)
            return CreateEntity();

        var name = Info.ComponentNames[index];
        throw new EntityException(
            $"Could not set {name}!\n{Name} already has an entity with {Info.ComponentTypes[index].FullName}!",
            $"You should check if the context already has a {char.ToLowerInvariant(name[0])}{name[1..]}Entity before setting it or use context.Replace{name}().");
    }

    internal override void OnComponentAdded(Entity entity, int index, IComponent component) => UpdateGroups((TEntity)entity, index, component);

    internal override void OnComponentRemoved(Entity entity, int index, IComponent component) => UpdateGroups((TEntity)entity, index, component);

    internal override void OnComponentReplaced(Entity entity, int index, IComponent previous, IComponent current)
    {
        if (_groupsOfSlot[index] is not { } concerned)
            return;
        var changed = (TEntity)entity;
        var count = concerned.Count;
        for (var i = 0; i < count; i++)
            concerned[i].TellReplaced(changed, index, previous, current);
    }

    internal override void Destroy(Entity entity)
    {
        _entities.Remove((TEntity)entity);
        End(entity);
    }

    /// <summary>Brings all groups up to date before the first listener hears of the change.</summary>
    private void UpdateGroups(TEntity entity, int index, IComponent component)
    {
        if (_groupsOfSlot[index] is not { } concerned)
            return;

        Span<GroupEvent?> changes = stackalloc GroupEvent?[concerned.Count];
        for (var i = 0; i < changes.Length; i++)
            changes[i] = concerned[i].Update(entity);
        for (var i = 0; i < changes.Length; i++)
            if (changes[i] is { } change)
                concerned[i].Tell(change, entity, index, component);
    }
}
