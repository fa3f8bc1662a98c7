namespace Engine;

/// <summary>The loaded scenes. Several live at once; objects of <see cref="Persistent"/> outlive them all.</summary>
public sealed class Scenes
{
    private readonly List<Scene> _loaded;

    internal Scenes()
    {
        _loaded = [Persistent];
        Current = Persistent;
    }

    /// <summary>All objects of a scene have been created; none has started yet.</summary>
    public event Action<Scene>? Opened;

    /// <summary>All objects of a scene are gone.</summary>
    public event Action<Scene>? Closed;

    public Scene Persistent { get; } = new("Persistent");

    /// <summary>New root objects stand here.</summary>
    public Scene Current { get; set; }

    public IReadOnlyList<Scene> Loaded => _loaded;

    public Scene? Get(string name)
    {
        // Asked in every frame, so it allocates nothing.
        foreach (var scene in _loaded)
        {
            if (scene.Name.Equals(name, StringComparison.OrdinalIgnoreCase))
                return scene;
        }
        return null;
    }

    /// <summary>An empty scene. Whoever has filled it calls <see cref="TellOpened"/>.</summary>
    public Scene Create(string name)
    {
        var scene = new Scene(name);
        _loaded.Add(scene);
        return scene;
    }

    public void TellOpened(Scene scene) => Tell(Opened, scene);

    /// <summary>There is such a scene.</summary>
    public bool CanLoad(string name) => FindTemplate(name) is not null;

    /// <summary>
    /// Adds the scene "scenes/NAME" to those that are there, from the open packages or the built-in files. It comes within
    /// the next frames, never inside this call; the notice follows when all its objects have been created.
    /// </summary>
    public SceneRequest Load(string name, Action<Scene?>? whenDone = null)
    {
        var request = new SceneRequest(whenDone);
        MainThread.Post(() =>
        {
            if (FindTemplate(name) is not { } template)
            {
                EngineLog.Error($"There is no scene '{name}'");
                request.Complete();
                return;
            }
            request.Progress = 0.5f;
            MainThread.Post(() =>
            {
                request.Scene = Create(name);
                SceneObject.CopyAll(template.Roots, request.Scene);
                TellOpened(request.Scene);
                request.Complete();
            });
        });
        return request;
    }

    /// <summary>Its objects count as absent at once and are taken down at the end of the frame; the notice comes after that.</summary>
    public SceneRequest Unload(Scene scene, Action<Scene?>? whenDone = null)
    {
        var request = new SceneRequest(whenDone) { Scene = scene };
        if (scene != Persistent)
            Remove(scene);
        Game.Current.Graveyard.Afterwards(() =>
        {
            Tell(Closed, scene);
            request.Complete();
        });
        return request;
    }

    /// <summary>The object outlives the scene that it stands in.</summary>
    public void Keep(SceneObject root)
    {
        root.SetParent(null, keepWorld: true);
        root.Scene = Persistent;
    }

    /// <summary>Makes an object for this component that outlives all scenes.</summary>
    public T Keep<T>(string name) where T : Component, new()
    {
        var owner = new SceneObject(name);
        Keep(owner);
        return owner.Add<T>();
    }

    /// <summary>The first object with this name or path "a/b" in any loaded scene; inactive ones count.</summary>
    public SceneObject? Find(string path)
    {
        int slash = path.IndexOf('/');
        string name = slash < 0 ? path : path[..slash];
        foreach (var scene in _loaded)
        {
            foreach (var root in scene.Roots)
            {
                if (root.Name == name && (slash < 0 ? root : root.Find(path[(slash + 1)..])) is { } found)
                    return found;
            }
        }
        foreach (var scene in _loaded)
        {
            foreach (var root in scene.Roots)
            {
                if (root.Find(path) is { } found)
                    return found;
            }
        }
        return null;
    }

    /// <summary>Over all loaded scenes, the first component of a class or interface.</summary>
    public T? Find<T>(bool inactive = false) where T : class
    {
        foreach (var scene in _loaded)
        {
            foreach (var root in scene.Roots)
            {
                if (root.GetInChildren<T>(inactive) is { } found)
                    return found;
            }
        }
        return null;
    }

    /// <summary>Over all loaded scenes, every component of a class or interface.</summary>
    public List<T> FindAll<T>(bool inactive = false) where T : class
    {
        var found = new List<T>();
        foreach (var scene in _loaded)
        {
            foreach (var root in scene.Roots)
                root.CollectInChildren(found, inactive);
        }
        return found;
    }

    private static SceneTemplate? FindTemplate(string name) => Assets.Resolve(typeof(SceneTemplate), $"scenes/{name}", null) as SceneTemplate;

    internal void Clear()
    {
        for (int i = _loaded.Count - 1; i >= 0; i--)
            Remove(_loaded[i]);
    }

    private void Remove(Scene scene)
    {
        scene.IsLoaded = false;
        _loaded.Remove(scene);
        if (Current == scene)
            Current = Persistent;
        for (int i = scene.Roots.Count - 1; i >= 0; i--)
            scene.Roots[i].Destroy();
    }

    private static void Tell(Action<Scene>? listeners, Scene scene)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            EngineLog.Guard((listener, scene), static call => call.listener(call.scene));
    }
}
