using Kernova.Utils.Math;

namespace Mirel.Location.Path;

/// <summary>Ways through the location that the player is in.</summary>
public static class LocationPathFinder
{
    private static CellTypes[,] _graph = new CellTypes[0, 0];

    private static LocationController Location => LocationController.Current ?? throw new InvalidOperationException("There is no location to walk in.");

    /// <returns>See <see cref="AStarPathFinder.FindPath"/>. It may lead through objects.</returns>
    public static List<Vector2IntSys> GetPath(Vector2IntSys from, Vector2IntSys to) => GetShortestPath(MarkTargets([to]), from, [to]);

    /// <summary>The way to the nearest of several cells, up to the first object in between.</summary>
    public static List<Vector2IntSys> GetCroppedPath(Vector2IntSys from, List<Vector2IntSys> targets)
    {
        var graph = MarkTargets(targets);
        var path = GetShortestPath(graph, from, targets);
        int blocked = path.FindIndex(cell => graph[cell.X, cell.Y] == CellTypes.SOFT_BLOCK);
        return blocked < 0 ? path : path[..blocked];
    }

    /// <summary>The first thing that has to be cleared away on the way to an object; null when the way is free, or can't be cleared.</summary>
    public static LocationObject? FindRubbishBefore(LocationObject obj, Vector2IntSys from)
    {
        var targets = GetPositionListOfObject(obj);
        var graph = MarkTargets(targets);
        for (int x = 0; x < graph.GetLength(0); x++)
        {
            for (int y = 0; y < graph.GetLength(1); y++)
            {
                if (graph[x, y] == CellTypes.SOFT_BLOCK && !Location.CellBlocks.GetBlocker(x, y)!.OwnerList.TrueForAll(static owner => owner.State.IsRubbish))
                    graph[x, y] = CellTypes.HARD_BLOCK;
            }
        }
        var path = GetShortestPath(graph, from, targets);
        return path.Find(cell => graph[cell.X, cell.Y] == CellTypes.SOFT_BLOCK) is { } blocked
            ? Location.CellBlocks.GetBlocker(blocked.X, blocked.Y)!.OwnerList[0]
            : null;
    }

    /// <summary>All cells on which an object stands.</summary>
    public static List<Vector2IntSys> GetPositionListOfObject(LocationObject obj)
    {
        var (position, size) = (obj.Position, obj.Size);
        var cells = new List<Vector2IntSys>(size.X * size.Y);
        for (int x = 0; x < size.X; x++)
        {
            for (int y = 0; y < size.Y; y++)
                cells.Add(new Vector2IntSys(position.X + x, position.Y + y));
        }
        return cells;
    }

    /// <summary>The location as it is now. Where there is no floor, there is no way. The next question fills the same cells anew.</summary>
    public static CellTypes[,] FillGraph()
    {
        var (size, objects, blocks) = (Location.Size, Location.Objects, Location.CellBlocks);
        if ((_graph.GetLength(0), _graph.GetLength(1)) != (size.X, size.Y))
            _graph = new CellTypes[size.X, size.Y];
        Array.Clear(_graph);
        for (int i = 0; i < objects.Count; i++)
        {
            var obj = objects[i];
            var cell = obj.Position;
            if (blocks.IsInLocationDimensions(cell))
                _graph[cell.X, cell.Y] = obj.Type == TypeEnum.WALL ? CellTypes.HARD_BLOCK : blocks.IsBlocked(cell) ? CellTypes.SOFT_BLOCK : CellTypes.FREE;
        }
        return _graph;
    }

    private static CellTypes[,] MarkTargets(List<Vector2IntSys> targets)
    {
        var graph = FillGraph();
        foreach (var cell in targets)
        {
            if (Location.CellBlocks.IsInLocationDimensions(cell))
                graph[cell.X, cell.Y] = CellTypes.TARGET;
        }
        return graph;
    }

    /// <summary>Walks end at the first object in their way, so a free way is better, however long it is.</summary>
    private static List<Vector2IntSys> GetShortestPath(CellTypes[,] graph, Vector2IntSys from, List<Vector2IntSys> targets) =>
        GetShortestPath(graph, from, targets, mayPassObjects: false) is { Count: > 0 } free
            ? free
            : GetShortestPath(graph, from, targets, mayPassObjects: true);

    private static List<Vector2IntSys> GetShortestPath(CellTypes[,] graph, Vector2IntSys from, List<Vector2IntSys> targets, bool mayPassObjects)
    {
        List<Vector2IntSys> shortest = [];
        foreach (var target in targets)
        {
            var path = AStarPathFinder.FindPath(graph, from, target, mayPassObjects);
            if (path.Count > 0 && (shortest.Count == 0 || path.Count < shortest.Count))
                shortest = path;
        }
        return shortest;
    }
}
