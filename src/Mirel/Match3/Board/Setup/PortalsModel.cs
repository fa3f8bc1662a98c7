/*
 * Pairs the portal cells of a level once, in the constructor, and then answers lookups in both
 * directions. The exits are gathered first, by index; each entry then takes its exit out of that
 * dictionary, so no exit serves two entries. Both maps are filled together and never change
 * afterwards, which keeps them mirror images of each other.
 */
using Match3;

/// <summary>Which portal leads where. An entry and the exit of the same index make a pair.</summary>
public sealed class PortalsModel
{
    private readonly Dictionary<IntVector2, IntVector2> _portals = [];
    private readonly Dictionary<IntVector2, IntVector2> _reversePortals = [];

    /// <remarks>An entry or exit without partner is reported and stays an ordinary cell.</remarks>
    public PortalsModel(LevelConfig config)
    {
        // Of several exits with the same index the first one found is kept, by lower x and then
        // lower y; the others are reported.
        var exits = GetPortalsOut(config);
        foreach (var (cell, index) in CellsOf(config, BoardCellType.PORTAL_IN))
        {
            // Remove both finds and claims the exit, so a second entry with the same index ends up
            // in the error branch.
            if (exits.Remove(index, out var exit))
                AddPortalData(cell, exit);
            else
                Log.Error(LogSegment.GD, $"Out-portal for index {index} not settled!");
        }
        // What remains here are exits that no entry has claimed.
        if (exits.Count > 0)
            Log.Error(LogSegment.GD, $"Not settled {exits.Count} in-portals!");
    }

    public bool HasPortalFrom(IntVector2 sourcePos) => _portals.ContainsKey(sourcePos);

    /// <summary>
    /// Throws for a cell that is no paired entry, so ask HasPortalFrom first.
    /// </summary>
    public IntVector2 PortalFrom(IntVector2 sourcePos) => _portals[sourcePos];

    public bool HasReversePortalFrom(IntVector2 sourcePos) => _reversePortals.ContainsKey(sourcePos);

    public IntVector2 ReversePortalFrom(IntVector2 sourcePos) => _reversePortals[sourcePos];

    public bool CanTeleport(IntVector2 from, IntVector2 to) => _portals.TryGetValue(from, out var exit) && exit == to;

    public bool CanReverseTeleport(IntVector2 from, IntVector2 to) => _reversePortals.TryGetValue(from, out var entry) && entry == to;

    private static Dictionary<int, IntVector2> GetPortalsOut(LevelConfig config)
    {
        var exits = new Dictionary<int, IntVector2>();
        foreach (var (cell, index) in CellsOf(config, BoardCellType.PORTAL_OUT))
        {
            if (!exits.TryAdd(index, cell))
                Log.Error(LogSegment.GD, $"Out-portal #{index} already settled!");
        }
        return exits;
    }

    /// <summary>Column by column.</summary>
    private static IEnumerable<(IntVector2 Cell, int Index)> CellsOf(LevelConfig config, BoardCellType type)
    {
        for (int x = 0; x < config.Column; x++)
        {
            for (int y = 0; y < config.Row; y++)
            {
                // The layer is stored row after row: with 9 columns, cell (2, 1) is tile 2 + 1 * 9
                // = 11.
                var tile = config.TileLayerData[x + y * config.Column];
                if (tile.Type == type)
                    yield return (new(x, y), tile.Index);
            }
        }
    }

    private void AddPortalData(IntVector2 enter, IntVector2 exit)
    {
        _portals.Add(enter, exit);
        _reversePortals.Add(exit, enter);
    }
}
