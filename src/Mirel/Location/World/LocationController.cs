using Kernova.Utils.Math;
using Mirel.Location.Config;
using Mirel.Location.Drawables;

namespace Mirel.Location;

/// <summary>
/// A loaded location: its config and its living objects. The component stands on the scene object <see cref="GO_NAME"/>, at the
/// world's origin.
/// </summary>
public sealed class LocationController : Component
{
    public const string GO_NAME = "Location Controller";

    private List<LocationObjectSerialized> _objectTokens = [];

    /// <summary>The location that the player is in; null when there is none.</summary>
    [AlwaysAlive]
    public static LocationController? Current { get => field.Alive(); private set; }

    public LocationObjectsList Objects { get; } = [];

    public LocationAvatarController Avatar { get; private set; } = null!;

    /// <summary>Hears of taps.</summary>
    public LocationInteractor Interactor { get; private set; } = null!;

    public LocationCellBlocks CellBlocks { get; private set; } = null!;

    public JConfigLocation? Config { get; private set; }

    /// <summary>All objects live.</summary>
    public bool IsReady { get; private set; }

    /// <summary>Config path, such as "location/grandfather".</summary>
    public string? Name => Config?.Self;

    public string EngineSceneName => Name is { } name ? name[(name.LastIndexOf('/') + 1)..] : "";

    public Vector2IntSys Size => Config?.Size ?? Vector2IntSys.Zero;

    /// <summary>The objects that the location begins with, before <see cref="Setup"/> brings them to life.</summary>
    public void Init(List<LocationObjectSerialized> objectTokens) => _objectTokens = objectTokens;

    /// <summary>Brings the location to life, as the save has it.</summary>
    public void Setup(string location) => Setup(ConfigManager.GetConfig<JConfigLocation>(location));

    public void Setup(JConfigLocation? config)
    {
        Current = this;
        Interactor = new LocationInteractor(this);
        SetupEmpty(config);
        DropLostObjects();
        MergeSave(SaveFacade.Locations.Get(Name)?.Objects ?? []);
        foreach (var placed in _objectTokens)
            CreateLocationObject(new LocationObjectSeed(placed, null), placed.Drawable);
        _objectTokens.Clear();
        // Objects may go or come while others begin to live.
        foreach (var obj in Objects.ToArray())
        {
            if (!obj.IsDestroyed)
                obj.Init();
        }
        Objects.UpdateMobLocked();
        IsReady = true;
    }

    /// <summary>Its cells and its avatar's place alone, for tools: no object comes to life, and the save isn't asked.</summary>
    public void SetupDebug(string location) => SetupEmpty(ConfigManager.GetConfig<JConfigLocation>(location));

    /// <returns>Null when the content has no such kind; what shows in the scene stays as a mere picture.</returns>
    public LocationObject? CreateLocationObject(LocationObjectSeed seed, DrawableBase drawable)
    {
        if (!ConfigManager.IsConfigExist(seed.Name))
        {
            Log.Error(this, $"Can't find location object config '{seed.Name}'; leave soulless '{drawable.Owner.Name}' in scene!");
            return null;
        }
        var obj = new LocationObject(seed, drawable, this);
        Objects.Add(obj);
        if (obj.Layer != LayerEnum.FLOORS)
            LocationNeighbours.Scripts.AddObject(obj.ScriptingObject);
        return obj;
    }

    /// <summary>Places a new object while the location lives.</summary>
    /// <returns>Null when it can't be placed, which is reported.</returns>
    public LocationObject? AddObject(TokenLocationObject placement, string? startState)
    {
        if (ConfigManager.GetConfig<JConfigLocationObject>(placement.Path) is not { } config)
            return null;
        if (config.Type == TypeEnum.FLOOR)
        {
            Log.Error(this, "Can't create FLOOR object at runtime!");
            return null;
        }
        string identifier = Objects.GetFreeIdentifier(placement.Path, placement.Position);
        var placed = LocationViewBuilder.CreateGameObject(identifier, LocationObjectSeed.GetLayerForObjectType(config.Type), placement, config, Owner);
        if (CreateLocationObject(new LocationObjectSeed(placed, startState), placed.Drawable) is not { } obj)
            return null;
        string state = obj.StateName;
        obj.Init();
        obj.TrySaveObject();
        obj.Drawable.PrepareToStart();
        obj.DispatchStateChanged(state);
        if (obj.IsMob)
            Objects.UpdateMobLocked();
        ObjectsZSorter.Instance.TargetSortByDepth(obj);
        DrawableOutlineController.AddDrawable(obj.Drawable);
        return obj;
    }

    /// <param name="delay">Seconds for which it can still be seen.</param>
    public void DestroyObject(LocationObject obj, float delay)
    {
        obj.BeginDestruction();
        obj.TrySaveObject();
        foreach (var collider in obj.SceneObject?.GetAllInChildren<Collider>() ?? [])
            collider.Enabled = false;
        obj.SceneObject?.Destroy(delay);
        if (Objects.Remove(obj))
            LocationNeighbours.Scripts.RemoveObject(obj.ScriptingObject);
        ObjectsZSorter.Instance.RemoveObject(obj);
        CellBlocks.RefreshBlocksNearDestroying(obj);
        obj.HandleMovementWaits();
        if (obj.IsMob)
            Objects.UpdateMobLocked();
        EconomyNeighbours.Quests.CheckActiveQuestsWithScriptingHaveCondition(obj.Name);
    }

    /// <param name="name">Config path of a kind.</param>
    public void DestroyObjects(string name)
    {
        foreach (var obj in Objects.Where(obj => obj.Name == name).ToArray())
            DestroyObject(obj, 0);
    }

    /// <summary>The player leaves. What the save has to know is in it already.</summary>
    public void DestroyLocation()
    {
        foreach (var obj in Objects)
            obj.Abandon();
        LocationNeighbours.Scripts.Clear();
        Objects.Clear();
        ObjectsZSorter.Instance.Clear();
        if (Current == this)
            Current = null;
        Owner.Destroy();
        if (Game.Current.Scenes.Get(EngineSceneName) is { } scene)
            Game.Current.Scenes.Unload(scene);
        LocationNeighbours.Energy.Clear();
        DrawableOutlineController.Clean();
    }

    /// <summary>There is free floor.</summary>
    public bool CanPutObjectHere(Vector2IntSys? cell) =>
        cell is not null && Objects.GetFloorByPos(cell) is not null && !CellBlocks.IsBlocked(cell);

    protected override void OnLateFrame() => ObjectsZSorter.Instance.SortMoved();

    private void SetupEmpty(JConfigLocation? config)
    {
        Config = config;
        (Avatar, CellBlocks) = (new LocationAvatarController(this), new LocationCellBlocks(Size));
    }

    private void DropLostObjects()
    {
        int lost = _objectTokens.RemoveAll(static placed => !placed.IsAlive());
        if (lost > 0)
            Log.Error(this, $"Error in scene! Possible lost objects ({lost}); try rebuild scene");
    }

    /// <summary>Takes away what is gone, and puts back what was placed in an earlier game.</summary>
    private void MergeSave(List<TokenCachedObject> saved)
    {
        if (saved.Count == 0)
            return;
        var placed = _objectTokens.ToDictionary(static token => token.Identifier);
        foreach (var record in saved.Where(static record => !record.IsExist))
        {
            if (record.Identifier is null || !placed.Remove(record.Identifier, out var gone))
                continue;
            _objectTokens.Remove(gone);
            gone.Owner.Destroy();
        }
        foreach (var record in saved.Where(
            record => record is { IsExist: true, Path: not null, Position: not null } && !placed.ContainsKey(record.Identifier!)))
        {
            if (ConfigManager.GetConfig<JConfigLocationObject>(record.Path!) is not { } config)
                continue;
            var placement = new TokenLocationObject { Path = record.Path!, Position = record.Position!, Flip = record.Flip };
            _objectTokens.Add(LocationViewBuilder.CreateGameObject(
                record.Identifier, LocationObjectSeed.GetLayerForObjectType(config.Type), placement, config, Owner));
        }
    }
}
