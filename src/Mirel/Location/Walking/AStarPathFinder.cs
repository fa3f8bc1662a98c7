using Kernova.Utils.Math;

namespace Mirel.Location.Path;

/// <summary>What a path finder sees in a cell.</summary>
public enum CellTypes
{
    /// <summary>Nobody gets through.</summary>
    HARD_BLOCK = 0,

    FREE = 1,

    /// <summary>Something stands there that may go.</summary>
    SOFT_BLOCK = 2,

    TARGET = 3,
}

/// <summary>How a search knows a cell.</summary>
internal struct PathNode
{
    /// <summary>The search that has seen it last; older knowledge doesn't count.</summary>
    public int Search;

    public int PathLengthFromStart;

    public int HeuristicEstimatePathLength;

    public int CameFrom;

    /// <summary>Of two equally good cells the one that was seen first is tried first.</summary>
    public int Order;

    public bool IsClosed;

    public readonly long Rank => (long)(PathLengthFromStart + HeuristicEstimatePathLength) << 32 | (uint)Order;
}

/// <summary>Finds ways over a grid. A step costs 10, a diagonal one 14; whatever stands in the way makes it ten times as long.</summary>
public static class AStarPathFinder
{
    private const int Straight = 10;
    private const int Diagonal = 14;
    private const int StraightThroughObject = 100;
    private const int DiagonalThroughObject = 200;

    private static readonly (int X, int Y)[] Steps = [(1, -1), (1, 1), (-1, -1), (-1, 1), (1, 0), (-1, 0), (0, 1), (0, -1)];

    private static readonly PriorityQueue<int, long> Open = new();
    private static PathNode[] _nodes = [];
    private static int _search;

    /// <returns>The cells to enter one after another; empty when there is no way. Who is there already gets the goal itself.</returns>
    /// <param name="mayPassObjects">Otherwise they are as good as walls.</param>
    public static List<Vector2IntSys> FindPath(CellTypes[,] field, Vector2IntSys start, Vector2IntSys goal, bool mayPassObjects = true)
    {
        if (start == goal)
            return [start];
        int height = field.GetLength(1);
        if (IsOutOfBounds(field, start) || IsOutOfBounds(field, goal) || field[goal.X, goal.Y] == CellTypes.HARD_BLOCK)
            return [];
        Begin(field.Length);
        int first = start.X * height + start.Y, last = goal.X * height + goal.Y, seen = 0;
        _nodes[first] = new PathNode { Search = _search, CameFrom = first };
        Open.Enqueue(first, 0);
        while (Open.TryDequeue(out int current, out _))
        {
            ref var node = ref _nodes[current];
            if (node.IsClosed)
                continue;
            if (current == last)
                return GetPathForNode(current, height);
            node.IsClosed = true;
            int x = current / height, y = current % height;
            foreach (var (stepX, stepY) in Steps)
            {
                int nextX = x + stepX, nextY = y + stepY;
                if ((uint)nextX >= (uint)field.GetLength(0) || (uint)nextY >= (uint)height || !IsCanMove(field, x, y, nextX, nextY)
                    || (!mayPassObjects && field[nextX, nextY] == CellTypes.SOFT_BLOCK))
                {
                    continue;
                }
                int next = nextX * height + nextY;
                ref var neighbour = ref _nodes[next];
                int length = node.PathLengthFromStart + GetDistanceBetweenNeighbours(field[nextX, nextY], stepX != 0 && stepY != 0);
                if (neighbour.Search != _search)
                {
                    int estimate = (Math.Abs(nextX - goal.X) + Math.Abs(nextY - goal.Y)) * Straight;
                    neighbour = new PathNode { Search = _search, HeuristicEstimatePathLength = estimate, Order = ++seen };
                }
                else if (neighbour.IsClosed || length >= neighbour.PathLengthFromStart)
                {
                    continue;
                }
                (neighbour.PathLengthFromStart, neighbour.CameFrom) = (length, current);
                Open.Enqueue(next, neighbour.Rank);
            }
        }
        return [];
    }

    private static void Begin(int cells)
    {
        if (_nodes.Length < cells)
            _nodes = new PathNode[cells];
        _search++;
        Open.Clear();
    }

    private static bool IsOutOfBounds(CellTypes[,] field, Vector2IntSys cell) =>
        (uint)cell.X >= (uint)field.GetLength(0) || (uint)cell.Y >= (uint)field.GetLength(1);

    /// <summary>Nobody cuts a corner: a diagonal step needs both cells beside it.</summary>
    private static bool IsCanMove(CellTypes[,] field, int x, int y, int nextX, int nextY) =>
        field[nextX, nextY] != CellTypes.HARD_BLOCK
        && (x == nextX || y == nextY || (field[nextX, y] == CellTypes.FREE && field[x, nextY] == CellTypes.FREE));

    private static int GetDistanceBetweenNeighbours(CellTypes entered, bool isDiagonal) => entered == CellTypes.SOFT_BLOCK
        ? isDiagonal ? DiagonalThroughObject : StraightThroughObject
        : isDiagonal ? Diagonal : Straight;

    private static List<Vector2IntSys> GetPathForNode(int node, int height)
    {
        var path = new List<Vector2IntSys>();
        for (; _nodes[node].CameFrom != node; node = _nodes[node].CameFrom)
            path.Add(new Vector2IntSys(node / height, node % height));
        path.Reverse();
        return path;
    }
}
