namespace Engine;

/// <summary>What was destroyed and waits for the end of the frame to be taken down.</summary>
internal sealed class Graveyard
{
    private readonly List<SceneObject> _objects = [];
    private readonly List<Component> _components = [];
    private readonly Queue<Action> _afterwards = new();
    private readonly List<(SceneObject Object, double Time)> _later = [];

    /// <summary>Runs after the next sweep.</summary>
    public void Afterwards(Action action) => _afterwards.Enqueue(action);

    public void Add(SceneObject sceneObject) => _objects.Add(sceneObject);

    public void Add(SceneObject sceneObject, float afterSeconds) => _later.Add((sceneObject, Time.Now + afterSeconds));

    public void Add(Component component) => _components.Add(component);

    public void Empty()
    {
        for (int i = _later.Count - 1; i >= 0; i--)
        {
            if (_later[i].Time > Time.Now)
                continue;
            _later[i].Object.Destroy();
            _later.RemoveAt(i);
        }
        // Taking down one can destroy others, which then go in the same sweep.
        for (int i = 0; i < _components.Count; i++)
            _components[i].Bury();
        _components.Clear();
        for (int i = 0; i < _objects.Count; i++)
            _objects[i].Bury();
        _objects.Clear();
        for (int count = _afterwards.Count; count > 0; count--)
            EngineLog.Guard(_afterwards.Dequeue());
    }
}
