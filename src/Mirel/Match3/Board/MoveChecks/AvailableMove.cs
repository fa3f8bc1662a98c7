namespace Match3.ECS;

/// <summary>A move to show to the player.</summary>
/// <param name="Pattern">The cells of the move, coded as in the move patterns.</param>
/// <param name="ShiftX">The column of the pattern's first corner.</param>
/// <param name="ShiftY">The row of the pattern's first corner.</param>
public sealed record AvailableMove(byte[,] Pattern, int ShiftX, int ShiftY)
{
    /// <summary>Between two neighbours; null for other cells.</summary>
    public static AvailableMove? ForSwap(IntVector2 posFrom, IntVector2 posTo)
    {
        if (posFrom.x == posTo.x == (posFrom.y == posTo.y))
        {
            Log.Error($"Unexpected swap positions: {posFrom}, {posTo}");
            return null;
        }
        var first = posFrom.y < posTo.y || posFrom.x < posTo.x ? posFrom : posTo;
        byte[,] pattern = posFrom.y == posTo.y
            ? new byte[,] { { MatchCombinations.TargetColorMovableElement }, { MatchCombinations.TargetColorElement } }
            : new byte[,] { { MatchCombinations.TargetColorMovableElement, MatchCombinations.TargetColorElement } };
        return new(pattern, first.x, first.y);
    }

    public static AvailableMove ForClick(IntVector2 pos) => new(new byte[,] { { MatchCombinations.TargetColorMovableElement } }, pos.x, pos.y);

    /// <summary>The cells whose items take part.</summary>
    public IEnumerable<IntVector2> GetPositions()
    {
        for (int x = 0; x < Pattern.GetLength(0); x++)
        {
            for (int y = 0; y < Pattern.GetLength(1); y++)
            {
                if (Pattern[x, y] is MatchCombinations.TargetColorElement or MatchCombinations.TargetColorMovableElement)
                    yield return new(x + ShiftX, y + ShiftY);
            }
        }
    }

    public override string ToString() => $"{{{string.Join(", ", GetPositions())}}}";
}
