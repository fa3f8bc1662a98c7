namespace Engine;

/// <summary>A set of root objects that come and go together.</summary>
public sealed class Scene(string name)
{
    public string Name { get; } = name;

    internal List<SceneObject> Roots { get; } = [];

    public ChildList RootObjects => new(Roots);
}

/// <summary>The loaded scenes. Several live at once; objects of <see cref="Persistent"/> outlive them all.</summary>
public sealed class Scenes
{
    private readonly List<Scene> _loaded;

    internal Scenes()
    {
        _loaded = [Persistent];
        Current = Persistent;
    }

    public Scene Persistent { get; } = new("Persistent");

    /// <summary>New root objects stand here.</summary>
    public Scene Current { get; set; }

    public IReadOnlyList<Scene> Loaded => _loaded;

    public Scene Create(string name)
    {
        var scene = new Scene(name);
        _loaded.Add(scene);
        return scene;
    }

    /// <summary>Over all loaded scenes, the first component of a class or interface.</summary>
    public T? Find<T>(bool inactive = false) where T : class
    {
        foreach (var scene in _loaded)
        {
            foreach (var root in scene.Roots)
            {
                if ((inactive || root.ActiveInTree) && root.GetInChildren<T>(inactive) is { } found)
                    return found;
            }
        }
        return null;
    }
}
