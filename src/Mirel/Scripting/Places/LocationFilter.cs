/*
 * Decides which objects, or which cells, an operation is about. Find takes the avatar or the used
 * object alone, or else gathers candidates from the location by cell or name, and puts each
 * through ObjectFits, where all conditions must hold. An operation on a selection skips Find and
 * calls ObjectFits for the selected objects. Name and states are read when the filter is made, so
 * the operation's Begin must have run before.
 */
using Kernova.Utils.Math;
using Scripts.Scripting;

namespace GameCore.Scripting;

/// <summary>Finds the objects of a location that an operation means.</summary>
public readonly struct LocationFilter(ILocation? location, AbstractLocationOperation operation)
{
    /// <summary>A name that is none.</summary>
    public const string SOMETHING = "something";

    public const string AVATAR = "avatar";

    private readonly string? _name = operation.HasName ? operation.NameText : null;
    private readonly string? _stateExcept = operation.StateExcept;

    /// <summary>In which an object must be; null for any.</summary>
    public string? State { get; init; } = operation.State;

    public List<ILocationObject> GetObjects(CaseContext context)
    {
        var found = new List<ILocationObject>();
        Find(context, found);
        return found;
    }

    public void Find(CaseContext context, List<ILocationObject> found)
    {
        // Names of selections are not looked up in the location: the operation goes through the
        // selected objects itself.
        if (location is null || SelectedObjectsLists.IsVar(_name))
            return;
        // The avatar goes before the used object. Either one is then the only candidate and must
        // still fit; when there is none, the search below may go on.
        if ((_name == AVATAR ? location.GetAvatar() : operation.IsUsed ? context.ActiveObject : null) is { } single)
        {
            if (ObjectFits(single))
                found.Add(single);
            return;
        }
        // Without anything else to go by, an object that nobody has used is none.
        if (operation.IsUsed && !operation.HasOwnFilter)
            return;
        var candidates = FindCandidates(location);
        for (int i = 0; i < candidates.Count; i++)
        {
            if (ObjectFits(candidates[i]))
                found.Add(candidates[i]);
        }
    }

    public bool ObjectFits(ILocationObject? obj) =>
        obj is not null
        && (_name is null || NameFits(obj, _name))
        && (operation.Inside is null || InsideCheck(obj, operation.Inside))
        && (State is null || obj.State == State)
        && (_stateExcept is null || obj.State != _stateExcept)
        && (operation.Cell is not { } cell || Covers(obj, cell))
        && (!operation.IsActive || obj.IsActive)
        && PropertiesFit(obj);

    /// <summary>What the operation points at: its objects, else the cells that it names.</summary>
    public List<ILocationCell> GetCells(CaseContext context)
    {
        // Find adds nothing for a variable name, so a selection has to be asked for through the
        // operation.
        var objects = operation.IsUseSelectedObjects ? operation.GetFilteredObjects() : GetObjects(context);
        if (objects.Count > 0)
            return [.. objects];
        if (operation.Cell is { } at)
            return [new EmptyCell(at)];
        return operation is AbstractLocationChangeOperation { To: { } to } ? to.ConvertAll(static ILocationCell (cell) => new EmptyCell(cell)) : [];
    }

    /// <summary>
    /// A 2 by 1 object at (2, 3) covers (2, 3) and (3, 3) but not (4, 3), since 4 &lt; 2 + 2 fails.
    /// </summary>
    private static bool Covers(ILocationObject obj, Vector2IntSys cell) =>
        cell.X >= obj.Position.X && cell.X < obj.Position.X + obj.Size.X
        && cell.Y >= obj.Position.Y && cell.Y < obj.Position.Y + obj.Size.Y;

    private IReadOnlyList<ILocationObject> FindCandidates(ILocation place)
    {
        // The location finds an object here just by its nearest cell. An empty answer leads on to
        // the wider search, where Covers can find a larger object that reaches over the cell.
        if (operation.Cell is { } cell && place.GetObjectsByPos(cell) is { Count: > 0 } there)
            return there;
        if (_name is null)
            return place.GetAllObjects();
        return operation.IsPrefix ? place.GetObjectsStartWith(_name) : place.GetObjectsByName(_name);
    }

    private bool NameFits(ILocationObject obj, string name)
    {
        // A variable name fits at once, as the objects checked then come from the selection of
        // that name.
        if (Matches(obj.Name, name) || Matches(obj.ObjType, name) || SelectedObjectsLists.IsVar(name))
            return true;
        for (int i = 0; i < obj.Tags.Count; i++)
        {
            if (Matches(obj.Tags[i], name))
                return true;
        }
        // The avatar answers to this name even when its name, type and tags say otherwise.
        return name == AVATAR && ReferenceEquals(location?.GetAvatar(), obj);
    }

    private bool Matches(string? text, string name) => operation.IsPrefix ? text?.StartsWith(name, StringComparison.Ordinal) == true : text == name;

    private bool InsideCheck(ILocationObject obj, InsideNear inside)
    {
        if (inside.RectList is { } areas)
        {
            foreach (var area in areas)
            {
                // Overlap with a part of the object is enough, touching edges is not. The size
                // checks keep out empty areas: one at x 3 with width 0 would else pass in x for an
                // object 2 wide at x 2, as 2 < 3 and 4 > 3.
                if (obj.Position.X < area.X + area.W && obj.Position.X + obj.Size.X > area.X && area.W > 0
                    && obj.Position.Y < area.Y + area.H && obj.Position.Y + obj.Size.Y > area.Y && area.H > 0)
                {
                    return true;
                }
            }
            return false;
        }
        if (inside.Name is null || location is null)
            throw new NotImplementedException("LocationFilter: InsideCheck - unknown properties");
        return inside.ContainsPosition(obj.Position, location);
    }

    private bool PropertiesFit(ILocationObject obj) =>
        operation.PropsFilter is not { } properties || !properties.TryGetValue(PropsTypes.stage, out var stage) || stage.CheckInt(obj.Stage);
}
