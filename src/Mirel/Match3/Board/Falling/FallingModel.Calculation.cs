namespace Match3.ECS;

public sealed partial class FallingModel
{
    private IEnumerable<IntVector2> BoardCells =>
        from x in Enumerable.Range(0, _columns) from y in Enumerable.Range(0, _rows) select new IntVector2(x, y);

    /// <summary>Also the ring of cells around the board.</summary>
    private IEnumerable<IntVector2> ExtrudedCells =>
        from x in Enumerable.Range(-1, _columns + 2) from y in Enumerable.Range(-1, _rows + 2) select new IntVector2(x, y);

    public void CalculateForBoard(BoardContext board)
    {
        _rows = board.board.Height;
        _columns = board.board.Width;
        _cachedBoard = new(_columns, _rows);
        _gravity = new(_columns, _rows);
        _fallDownMapping = new(_columns, _rows);
        _availableFallManeuvers = new(_columns, _rows);

        FillBoardElements(board);
        FillGravity(board);
        RemoveIllegalPassthroughs();
        FillDownflow(board);
        FillAvailableFallDirections(board);
    }

    private void FillBoardElements(BoardContext board)
    {
        foreach (var entity in board.GetGroup(BoardMatcher.Position))
        {
            var position = entity.position.Value;
            if (entity.isCell)
                _cachedBoard[position] = Cell.Empty;
            if (entity.isGenericSpawner || entity.isCoinSpawner)
                _cachedBoard[position] = Cell.Spawn;
            if (entity.isPassThrough)
                _cachedBoard[position] = Cell.PassThrought;
        }
    }

    private void FillGravity(BoardContext board)
    {
        var sources = board.GetGroup(BoardMatcher.Gravity);
        var sourcePositions = sources.Select(source => source.position.Value).ToHashSet();
        foreach (var source in sources)
        {
            var direction = source.gravity.Direction;
            var from = source.position.Value;
            var to = from + direction;
            _gravity[from] = direction;
            while (CanFallToCell(to) && !sourcePositions.Contains(to) && board.IsPassableStep(from, to))
            {
                _gravity[to] = direction;
                from = to;
                to += direction;
            }
        }

        // New items enter in the spawner's direction.
        foreach (var spawner in BoardCells.Where(cell => _cachedBoard[cell] == Cell.Spawn))
        {
            var above = spawner - _gravity[spawner];
            if (_cachedBoard[above] == Cell.None)
                _gravity[above] = _gravity[spawner];
        }
    }

    /// <summary>Items cannot stop in a pass-through cell, so it must lead straight into one that holds them.</summary>
    private void RemoveIllegalPassthroughs()
    {
        foreach (var cell in BoardCells.Where(IsPassThroughtCell))
        {
            var direction = _gravity[cell];
            if (CellCanHoldElement(cell + direction))
                continue;
            for (var position = cell; IsPointOnBoard(position) && IsPassThroughtCell(position); position += direction)
                _cachedBoard[position] = Cell.None;
        }
    }

    private void FillDownflow(BoardContext board)
    {
        var targets = new HashSet<IntVector2>();
        foreach (var cell in ExtrudedCells)
        {
            var target = GetFallTarget(board, cell);
            _fallDownMapping[cell] = target;
            targets.Add(target);
        }
        _topPositions = [.. BoardCells.Where(cell => _fallDownMapping[cell] != _noPosition && !targets.Contains(cell))];

        var downflow = new List<IntVector2>();
        var listed = new HashSet<IntVector2>();
        foreach (var top in _topPositions)
        {
            List(top);
            var current = top;
            while (_fallDownMapping[current] is var target && target != _noPosition)
            {
                if (listed.Contains(target))
                {
                    _fallDownMapping[current] = _noPosition; // the path ends where another one already leads on
                    break;
                }
                List(current);
                current = target;
            }
        }
        _downflowPositions = [.. downflow];
        _upflowPositions = [.. downflow.AsEnumerable().Reverse()];

        void List(IntVector2 cell)
        {
            if (listed.Add(cell))
                downflow.Add(cell);
        }
    }

    private IntVector2 GetFallTarget(BoardContext board, IntVector2 cell)
    {
        if (!CanFallFromCell(cell))
            return _noPosition;
        if (portals.HasPortalFrom(cell))
            return portals.PortalFrom(cell);
        var next = cell + _gravity[cell];
        return CanFallToCell(next) && board.IsPassableStep(cell, next) ? next : _noPosition;
    }

    private void FillAvailableFallDirections(BoardContext board)
    {
        foreach (var cell in ExtrudedCells)
        {
            var next = cell + _gravity[cell];
            var maneuvers = portals.HasPortalFrom(cell) ? FallManeuver.Teleport
                : _fallDownMapping[cell] == next ? FallManeuver.Direct
                : FallManeuver.None;
            if (!IsPointOnBoard(next) || _cachedBoard[next] != Cell.Spawn)
            {
                var sideWays = SideWaysFrom(cell);
                if (CanFallSideways(board, cell, cell + sideWays[0]))
                    maneuvers |= FallManeuver.ClockWise;
                if (CanFallSideways(board, cell, cell + sideWays[1]))
                    maneuvers |= FallManeuver.CCW;
            }
            _availableFallManeuvers[cell] = maneuvers;
        }
    }

    /// <summary>Whether the cell can hold the item at all shows when something falls.</summary>
    private bool CanFallSideways(BoardContext board, IntVector2 from, IntVector2 to) =>
        IsPointOnBoard(to) && !HasSpawner(board, to) && board.IsPassableStep(from, to);

    /// <summary>The cells kept for boosters are no spawners: gems slide there as anywhere.</summary>
    private static bool HasSpawner(BoardContext board, IntVector2 position)
    {
        foreach (var entity in board.GetEntitiesWithPosition(position))
        {
            if (entity.hasHatSpawner || entity.isBookSpawner || entity.isCoinSpawner || entity.isGenericSpawner)
                return true;
        }
        return false;
    }
}
