namespace Match3.ECS;

/// <summary>
/// Whether the player can still do something on the board at rest. The search can go on over many ticks, a few steps in
/// each, or run at once.
/// </summary>
public static class MovesChecker
{
    private static readonly Matcher<ItemsEntity> FreeBooster =
        ItemsMatcher.AllOf(ItemsMatcher.Booster).NoneOf(ItemsMatcher.SwapBlocked, ItemsMatcher.Locked, ItemsMatcher.Destroying);

    private static readonly List<ElementColor> _colors = [];
    private static readonly Dictionary<ElementColor, CellContent[,]> _colorToMatchTable = [];
    private static ItemsContext _items = null!;
    private static BoardContext _board = null!;

    /// <summary>The last move found, for the hint.</summary>
    public static AvailableMove? FoundMove { get; private set; }

    public static int MaxIterationsCount => MatchCombinations.MovePatterns.Length * _board.AllColors.Length;

    /// <summary>Call it when a level begins.</summary>
    public static void Setup(ItemsContext items, BoardContext board)
    {
        (_items, _board) = (items, board);
        _colorToMatchTable.Clear();
        foreach (var color in board.AllColors)
            _colorToMatchTable.Add(color, new CellContent[board.board.Width, board.board.Height]);
    }

    /// <summary>Begins a new search on the board as it stands.</summary>
    public static void ResetEnumerator()
    {
        FoundMove = null;
        _colors.Clear();
        _colors.AddRange(_board.AllColors);
        Matching.RefreshMatchTables(_colorToMatchTable);
    }

    public static void ShuffleColors(IRandomProvider random) => _colors.Shuffle(random);

    /// <summary>One step. Behind the last one the pattern's index is -1; that step also looks for boosters to use.</summary>
    public static bool CheckMoveAvailableIteration(ref int movePatternIdx, ref int colorTargetIdx)
    {
        bool found = CheckMoveAvailable(MatchCombinations.MovePatterns[movePatternIdx], _colors[colorTargetIdx]);
        if (++colorTargetIdx == _colors.Count)
        {
            colorTargetIdx = 0;
            if (++movePatternIdx == MatchCombinations.MovePatterns.Length)
                movePatternIdx = -1;
        }
        return found || (movePatternIdx == -1 && CanActivateBooster());
    }

    /// <summary>The whole search for a match at once. Boosters don't count here.</summary>
    public static bool CheckMoveAvailableComplete()
    {
        ResetEnumerator();
        foreach (var pattern in MatchCombinations.MovePatterns)
        {
            foreach (var color in _colors)
            {
                if (CheckMoveAvailable(pattern, color))
                    return true;
            }
        }
        return false;
    }

    /// <summary>Tries the pattern everywhere, since a wall can forbid the move in one place and not in another.</summary>
    public static bool CheckMoveAvailable(byte[,] movePattern, ElementColor color)
    {
        var table = _colorToMatchTable[color];
        for (int x = 0; x <= table.GetLength(0) - movePattern.GetLength(0); x++)
        {
            for (int y = 0; y <= table.GetLength(1) - movePattern.GetLength(1); y++)
            {
                if (!Matching.TestShiftedPattern(movePattern, table, x, y) || !CanMoveOnBoard(movePattern, x, y))
                    continue;
                FoundMove = new AvailableMove(movePattern, x, y);
                return true;
            }
        }
        return false;
    }

    /// <summary>Whether the board would take the swap. One that it refuses would keep it from being shuffled, for ever if there is no other.</summary>
    public static bool CanMoveOnBoard(byte[,] movePattern, int shiftX, int shiftY)
    {
        var shift = new IntVector2(shiftX, shiftY);
        return Find(movePattern, MatchCombinations.OtherColorMovableElement) is { } to
            && Find(movePattern, MatchCombinations.TargetColorMovableElement) is { } from
            && Contexts.sharedInstance.CanSwap(from + shift, to + shift);
    }

    public static bool CanActivateBooster() => HaveSwappableBoosters() || HaveClickableBoosters();

    public static Group<ItemsEntity> GetFreeBoosters() => _items.GetGroup(FreeBooster);

    public static bool HaveSwappableBoosters()
    {
        var boosters = GetFreeBoosters();
        if (CanInteractBoosters(boosters))
            return true;
        foreach (var booster in boosters)
        {
            if (booster.IsRainbow && CanSwapRainbowToItem(booster))
                return true;
        }
        return false;
    }

    public static bool CanInteractBoosters(Group<ItemsEntity> boosters)
    {
        foreach (var booster in boosters)
        {
            var from = booster.position.Value;
            foreach (var direction in IntVector2.SideDirections)
            {
                var to = from + direction;
                if (_items.GetItemIn(to) is { } other && boosters.Contains(other) && Contexts.sharedInstance.CanSwap(from, to))
                    return FindSwap(from, to);
            }
        }
        return false;
    }

    public static bool CanSwapRainbowToItem(ItemsEntity rainbow)
    {
        var from = rainbow.position.Value;
        foreach (var direction in IntVector2.SideDirections)
        {
            var to = from + direction;
            foreach (var item in _items.GetEntitiesWithPosition(to))
            {
                if ((item.isGem || item.isGateKey || item.isCoin)
                    && Contexts.sharedInstance.CanSwap(from, to))
                    return FindSwap(from, to);
            }
        }
        return false;
    }

    public static bool HaveClickableBoosters()
    {
        foreach (var booster in GetFreeBoosters())
        {
            if (booster.IsRainbow)
                continue;
            FoundMove = AvailableMove.ForClick(booster.position.Value);
            return true;
        }
        return false;
    }

    private static bool FindSwap(IntVector2 from, IntVector2 to)
    {
        FoundMove = AvailableMove.ForSwap(from, to);
        return true;
    }

    private static IntVector2? Find(byte[,] pattern, byte code)
    {
        for (int x = 0; x < pattern.GetLength(0); x++)
        {
            for (int y = 0; y < pattern.GetLength(1); y++)
            {
                if (pattern[x, y] == code)
                    return new(x, y);
            }
        }
        return null;
    }
}
