/*
 * Lets scripts read and change a location that the player is not in. Its objects come from the
 * location's config, and each change is made twice: in a record in the save, and in the collection
 * in memory that later lookups read. Put does both for new objects, while deletions and state
 * changes fetch or make the record through GetCachedObject. Records are found by an identifier
 * made of name and cell, so a move is a deletion followed by a new object.
 */
using GameCore.Scripting;
using Kernova.Utils.Math;
using Mirel.Location.Config;
using Mirel.Location.Drawables;

namespace Scripts.Scripting;

/// <summary>
/// A place that is not on screen. What scripts change there goes into the save, and shows when the player comes. Only places that
/// nobody has changed yet can be seen so.
/// </summary>
internal sealed class ScriptingCachedLocation : AbstractScriptingLocation
{
    private readonly LocationObjectsCollection _cachedObjects;

    private ScriptingCachedLocation(string name, IEnumerable<ILocationObject> objects) : base(name) => _cachedObjects = new LocationObjectsCollection(objects);

    private static LocationEntry Saved => SaveFacade.Locations;

    /// <returns>Null when there is no such place.</returns>
    public static ScriptingCachedLocation? CreateForName(string name)
    {
        if (ConfigManager.FindConfig<JConfigLocation>(name) is not { } config)
            return null;
        // Objects that have moved would be seen at both places.
        if (Saved.IsContains(name))
            throw new InvalidOperationException("Code exception: work with cached locations are broken :(");
        return new ScriptingCachedLocation(name, config.ObjectsList.Select(static placed => new ScriptingLocationObject(placed)));
    }

    /// <summary>It is where the player is.</summary>
    public override ILocationAvatar? GetAvatar() => null;

    public override IReadOnlyList<ILocationObject> GetAllObjects() => _cachedObjects.GetAllObjects();

    public override IReadOnlyList<ILocationObject> GetObjectsByPos(Vector2IntSys pos) => _cachedObjects.GetObjectsByPos(pos);

    public override IReadOnlyList<ILocationObject> GetObjectsByName(string name) => _cachedObjects.GetObjectsByName(name);

    public override IReadOnlyList<ILocationObject> GetObjectsStartWith(string prefix) => _cachedObjects.GetObjectsStartWith(prefix);

    public override bool CanPutObjectHere(Vector2IntSys pos) => throw new NotImplementedException("ScriptingCachedLocation: implement 'CanPutObjectHere'");

    public override void CreateObjects(LocationObjectsSetup setup)
    {
        if (setup.Positions is null)
            Log.Error(this, "Can't create object " + setup.Name + " on current location without positions!");
        // Stops at the count or when the cells run out, so a count of 3 with two cells makes two
        // objects. Without positions the loop doesn't run at all. Cells are not tested for
        // blockers here.
        for (int made = 0; made < setup.Count && setup.Positions?.Next() is { } cell; made++)
            Put(MakeRecord(setup.Name ?? "", cell, setup.State ?? ScriptingFacade.StateStart, setup.Flip));
    }

    /// <summary>It is there at once, as another object: its name in the save has the cell in it.</summary>
    public override void MoveObject(ILocationObject obj, MoveBehavior behavior)
    {
        if (behavior.Positions.Next() is { } cell)
        {
            // The order matters. If the target is the cell the object already stands on, both
            // steps work on the same identifier, and deleting last would mark the new record as
            // gone.
            DeleteObject(obj);
            Put(MakeRecord(obj.Name, cell, obj.State, behavior.Flip ?? obj.Flip));
        }
        // Called even when there was no cell to move to, so that a script waiting for the walk can
        // go on.
        behavior.OnWalkFinished?.Invoke();
    }

    public override void DeleteObject(ILocationObject obj)
    {
        // The record is kept and marked as not existing. An object that comes from the config has
        // no record to remove, so one is made to say that it is gone.
        GetCachedObject(obj).IsExist = false;
        _cachedObjects.RemoveObject(obj);
    }

    public override void ChangeObjectFrame(ILocationObject obj, int frame)
    {
    }

    public override void ChangeObjectFrame(ILocationObject obj, string frame) =>
        BugTrack.NotifyError(BugData.Get(this).Add("Changing object frame with string value not implemented for " + obj.Name));

    protected override void ChangeObjectStateInternal(ILocationObject obj, string state)
    {
        // The record keeps the state for the player's next visit; the object itself is changed
        // too, because later lookups of this run read it and not the save.
        GetCachedObject(obj).State = state;
        obj.State = state;
    }

    /// <summary>
    /// The identifier is built as in GetCachedObject, which is how a later change finds this
    /// record.
    /// </summary>
    private static TokenCachedObject MakeRecord(string name, Vector2IntSys cell, string? state, bool flip) => new()
    {
        Identifier = LocationObjectSeed.GetIdentifier(name, cell),
        Position = cell,
        IsExist = true,
        State = state,
        Flip = flip,
    };

    /// <summary>
    /// Both halves are needed: without the record the object would be lost to the save, without the
    /// collection later instructions would not find it.
    /// </summary>
    private void Put(TokenCachedObject record)
    {
        Saved.AddModifiedObject(LocationName, record);
        _cachedObjects.AddObject(new ScriptingLocationObject(record));
    }

    /// <summary>What the save has of it; its first change makes a record.</summary>
    private TokenCachedObject GetCachedObject(ILocationObject obj)
    {
        string identifier = LocationObjectSeed.GetIdentifier(obj.Name, obj.Position);
        if (Saved.GetCachedObject(LocationName, identifier, strong: false) is { } known)
            return known;
        // A copy of the object as it stands, so that the caller can change one field and the
        // others keep their values.
        var record = MakeRecord(obj.Name, obj.Position, obj.State, obj.Flip);
        Saved.AddModifiedObject(LocationName, record);
        return record;
    }
}

/// <summary>An object of a place that is not on screen.</summary>
internal sealed class ScriptingLocationObject : ILocationObject
{
    /// <summary>
    /// The state is left empty, since a placement in the config is an object that nobody has
    /// changed.
    /// </summary>
    public ScriptingLocationObject(TokenLocationObject placed) =>
        (Name, Position, Flip, Size) = (placed.Path, placed.Position, placed.Flip, FindSize(placed.Path));

    public ScriptingLocationObject(TokenCachedObject saved)
    {
        // Missing values of a record become an empty name or state and the zero cell, so readers
        // of this object never meet null there.
        Name = saved.Path ?? "";
        (Position, State, Flip, Size) = (saved.Position ?? Vector2IntSys.Zero, saved.State ?? "", saved.Flip, FindSize(Name));
    }

    public string Name { get; }

    public Vector2IntSys Position { get; }

    /// <summary>Empty where nobody has changed it.</summary>
    public string State { get; set; } = "";

    public bool Flip { get; }

    public Vector2IntSys Size { get; }

    /// <summary>
    /// Activity, stage, tags and type are fixed answers here and are not looked up, so a script
    /// that filters by them sees the same for each object off screen.
    /// </summary>
    public bool IsActive => true;

    public int Stage => 0;

    public IReadOnlyList<string> Tags => [];

    public string ObjType => "";

    public ILocationObject CellObject => this;

    /// <summary>
    /// Falls back to one cell by one when the visual is unknown, has no config or names no size.
    /// </summary>
    private static Vector2IntSys FindSize(string name)
    {
        var visual = VisualsManager.GetToken(name, out bool isError);
        return isError ? Vector2IntSys.One : ConfigManager.GetFromRaw<JConfigVisualBase>(visual)?.Size ?? Vector2IntSys.One;
    }
}
