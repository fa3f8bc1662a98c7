namespace UI.Drop;

/// <summary>All things that fly over the locations. It stands at the world's origin for the whole run.</summary>
public sealed class DropPool : MBSingleton<DropPool>
{
    private const string DropTemplate = "Location/Drop";
    private const string AnimatedDropTemplate = "Location/AnimatedDrop";
    private const int poolSize = 50;

    private readonly List<DropItem> _pool = [];
    private AnimatedDropItem? _animatedDrop;

    /// <summary>Null while as many fly as there can be.</summary>
    public DropItem? GetObject()
    {
        if (_pool.Find(static drop => !drop.Owner.Active) is { } free)
            return free;
        if (_pool.Count >= poolSize)
            return null;
        var drop = Assets.Get<SceneObject>(DropTemplate)!.Copy(Owner).Get<DropItem>()!;
        _pool.Add(drop);
        return drop;
    }

    public AnimatedDropItem GetAnimatedObject() =>
        _animatedDrop.Alive() ?? (_animatedDrop = Assets.Get<SceneObject>(AnimatedDropTemplate)!.Copy(Owner).Get<AnimatedDropItem>()!);

    /// <summary>All fly to their counters now.</summary>
    public void ClearAll()
    {
        foreach (var drop in _pool.Where(static drop => drop.Owner.Active))
            drop.ForceMoving();
    }

    /// <summary>All have arrived.</summary>
    public void FinishAll()
    {
        foreach (var drop in _pool.Where(static drop => drop.Owner.Active))
            drop.ForceFinish();
    }

    protected override void OnCreated() => InterfaceNeighbours.Course.StartLoad += OnSceneLeft;

    protected override void OnDestroyed() => InterfaceNeighbours.Course.StartLoad -= OnSceneLeft;

    private void OnSceneLeft(string location) => FinishAll();
}
