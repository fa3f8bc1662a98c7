using Match3.ECS.Components.Board;

namespace Match3.ECS.Extensions;

/// <summary>The board's geometry. A wall stands at a cell and lies on its right edge, or on its lower one.</summary>
public static partial class BoardExtensions
{
    public static BoardEntity CreateWall(this BoardContext board, IntVector2 position, Orientation orientation)
    {
        var wall = board.CreateEntity();
        wall.AddPosition(position);
        wall.isWall = true;
        wall.isHorizontal = orientation == Orientation.WALL_HORIZONTAL;
        wall.isVertical = orientation == Orientation.WALL_VERTICAL;
        return wall;
    }

    public static BoardEntity CreateBoosterSpawnPoint(this BoardContext board, IntVector2 position)
    {
        var point = board.CreateEntity();
        point.AddPosition(position);
        point.isBoosterSpawner = true;
        return point;
    }

    public static bool CanHoldElement(this BoardContext board, IntVector2 position)
    {
        foreach (var entity in board.GetEntitiesWithPosition(position))
        {
            if (entity.isCell)
                return true;
        }
        return false;
    }

    public static bool IsPassThroughCell(this BoardContext board, IntVector2 position)
    {
        foreach (var entity in board.GetEntitiesWithPosition(position))
        {
            if (entity.isPassThrough)
                return true;
        }
        return false;
    }

    public static bool IsBookCollector(this BoardContext board, IntVector2 position)
    {
        foreach (var entity in board.GetEntitiesWithPosition(position))
        {
            if (entity.isBookCollector)
                return true;
        }
        return false;
    }

    /// <summary>Between the point and its right neighbour.</summary>
    public static bool HaveVerticalWallAt(this BoardContext boardContext, IntVector2 point)
    {
        foreach (var entity in boardContext.GetEntitiesWithPosition(point))
        {
            if (entity is { isWall: true, isVertical: true })
                return true;
        }
        return false;
    }

    /// <summary>Between the point and its lower neighbour.</summary>
    public static bool HaveHorizontalWallAt(this BoardContext boardContext, IntVector2 point)
    {
        foreach (var entity in boardContext.GetEntitiesWithPosition(point))
        {
            if (entity is { isWall: true, isHorizontal: true })
                return true;
        }
        return false;
    }

    public static bool Contains(this BoardContext context, IntVector2 pos) =>
        pos.x >= 0 && pos.x < context.board.Width && pos.y >= 0 && pos.y < context.board.Height;

    /// <summary>Whether walls and pass-through cells let something go one cell further, also diagonally.</summary>
    public static bool IsPassableStep(this BoardContext boardContext, IntVector2 fromPoint, IntVector2 toPoint)
    {
        if (fromPoint == toPoint)
            return true;
        int left = Math.Min(fromPoint.x, toPoint.x), top = Math.Min(fromPoint.y, toPoint.y);
        if (fromPoint.x == toPoint.x)
            return !boardContext.HaveHorizontalWallAt(new(left, top));
        if (fromPoint.y == toPoint.y)
            return !boardContext.HaveVerticalWallAt(new(left, top));
        if (boardContext.IsPassThroughCell(toPoint))
            return false;
        bool verticalFirst = !boardContext.HaveHorizontalWallAt(new(fromPoint.x, top)) && !boardContext.HaveVerticalWallAt(new(left, toPoint.y));
        return verticalFirst
            || !boardContext.HaveVerticalWallAt(new(left, fromPoint.y)) && !boardContext.HaveHorizontalWallAt(new(toPoint.x, top));
    }

    public static ElementColor GetRandomColor(this BoardComponent board, IRandomProvider random) =>
        board.SpawnColors[board.GemCumulativeWeights.GetNearIndex(random)];

    /// <summary>The next cell along a line that goes round the board; the source itself when there is no other.</summary>
    public static IntVector2 GetCircularPositionShift(this BoardContext board, IntVector2 sourcePos, IntVector2 direction)
    {
        var (width, height) = (board.board.Width, board.board.Height);
        var position = sourcePos;
        do
        {
            position += direction;
            position = new((position.x + width) % width, (position.y + height) % height);
            if (position != sourcePos)
                continue;
            Log.Error($"No cell to move to from {sourcePos} along {direction}");
            return sourcePos;
        }
        while (!board.CanHoldElement(position));
        return position;
    }
}
