namespace Engine;

/// <summary>What was destroyed and waits for the end of the frame to be taken down.</summary>
internal sealed class Graveyard
{
    private readonly List<SceneObject> _objects = [];
    private readonly List<Component> _components = [];
    private readonly List<(SceneObject Object, double Time)> _later = [];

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
    }
}
