namespace Entities;

/// <summary>Finds the entities of a group by a key that one of their components holds.</summary>
public sealed class EntityIndex<TEntity, TKey> : IEntityIndex where TEntity : Entity, new() where TKey : notnull
{
    private readonly Dictionary<TKey, EntitySet<TEntity>> _entities = [];

    /// <param name="getKey">Reads the key out of the group's component. The component must not be edited, only replaced.</param>
    public EntityIndex(string name, Group<TEntity> group, Func<IComponent, TKey> getKey)
    {
        Name = name;
        var slot = group.Matcher.Indices.Single();
        foreach (var entity in group)
            GetEntities(getKey(entity.GetComponent(slot))).Add(entity);
        group.EntityRemoved += (_, entity, _, component) => GetEntities(getKey(component)).Remove(entity);
        group.EntityAdded += (_, entity, _, component) => GetEntities(getKey(component)).Add(entity);
    }

    public string Name { get; }

    /// <summary>The entities with this key: a living set that follows every change, empty when there are none.</summary>
    public EntitySet<TEntity> GetEntities(TKey key)
    {
        if (!_entities.TryGetValue(key, out var found))
            _entities.Add(key, found = new EntitySet<TEntity>());
        return found;
    }
}

public interface IEntityIndex
{
    string Name { get; }
}
