namespace Entities;

/// <summary>
/// Base of the generated entity classes. Entities are made by their context and never used again after their end, so
/// whoever still holds a destroyed one can ask it, and never meets another entity in its place.
/// </summary>
public abstract class Entity : IEntity
{
    private Context _context = null!;
    private Slot[] _components = [];

    public event ComponentChanged? ComponentAdded;
    public event ComponentReplaced? ComponentReplaced;
    public event ComponentChanged? ComponentRemoved;

    public int CreationIndex { get; private set; }

    public bool IsEnabled { get; private set; }

    public int TotalComponents => _components.Length;

    public bool HasComponent(int index) => _components[index].Component is not null;

    public IComponent GetComponent(int index) => _components[index].Component ?? throw Wrong(index, "read", "it does not have it");

    public IComponent CreateComponent(int index) => _context.CreateComponent(index);

    public void AddComponent(int index, IComponent component)
    {
        if (!IsEnabled)
            throw Wrong(index, "add", "it is destroyed");
        if (_components[index].Component is not null)
            throw Wrong(index, "add", "it already has it");

        _components[index].Component = component;
        _context.BeginChange();
        try
        {
            _context.OnComponentAdded(this, index, component);
            ComponentAdded?.Invoke(this, index, component);
        }
        finally
        {
            _context.EndChange(index, null);
        }
    }

    public void ReplaceComponent(int index, IComponent component)
    {
        if (_components[index].Component is not { } previous)
        {
            AddComponent(index, component);
            return;
        }

        if (!IsEnabled)
            throw Wrong(index, "replace", "it is destroyed");

        _components[index].Component = component;
        _context.BeginChange();
        try
        {
            _context.OnComponentReplaced(this, index, previous, component);
            ComponentReplaced?.Invoke(this, index, previous, component);
        }
        finally
        {
            _context.EndChange(index, previous == component ? null : previous);
        }
    }

    public void RemoveComponent(int index)
    {
        if (_components[index].Component is not { } previous)
            throw Wrong(index, "remove", "it does not have it");

        _components[index].Component = null;
        _context.BeginChange();
        try
        {
            _context.OnComponentRemoved(this, index, previous);
            ComponentRemoved?.Invoke(this, index, previous);
        }
        finally
        {
            _context.EndChange(index, previous);
        }
    }

    public void Destroy()
    {
        if (!IsEnabled)
            throw new EntityException($"Cannot destroy {this}: it is destroyed already.", "Ask IsEnabled first.");
        _context.Destroy(this);
    }

    /// <summary>The context's name, the creation index and what the components say of themselves.</summary>
    public override string ToString()
    {
        var texts = new List<string>();
        for (var index = 0; index < _components.Length; index++)
            if (_components[index].Component is { } component)
                texts.Add(Describe(component, _context.Info.ComponentNames[index]));
        return $"{_context?.Name}_{CreationIndex}({string.Join(", ", texts)})";
    }

    /// <summary>Adds or removes a flag; nothing happens when it is already as wanted.</summary>
    protected void SetFlag(int index, bool value, IComponent flag)
    {
        if (value == HasComponent(index))
            return;
        if (value)
            AddComponent(index, flag);
        else
            RemoveComponent(index);
    }

    internal void Start(Context owner, int creationIndex, Slot[] slots)
    {
        _context = owner;
        CreationIndex = creationIndex;
        _components = slots;
        IsEnabled = true;
    }

    /// <summary>
    /// Removes all components, telling everyone, and gives back the slots. A failing listener is reported only when the
    /// entity is out of all groups: a half-destroyed one would keep the board busy for ever.
    /// </summary>
    internal Slot[] End(Slot[] noComponents, out Exception? failure)
    {
        IsEnabled = false;
        failure = null;
        for (var index = 0; index < _components.Length; index++)
        {
            try
            {
                if (_components[index].Component is not null)
                    RemoveComponent(index);
            }
            catch (Exception exception)
            {
                failure ??= exception;
            }
        }

        ComponentAdded = null;
        ComponentReplaced = null;
        ComponentRemoved = null;
        var slots = _components;
        _components = noComponents;
        return slots;
    }

    private static string Describe(IComponent component, string name)
    {
        var text = component.ToString();
        return text is null || text == component.GetType().ToString() ? name : text;
    }

    private EntityException Wrong(int index, string action, string reason) => new(
        $"Cannot {action} {_context.Info.ComponentNames[index]} of {this}: {reason}.",
        "Ask first whether the entity is enabled and has the component.");
}
