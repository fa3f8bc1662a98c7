namespace Match3.ECS.Extensions;

/// <summary>Cells that are kept free of falling items, or safe from explosions, for a while.</summary>
public static class CellStatesExtensions
{
    /// <summary>Until whoever keeps the cell closed has gone. Several share one occupation.</summary>
    public static void Occupy(this CellStatesContext cellStates, IntVector2 position)
    {
        if (cellStates.GetPermanentOccupation(position) is null)
            cellStates.CreateOccupation(position);
    }

    public static void OccupyDelayed(this CellStatesContext cellStates, IntVector2 position, int delay) =>
        cellStates.CreateOccupation(position).SetDestroying(delay);

    public static CellStatesEntity? GetPermanentOccupation(this CellStatesContext cellStates, IntVector2 pos)
    {
        foreach (var cell in cellStates.GetEntitiesWithPosition(pos))
        {
            if (cell is { isOccupied: true, hasDestroying: false, isDestroyed: false })
                return cell;
        }
        return null;
    }

    public static CellStatesEntity? GetDelayedOccupation(this CellStatesContext cellStates, IntVector2 pos)
    {
        foreach (var cell in cellStates.GetEntitiesWithPosition(pos))
        {
            if (cell is { isOccupied: true, hasDestroying: true })
                return cell;
        }
        return null;
    }

    public static bool IsOccupied(this CellStatesContext cellStates, IntVector2 pos)
    {
        foreach (var cell in cellStates.GetEntitiesWithPosition(pos))
        {
            if (cell is { isOccupied: true, isDestroyed: false })
                return true;
        }
        return false;
    }

    public static void BlockExplosion(this CellStatesContext cellStates, IntVector2 position, int delay)
    {
        var cell = cellStates.CreateEntity();
        cell.isExplosionBlock = true;
        cell.AddPosition(position);
        cell.SetDestroying(delay);
    }

    public static bool IsExplosionBlocked(this CellStatesContext cellStates, IntVector2 pos)
    {
        foreach (var cell in cellStates.GetEntitiesWithPosition(pos))
        {
            if (cell is { isExplosionBlock: true, isDestroyed: false })
                return true;
        }
        return false;
    }

    private static CellStatesEntity CreateOccupation(this CellStatesContext cellStates, IntVector2 position)
    {
        var cell = cellStates.CreateEntity();
        cell.isOccupied = true;
        cell.AddPosition(position);
        return cell;
    }

    /// <summary>Gives a permanent occupation an end, or another end to a delayed one.</summary>
    public static void SetDestroying(this CellStatesEntity cell, int delay) => cell.ReplaceDestroying(ComponentExtensions.TickIn(delay));

    /// <summary>Whether an occupation is still running out.</summary>
    public static bool IsActive(this CellStatesContext cellStates) =>
        cellStates.GetGroup(DelayedOccupation).Count > 0;

    private static readonly Matcher<CellStatesEntity> DelayedOccupation =
        CellStatesMatcher.AllOf(CellStatesMatcher.Occupied, CellStatesMatcher.Destroying);
}
