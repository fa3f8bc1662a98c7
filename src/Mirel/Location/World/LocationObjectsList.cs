using System.Collections;
using Kernova.Utils.Math;

namespace Mirel.Location;

/// <summary>The living objects of a location, in the order of their creation.</summary>
public sealed class LocationObjectsList : IReadOnlyList<LocationObject>
{
    private const string CauldronSpawn = "objects/shared/inv_cauldron_spawn";

    private readonly List<LocationObject> _objects = [];
    private readonly List<LocationObject> _mobs = [];
    private readonly Dictionary<int, LocationObject> _floorObjects = [];

    public int Count => _objects.Count;

    /// <summary>What the player can use at some time.</summary>
    private IEnumerable<LocationObject> Useful => _objects.Where(static obj => obj is { Layer: LayerEnum.OBJECTS, Config.Active: true });

    public LocationObject this[int index] => _objects[index];

    public void Add(LocationObject obj)
    {
        _objects.Add(obj);
        if (obj.IsMob)
            _mobs.Add(obj);
    }

    public bool Remove(LocationObject obj)
    {
        _mobs.Remove(obj);
        return _objects.Remove(obj);
    }

    public void Clear()
    {
        _objects.Clear();
        _mobs.Clear();
        _floorObjects.Clear();
    }

    public LocationObject? FindById(string? identifier) => _objects.Find(obj => obj.Identifier == identifier);

    /// <summary>The first on the cell, in any layer; floors come first.</summary>
    public LocationObject? FindByPos(Vector2IntSys cell) => _objects.Find(obj => obj.Position == cell);

    /// <param name="name">Config path of a kind.</param>
    public LocationObject? FindByName(string name) => _objects.Find(obj => obj.Name == name);

    public LocationObject? FindByName(string name, LayerEnum layer) => _objects.Find(obj => obj.Layer == layer && obj.Name == name);

    public List<LocationObject> FindAllByName(string name, LayerEnum layer) => _objects.FindAll(obj => obj.Layer == layer && obj.Name == name);

    public List<LocationObject> FindAllByTag(string tag, LayerEnum layer) => _objects.FindAll(obj => obj.Layer == layer && obj.Tags.Contains(tag));

    public LocationObject? FindClosestByName(string name, Vector2IntSys cell) => FindClosest(FindAllByName(name, LayerEnum.OBJECTS), cell);

    public LocationObject? FindClosestByTag(string tag, Vector2IntSys cell) => FindClosest(FindAllByTag(tag, LayerEnum.OBJECTS), cell);

    /// <summary>Floors never come or go while the location lives.</summary>
    public LocationObject? GetFloorByPos(Vector2IntSys cell)
    {
        if (_floorObjects.Count == 0)
        {
            foreach (var obj in _objects)
            {
                if (obj.Layer == LayerEnum.FLOORS)
                    _floorObjects[GetFloorKeyByPos(obj.Position)] = obj;
            }
        }
        return _floorObjects.GetValueOrDefault(GetFloorKeyByPos(cell));
    }

    public static int GetFloorKeyByPos(Vector2IntSys cell) => cell.X * 1000 + cell.Y;

    /// <summary>Around the middles of all things that the player can use at some time; null where there are none.</summary>
    public Rect? GetUsefulBorders()
    {
        var bounds = Bounds.None;
        foreach (var obj in Useful)
        {
            var picture = obj.GetRenderersBounds();
            bounds = bounds.Join(new Vector3(picture == default ? obj.GetWorldCenter() : picture.Center, 0));
        }
        return bounds.IsEmpty ? null : bounds.Rect;
    }

    /// <summary>How high in the world bubbles over things of use begin.</summary>
    public float GetHighestBubble() => Useful.Max(static obj => obj.GetBubblePosition().Y);

    /// <summary>Around the places of all floors in the world.</summary>
    public Rect GetFloorBorders()
    {
        var bounds = Bounds.None;
        foreach (var obj in _objects)
        {
            if (obj.Layer == LayerEnum.FLOORS)
                bounds = bounds.Join(ObjectsZSorter.GetLocWorldCoord(LayerEnum.FLOORS, obj.Position));
        }
        return bounds.Rect;
    }

    /// <summary>A mob has come, gone or moved.</summary>
    public void UpdateMobLocked()
    {
        foreach (var obj in _objects)
        {
            if (obj is { Type: TypeEnum.OBJECT, IsActive: true, IsDestroyed: false })
                obj.UpdateLockedState();
        }
    }

    /// <summary>A mob stands on the footprint or beside it, corners included.</summary>
    public bool IsAnyMobNearby(Vector2IntSys cell, Vector2IntSys size)
    {
        foreach (var mob in _mobs)
        {
            if (!mob.IsDestroyed
                && mob.Position.X >= cell.X - 1 && mob.Position.X <= cell.X + size.X
                && mob.Position.Y >= cell.Y - 1 && mob.Position.Y <= cell.Y + size.Y)
            {
                return true;
            }
        }
        return false;
    }

    /// <summary>The player has opened the price of one.</summary>
    public static bool HasObjectsWithTouchFocus() => LocationNeighbours.Bubbles.TouchFocused is { Layer: LayerEnum.OBJECTS, IsDestroyed: false };

    /// <summary>Where the cauldron appears. Every location has it exactly once.</summary>
    public LocationObject? GetCauldronSpawn()
    {
        var spawns = _objects.FindAll(static obj => obj.Name == CauldronSpawn);
        if (spawns.Count == 0)
            Log.Error(this, "No cauldron spawn objects found!");
        else if (spawns.Count > 1)
            Log.Error(this, "Cauldron spawn objects are more than 1! \nPositions: " + string.Join(", ", spawns.Select(static obj => obj.Position)));
        return spawns is [var spawn] ? spawn : null;
    }

    /// <summary>A living object keeps its identifier wherever it has gone, so a second one that is placed there gets a number.</summary>
    public string GetFreeIdentifier(string path, Vector2IntSys cell)
    {
        string identifier = LocationObjectSeed.GetIdentifier(path, cell);
        string free = identifier;
        for (int number = 2; FindById(free) is not null; number++)
            free = $"{identifier}@{number}";
        return free;
    }

    public IEnumerator<LocationObject> GetEnumerator() => _objects.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private static LocationObject? FindClosest(List<LocationObject> candidates, Vector2IntSys cell) =>
        candidates.MinBy(obj => Vector2.DistanceSquared((Vector2)obj.Position, (Vector2)cell));
}
