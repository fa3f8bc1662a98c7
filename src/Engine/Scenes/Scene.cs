namespace Engine;

/// <summary>A set of root objects that come and go together.</summary>
public sealed class Scene(string name)
{
    public string Name { get; } = name;

    /// <summary>False from the moment it is unloaded.</summary>
    public bool IsLoaded { get; internal set; } = true;

    internal List<SceneObject> Roots { get; } = [];

    public ChildList RootObjects => new(Roots);
}

/// <summary>A scene on its way in or out. Routines can wait for it.</summary>
public sealed class SceneRequest : IAwaited
{
    private readonly Action<Scene?>? _whenDone;

    internal SceneRequest(Action<Scene?>? whenDone) => _whenDone = whenDone;

    /// <summary>From 0 to 1.</summary>
    public float Progress { get; internal set; }

    public bool IsDone { get; private set; }

    /// <summary>Null until it is there, and where there is no such scene.</summary>
    public Scene? Scene { get; internal set; }

    internal void Complete()
    {
        Progress = 1;
        IsDone = true;
        _whenDone?.Invoke(Scene);
    }
}
