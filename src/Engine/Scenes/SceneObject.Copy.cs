namespace Engine;

public sealed partial class SceneObject
{
    /// <summary>The counterpart in the copy that is being made right now.</summary>
    [AlwaysAlive]
    internal SceneObject? Twin { get; private set; }

    /// <summary>
    /// A deep copy below a parent, or at the root of the current scene. It has the authored values as they are now, but no
    /// private state and no listeners added by code. What is active in it has been created and enabled when this returns.
    /// </summary>
    public SceneObject Copy(SceneObject? parent = null) => Copy(parent, parent is null ? Game.Current.Scenes.Current : null);

    /// <summary>A copy that stands in no scene and never runs.</summary>
    internal SceneObject CopyAsOriginal() => Copy(null, null);

    /// <summary>Copies several originals that may refer to each other. None of them runs before all stand in the scene.</summary>
    internal static void CopyAll(IReadOnlyList<SceneObject> originals, Scene scene)
    {
        foreach (var copy in CloneAll([.. originals]))
            copy.Scene = scene;
    }

    private SceneObject Copy(SceneObject? parent, Scene? scene)
    {
        var copy = CloneAll([this])[0];
        if (parent is not null)
            copy.SetParent(parent);
        else
            copy.Scene = scene;
        return copy;
    }

    private static SceneObject[] CloneAll(ReadOnlySpan<SceneObject> originals)
    {
        var copies = new SceneObject[originals.Length];
        for (int i = 0; i < copies.Length; i++)
            copies[i] = originals[i].Clone();
        try
        {
            foreach (var original in originals)
                original.FillClones();
        }
        finally
        {
            foreach (var original in originals)
                original.ForgetClones();
        }
        return copies;
    }

    private SceneObject Clone()
    {
        var copy = new SceneObject(Name)
        {
            Tag = Tag,
            Layer = Layer,
            _active = _active,
            _localPosition = _localPosition,
            _localRotation = _localRotation,
            _localScale = _localScale,
        };
        Twin = copy;
        copy._components.Capacity = _components.Count;
        foreach (var component in _components)
        {
            component.Twin = (Component)Activator.CreateInstance(component.GetType(), nonPublic: true)!;
            copy.Attach(component.Twin);
        }
        copy._children.Capacity = _children.Count;
        foreach (var child in _children)
        {
            var twin = child.Clone();
            twin.Parent = copy;
            copy._children.Add(twin);
        }
        return copy;
    }

    private void FillClones()
    {
        foreach (var component in _components)
            component.Kind.Members.Copy(component, component.Twin!);
        foreach (var child in _children)
            child.FillClones();
    }

    private void ForgetClones()
    {
        Twin = null;
        foreach (var component in _components)
            component.Twin = null;
        foreach (var child in _children)
            child.ForgetClones();
    }
}

public static class ComponentCopy
{
    /// <summary>Copies the component's object with everything below it and returns the component's counterpart.</summary>
    public static T Copy<T>(this T component, SceneObject? parent = null) where T : Component
    {
        int index = component.Owner.IndexOf(component);
        return (T)component.Owner.Copy(parent).Components[index];
    }
}
