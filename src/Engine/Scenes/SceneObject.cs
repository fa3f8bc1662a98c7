namespace Engine;

/// <summary>
/// A named object in the tree of a scene, with a place in the world and components. It is live while its root stands
/// in a scene; originals of templates stand in none and never run.
/// </summary>
public sealed partial class SceneObject : IMortal
{
    private readonly List<SceneObject> _children = [];
    private readonly List<Component> _components = [];
    private bool _active = true;

    /// <summary>A new object in the current scene, or below a parent.</summary>
    public SceneObject(string name, SceneObject? parent = null)
    {
        Name = name;
        if (parent is not null)
            SetParent(parent);
        else
            Scene = Game.Current.Scenes.Current;
        RefreshActive();
    }

    private SceneObject(string name) => Name = name;

    /// <summary>An original to copy from. Nothing of it ever runs.</summary>
    public static SceneObject CreateOriginal(string name) => new(name);

    public string Name { get; set; }

    [Authored]
    public string Tag { get; set; } = "";

    /// <summary>The named layer that cameras and touches can leave out. See <see cref="Layers"/>.</summary>
    public int Layer { get; set; }

    [Authored("layer")]
    private string LayerName
    {
        get => Layers.NameOf(Layer);
        set => Layer = Layers.Of(value);
    }

    [AlwaysAlive]
    public SceneObject? Parent { get; private set; }

    public SceneObject Root => Parent?.Root ?? this;

    public ChildList Children => new(_children);

    public IReadOnlyList<Component> Components => _components;

    /// <summary>The scene whose root this is. Children ask their root.</summary>
    public Scene? Scene
    {
        get => Parent is null ? field : Parent.Scene;
        internal set
        {
            if (Parent is not null || field == value)
                return;
            field?.Roots.Remove(this);
            field = value;
            value?.Roots.Add(this);
            RefreshActive();
        }
    }

    public bool IsDestroyed { get; private set; }

    /// <summary>The object's own switch. It runs while all switches above are on as well.</summary>
    [Authored]
    public bool Active
    {
        get => _active;
        set
        {
            if (_active == value || IsDestroyed)
                return;
            _active = value;
            RefreshActive();
            Parent?.Area?.MarkForLayout();
        }
    }

    public bool ActiveInTree { get; private set; }

    /// <summary>Place among the children of the same parent; drawing and layout follow it.</summary>
    public int Index
    {
        get => Siblings?.IndexOf(this) ?? 0;
        set
        {
            if (IsDestroyed || Siblings is not { } siblings || !siblings.Remove(this))
                return;
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            NoteChange();
        }
    }

    private List<SceneObject>? Siblings => Parent?._children ?? Scene?.Roots;

    /// <param name="keepWorld">Keep the place in the world; otherwise the local values stay as they are.</param>
    public void SetParent(SceneObject? parent, bool keepWorld = false)
    {
        if (IsDestroyed || parent == Parent)
            return;
        if (parent is not null && (parent.IsDestroyed || parent.IsBelow(this)))
        {
            EngineLog.Error($"{Path} cannot move below {parent.Path}");
            return;
        }
        var (position, rotation, scale) = keepWorld ? (Position, Rotation, WorldScale) : default;
        var scene = Scene;
        if (Parent is not null)
        {
            Parent._children.Remove(this);
            NoteChange();
        }
        else
        {
            Scene = null;
        }
        Parent = parent;
        if (parent is not null)
            parent._children.Add(this);
        else
            Scene = scene;
        MarkMoved();
        Area?.MarkStale();
        if (keepWorld)
        {
            WorldScale = scale;
            Rotation = rotation;
            Position = position;
        }
        NoteChange();
        RefreshActive();
    }

    /// <summary>Comes last among its parent's children: among the interface it lies over them.</summary>
    public void PlaceLast()
    {
        if (Parent is not { _children: var siblings } || siblings[^1] == this)
            return;
        siblings.Remove(this);
        siblings.Add(this);
        NoteChange();
    }

    public bool IsBelow(SceneObject ancestor)
    {
        for (var o = this; o is not null; o = o.Parent)
        {
            if (o == ancestor)
                return true;
        }
        return false;
    }

    /// <summary>Names from the root down, "Canvas/Panel/Title".</summary>
    public string Path => Parent is null ? Name : $"{Parent.Path}/{Name}";

    /// <summary>The direct child with this name, else the first one further below; "a/b" goes from child to child. Inactive ones count.</summary>
    public SceneObject? Find(string path)
    {
        int slash = path.IndexOf('/');
        if (slash >= 0)
            return FindChild(path[..slash])?.Find(path[(slash + 1)..]);
        if (FindChild(path) is { } direct)
            return direct;
        foreach (var child in _children)
        {
            if (child.Find(path) is { } found)
                return found;
        }
        return null;
    }

    private SceneObject? FindChild(string name)
    {
        foreach (var child in _children)
        {
            if (child.Name == name)
                return child;
        }
        return null;
    }

    /// <summary>Takes effect at the end of the frame; from now on the object and all below it count as absent.</summary>
    public void Destroy()
    {
        if (IsDestroyed)
            return;
        Detach();
        MarkDestroyed();
        Game.Current.Graveyard.Add(this);
    }

    public void Destroy(float afterSeconds) => Game.Current.Graveyard.Add(this, afterSeconds);

    public void DestroyChildren()
    {
        for (int i = _children.Count - 1; i >= 0; i--)
            _children[i].Destroy();
    }

    private void Detach()
    {
        Siblings?.Remove(this);
        NoteChange();
    }

    /// <summary>The parent has other children now, or has them in another order.</summary>
    private void NoteChange()
    {
        Game.Current.NoteTreeChange();
        Parent?.Area?.MarkForLayout();
    }

    private void MarkDestroyed()
    {
        IsDestroyed = true;
        foreach (var component in _components)
            component.MarkDestroyed();
        foreach (var child in _children)
            child.MarkDestroyed();
    }

    internal void Bury()
    {
        ActiveInTree = false;
        for (int i = 0; i < _components.Count; i++)
            _components[i].Bury();
        for (int i = 0; i < _children.Count; i++)
            _children[i].Bury();
    }

    private void RefreshActive()
    {
        bool active = _active && !IsDestroyed && (Parent?.ActiveInTree ?? Scene is not null);
        if (active == ActiveInTree)
            return;
        ActiveInTree = active;
        Game.Current.NoteTreeChange();
        for (int i = 0; i < _components.Count && ActiveInTree == active; i++)
            _components[i].Refresh();
        for (int i = 0; i < _children.Count && ActiveInTree == active; i++)
            _children[i].RefreshActive();
    }

    public override string ToString() => Name;
}
