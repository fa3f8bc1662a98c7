namespace Match3.ECS;

/// <summary>Looks for matches on the board that is played. Changes nothing.</summary>
public static class Matching
{
    private static readonly HashSet<ItemsEntity> _possibleMatchSet = [];

    private static ItemsContext _items = null!;
    private static FrontItemsContext _frontItems = null!;
    private static CellStatesContext _cellStates = null!;
    private static BoardContext _board = null!;

    /// <summary>Call it when a level begins.</summary>
    public static void SetContexts(Contexts contexts)
    {
        _possibleMatchSet.Clear();
        _items = contexts.items;
        _frontItems = contexts.frontItems;
        _cellStates = contexts.cellStates;
        _board = contexts.board;
    }

    /// <summary>The item and all of its colour that hang together with it. The next call fills the same set anew.</summary>
    public static HashSet<ItemsEntity> SameColorNeighborEntitiesFor(ItemsEntity entity)
    {
        _possibleMatchSet.Clear();
        _possibleMatchSet.Add(entity);
        if (entity is { hasPosition: true, hasColor: true })
        {
            MatchHorizontal(entity.position.Value, entity.color.Value, _possibleMatchSet);
            MatchVertical(entity.position.Value, entity.color.Value, _possibleMatchSet);
        }
        return _possibleMatchSet;
    }

    public static void MatchHorizontal(IntVector2 fromPos, ElementColor color, HashSet<ItemsEntity> matches)
    {
        MatchLine(fromPos, IntVector2.Left, color, matches);
        MatchLine(fromPos, IntVector2.Right, color, matches);
    }

    public static void MatchVertical(IntVector2 fromPos, ElementColor color, HashSet<ItemsEntity> matches)
    {
        MatchLine(fromPos, IntVector2.Up, color, matches);
        MatchLine(fromPos, IntVector2.Down, color, matches);
    }

    public static ItemsEntity? GetMatchableGem(IntVector2 pos, ElementColor color) =>
        _items.GetItemIn(pos) is { } item && item.CanMatch() && item.color.Value == color ? item : null;

    /// <summary>Fills each colour's table with what the board's cells mean to that colour.</summary>
    public static void RefreshMatchTables(Dictionary<ElementColor, CellContent[,]> colorToMatchTable)
    {
        for (int x = 0; x < _board.board.Width; x++)
        {
            for (int y = 0; y < _board.board.Height; y++)
            {
                var (own, others, color) = GetContent(new(x, y));
                foreach (var (tableColor, table) in colorToMatchTable)
                    table[x, y] = tableColor == color ? own : others;
            }
        }
    }

    /// <summary>The board without regard to colours: what is an item of some colour could become one of any.</summary>
    public static CellContent[,] GetMatchableCells()
    {
        var table = new CellContent[_board.board.Width, _board.board.Height];
        foreach (var position in _board.AllPositions)
        {
            if (!_board.CanHoldElement(position))
                continue;
            table[position.x, position.y] = _items.GetItemIn(position) switch
            {
                not { IsSelectable: true, isLocked: false, hasMoving: false } => CellContent.Empty,
                { hasColor: true, isSwapBlocked: var pinned } => pinned ? CellContent.TargetColorPinned : CellContent.TargetColor,
                { isSwapBlocked: true } => CellContent.Blocker,
                _ => CellContent.OtherColor,
            };
        }
        return table;
    }

    /// <summary>The first pattern that fits around the cell.</summary>
    public static bool TestPatternsOn(
        CellContent[,] matchTable, IntVector2 requiredPos, out byte[,]? pattern, out int shiftX, out int shiftY, byte[][,] patterns)
    {
        foreach (var tested in patterns)
        {
            if (TestPatternWithRequiredPos(tested, matchTable, requiredPos, out shiftX, out shiftY))
            {
                pattern = tested;
                return true;
            }
        }
        pattern = null;
        (shiftX, shiftY) = (0, 0);
        return false;
    }

    public static bool TestPattern(byte[,] pattern, CellContent[,] matchTable, out int shiftX, out int shiftY) =>
        FindShift(pattern, matchTable, null, false, out shiftX, out shiftY);

    public static bool TestPatternWithRequiredPos(
        byte[,] pattern, CellContent[,] matchTable, IntVector2 requiredPos, out int shiftX, out int shiftY) =>
        FindShift(pattern, matchTable, requiredPos, false, out shiftX, out shiftY);

    /// <summary>Like the other tests, but asks whether the pattern could be laid out here with new colours.</summary>
    public static bool TestSpawnPatternWithRequiredPos(
        byte[,] pattern, CellContent[,] matchTable, IntVector2 requiredPos, out int shiftX, out int shiftY) =>
        FindShift(pattern, matchTable, requiredPos, true, out shiftX, out shiftY);

    public static bool TestMovePattern(CellContent[,] matchTable, byte[,] pattern, out int shiftX, out int shiftY) =>
        TestPattern(pattern, matchTable, out shiftX, out shiftY);

    /// <summary>Whether one swap makes a match of the table's colour.</summary>
    public static bool HaveMovePattern(CellContent[,] matchTable)
    {
        foreach (var pattern in MatchCombinations.MovePatterns)
        {
            if (TestMovePattern(matchTable, pattern, out _, out _))
                return true;
        }
        return false;
    }

    /// <summary>The whole rectangle counts, also cells that the pattern leaves open.</summary>
    public static bool DoesPatternContainPosition(byte[,] pattern, int shiftX, int shiftY, IntVector2 requiredPos)
    {
        var (x, y) = (requiredPos.x - shiftX, requiredPos.y - shiftY);
        return x >= 0 && x < pattern.GetLength(0) && y >= 0 && y < pattern.GetLength(1);
    }

    public static bool TestShiftedPattern(byte[,] pattern, CellContent[,] matchTable, int shiftX, int shiftY) =>
        TestShifted(pattern, matchTable, shiftX, shiftY, false);

    public static bool TestShiftedSpawnPattern(byte[,] pattern, CellContent[,] matchTable, int shiftX, int shiftY) =>
        TestShifted(pattern, matchTable, shiftX, shiftY, true);

    public static bool CheckIfColorMatched(byte patternValue, CellContent targetValue) => patternValue switch
    {
        MatchCombinations.TargetColorElement => targetValue is CellContent.TargetColor or CellContent.TargetColorPinned,
        MatchCombinations.TargetColorMovableElement => targetValue == CellContent.TargetColor,
        _ => true,
    };

    /// <summary>Walks to the first item that doesn't belong to the match or is known already, and looks sideways from each one passed.</summary>
    private static void MatchLine(IntVector2 from, IntVector2 step, ElementColor color, HashSet<ItemsEntity> matches)
    {
        for (var pos = from + step; _board.Contains(pos) && GetMatchableGem(pos, color) is { } gem && matches.Add(gem); pos += step)
        {
            if (step.y == 0)
                MatchVertical(pos, color, matches);
            else
                MatchHorizontal(pos, color, matches);
        }
    }

    /// <summary>What the cell means to the colour of its item, and what to all others.</summary>
    private static (CellContent Own, CellContent Others, ElementColor? Color) GetContent(IntVector2 pos)
    {
        if (!_board.CanHoldElement(pos) || _cellStates.IsOccupied(pos))
            return default;
        var item = _items.GetItemIn(pos);
        if (_frontItems.GetItemIn(pos) is { } frontItem && !(frontItem.Kind is { LetsMatch: true } && item is { isGem: true } or { isGateKey: true }))
            return default;
        if (item is null)
            return (default, CellContent.OtherColor, null);
        var others = item.CanSwap() ? CellContent.OtherColor : CellContent.Blocker;
        return item.CanMatch()
            ? (item.CanSwap() ? CellContent.TargetColor : CellContent.TargetColorPinned, others, item.color.Value)
            : (default, others, null);
    }

    private static bool FindShift(
        byte[,] pattern, CellContent[,] matchTable, IntVector2? requiredPos, bool spawn, out int shiftX, out int shiftY)
    {
        int lastX = matchTable.GetLength(0) - pattern.GetLength(0), lastY = matchTable.GetLength(1) - pattern.GetLength(1);
        for (shiftX = 0; shiftX <= lastX; shiftX++)
        {
            for (shiftY = 0; shiftY <= lastY; shiftY++)
            {
                if ((requiredPos is not { } required || DoesPatternContainPosition(pattern, shiftX, shiftY, required))
                    && (spawn ? TestShiftedSpawnPattern(pattern, matchTable, shiftX, shiftY) : TestShiftedPattern(pattern, matchTable, shiftX, shiftY)))
                    return true;
            }
        }
        (shiftX, shiftY) = (0, 0);
        return false;
    }

    private static bool TestShifted(byte[,] pattern, CellContent[,] matchTable, int shiftX, int shiftY, bool spawn)
    {
        for (int i = 0; i < pattern.GetLength(0); i++)
        {
            for (int j = 0; j < pattern.GetLength(1); j++)
            {
                byte code = pattern[i, j];
                if (code == MatchCombinations.OtherColorElement)
                    continue;
                var content = matchTable[shiftX + i, shiftY + j];
                bool accepted = code == MatchCombinations.OtherColorMovableElement
                    ? content == CellContent.OtherColor || content == (spawn ? CellContent.TargetColor : CellContent.Empty)
                    : CheckIfColorMatched(code, content);
                if (!accepted)
                    return false;
            }
        }
        return true;
    }
}
