using Kernova.Utils.Math;

namespace Mirel.Location;

/// <summary>What stands on one cell.</summary>
public sealed class CellBlocker
{
    /// <summary>The blocking objects whose footprint covers the cell, each once.</summary>
    public List<LocationObject> OwnerList { get; } = new(1);

    public bool IsBlocking => OwnerList.Count > 0;
}

/// <summary>
/// Which cells of a location nobody can enter. It remembers the cells that each object took, so that none stays blocked
/// after the object has moved, turned or changed its size.
/// </summary>
public sealed class LocationCellBlocks(Vector2IntSys size)
{
    private readonly CellBlocker[] _blockers = [.. Enumerable.Range(0, size.X * size.Y).Select(static _ => new CellBlocker())];
    private readonly Dictionary<LocationObject, List<CellBlocker>> _taken = [];

    public bool IsInLocationDimensions(Vector2IntSys cell) => GetBlocker(cell.X, cell.Y) is not null;

    public bool IsBlocked(Vector2IntSys cell) => IsBlocked(cell.X, cell.Y);

    /// <summary>False beyond the edge.</summary>
    public bool IsBlocked(int x, int y) => GetBlocker(x, y) is { IsBlocking: true };

    /// <summary>Null beyond the edge.</summary>
    public CellBlocker? GetBlocker(int x, int y) =>
        (uint)x < (uint)size.X && (uint)y < (uint)size.Y ? _blockers[y + x * size.Y] : null;

    /// <summary>The object blocks its cells now, or does no longer.</summary>
    public void UpdateBlocking(LocationObject obj)
    {
        if (obj.IsBlocking)
            SetBlockedByObject(obj.Position, obj);
        else
            RemoveBlockedByObject(obj);
    }

    public void MoveBlocking(LocationObject obj, Vector2IntSys target)
    {
        if (obj.IsBlocking)
            SetBlockedByObject(target, obj);
    }

    public void RefreshBlocksNearDestroying(LocationObject obj) => RemoveBlockedByObject(obj);

    /// <summary>Frees whatever cells the object has taken.</summary>
    public void RemoveBlockedByObject(LocationObject obj)
    {
        if (!_taken.Remove(obj, out var taken))
            return;
        foreach (var blocker in taken)
            blocker.OwnerList.Remove(obj);
    }

    /// <summary>The object takes the cells of its footprint at this place, and no others.</summary>
    public void SetBlockedByObject(Vector2IntSys position, LocationObject obj)
    {
        RemoveBlockedByObject(obj);
        var taken = new List<CellBlocker>();
        var size = obj.Size;
        for (int x = position.X; x < position.X + size.X; x++)
        {
            for (int y = position.Y; y < position.Y + size.Y; y++)
            {
                if (GetBlocker(x, y) is not { } blocker)
                    continue;
                blocker.OwnerList.Add(obj);
                taken.Add(blocker);
            }
        }
        _taken.Add(obj, taken);
    }

    /// <summary>Who keeps a walking object out of a cell; null for nobody else.</summary>
    public LocationObject? GetObjectMovingBlocker(LocationObject mover, Vector2IntSys cell) =>
        GetBlocker(cell.X, cell.Y)?.OwnerList.Find(owner => owner.Identifier != mover.Identifier);
}
