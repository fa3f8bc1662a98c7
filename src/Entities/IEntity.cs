namespace Entities;

public delegate void ComponentChanged(IEntity entity, int index, IComponent component);

public delegate void ComponentReplaced(IEntity entity, int index, IComponent previous, IComponent current);

/// <summary>An entity of any context, its components addressed by slot.</summary>
public interface IEntity
{
    event ComponentChanged? ComponentAdded;
    event ComponentReplaced? ComponentReplaced;
    event ComponentChanged? ComponentRemoved;

    /// <summary>Counts up from 0 over the entities of a context.</summary>
    int CreationIndex { get; }

    /// <summary>False once the entity is destroyed. References to it stay valid, but it has no components any more.</summary>
    bool IsEnabled { get; }

    /// <summary>The number of slots.</summary>
    int TotalComponents { get; }

    bool HasComponent(int index);

    IComponent GetComponent(int index);

    /// <summary>A component for the slot, out of the pool when there is one: its members may still hold old values.</summary>
    IComponent CreateComponent(int index);

    void AddComponent(int index, IComponent component);

    /// <summary>Counts as a change even when the component is the one already there.</summary>
    void ReplaceComponent(int index, IComponent component);

    void RemoveComponent(int index);

    void Destroy();
}
