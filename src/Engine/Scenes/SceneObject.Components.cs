/*
 * Adds, removes and finds the components of an object, and calls their methods by name. Adding
 * brings in missing required components first, then attaches the new one and refreshes it; copying
 * an object uses the attaching step alone, so nothing is refreshed while the copy is being filled.
 * Searches go through the components in the order they were added, and an object comes before its
 * children.
 */
using System.Reflection;

namespace Engine;

public sealed partial class SceneObject
{
    public T Add<T>() where T : Component, new() => (T)Add(new T());

    public Component Add(Type type) => Add((Component)Activator.CreateInstance(type, nonPublic: true)!);

    private Component Add(Component component)
    {
        // A required type is met by a subclass too. Missing ones go through Add themselves, so
        // their own requirements come in before them.
        foreach (var required in component.Kind.Required)
        {
            if (!_components.Exists(required.IsInstanceOfType))
                Add(required);
        }
        Attach(component);
        component.Refresh();
        return component;
    }

    private void Attach(Component component)
    {
        component.Owner = this;
        // On a destroyed object the component gets its owner but never enters the list, so the
        // caller receives one that already counts as destroyed.
        if (IsDestroyed)
        {
            component.MarkDestroyed();
            return;
        }
        _components.Add(component);
        component.Attached();
        Area?.ForgetRole();
    }

    /// <summary>
    /// Copies attach their components in the same order, so this index also finds the counterpart
    /// in a copy.
    /// </summary>
    internal int IndexOf(Component component) => _components.IndexOf(component);

    internal void Remove(Component component, bool bury = true)
    {
        // A component no longer in the list is left alone, so a second call does not bury it
        // again.
        if (!_components.Remove(component))
            return;
        component.MarkDestroyed();
        Area?.ForgetRole();
        if (bury)
            Game.Current.Graveyard.Add(component);
    }

    /// <summary>The first component of a class or interface.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in _components)
        {
            if (component is T found)
                return found;
        }
        return null;
    }

    public object? Get(Type type) => _components.Find(type.IsInstanceOfType);

    /// <summary>On this object, then depth-first below it; inactive ones count.</summary>
    internal object? GetInChildren(Type type)
    {
        if (Get(type) is { } own)
            return own;
        foreach (var child in _children)
        {
            if (child.GetInChildren(type) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>
    /// An existing subclass of T is enough; nothing is added then.
    /// </summary>
    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>On this object, then depth-first below it.</summary>
    public T? GetInChildren<T>(bool inactive = false) where T : class
    {
        if (!inactive && !ActiveInTree)
            return null;
        if (Get<T>() is { } own)
            return own;
        foreach (var child in _children)
        {
            if ((inactive || child.Active) && child.GetInChildren<T>(inactive) is { } found)
                return found;
        }
        return null;
    }

    public T? GetInParents<T>() where T : class
    {
        // The search begins with this object itself, and inactive objects count.
        for (var o = this; o is not null; o = o.Parent)
        {
            if (o.Get<T>() is { } found)
                return found;
        }
        return null;
    }

    public List<T> GetAll<T>() where T : class => [.. _components.OfType<T>()];

    public List<T> GetAllInChildren<T>(bool inactive = false) where T : class
    {
        var found = new List<T>();
        CollectInChildren(found, inactive);
        return found;
    }

    internal void CollectInChildren<T>(List<T> found, bool inactive) where T : class
    {
        // An inactive object ends the search for its whole branch, since nothing below it can be
        // active in the tree.
        if (!inactive && !ActiveInTree)
            return;
        foreach (var component in _components)
        {
            if (component is T match)
                found.Add(match);
        }
        foreach (var child in _children)
            child.CollectInChildren(found, inactive);
    }

    /// <summary>Calls the method of this name on all components that have one, whatever its visibility.</summary>
    public void Send(string method, object? argument = null)
    {
        // The called methods may add or remove components, which would break a loop over the list
        // itself. One removed on the way still gets its call.
        foreach (var component in _components.ToArray())
        {
            if (component.Kind.FindMethod(method) is not { } found)
                continue;
            // A method without parameters is called without the argument; any other gets exactly
            // one, even if it is null.
            object?[]? arguments = found.GetParameters().Length == 0 ? null : [argument];
            // Without this flag, reflection would wrap an exception of the method in a
            // TargetInvocationException and hide the real one from Guard.
            EngineLog.Guard(() => found.Invoke(component, BindingFlags.DoNotWrapExceptions, null, arguments, null));
        }
    }
}
