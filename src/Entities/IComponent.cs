namespace Entities;

/// <summary>
/// A piece of data that entities carry. A class without members is a flag: only its presence counts, and all entities
/// share one instance. Mark the class with the attributes of its contexts, and its typed accessors are generated.
/// </summary>
public interface IComponent;

/// <summary>Base of the attributes that put a component class into a context.</summary>
[AttributeUsage(AttributeTargets.Class)]
public abstract class ContextAttribute(string contextName) : Attribute
{
    public string ContextName { get; } = contextName;
}

/// <summary>At most one entity of a context holds the component, and the context itself gives access to it.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class UniqueAttribute : Attribute;

/// <summary>Entities can be looked up by this member of their component.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class EntityIndexAttribute : Attribute;
