using Match3.ECS;

namespace Match3.Infrastructure;

/// <summary>Chooses moves for programs that play the game.</summary>
public static class MoveAdviser
{
    /// <summary>
    /// The greatest match of a colour that is wanted. When the level wants something else, the move that hits most of it. Else the
    /// greatest match of any colour, else a booster.
    /// </summary>
    /// <returns>The cell to take and the one to swap it with, which is the same for a booster to be tapped twice. Null when no move is left.</returns>
    public static (IntVector2 From, IntVector2 To)? Find(Contexts contexts)
    {
        var scout = new MoveScout(contexts);
        if (scout.WantsMoreThanGems && scout.FindBest() is { } best)
            return best;
        var wanted = contexts.state.GetLevelTargetColors();
        foreach (var color in wanted.Concat(contexts.board.AllColors.Except(wanted)))
        {
            foreach (var pattern in MatchCombinations.MovePatterns)
            {
                if (MovesChecker.CheckMoveAvailable(pattern, color))
                    return Read(MovesChecker.FoundMove!, MatchCombinations.OtherColorMovableElement);
            }
        }
        return MovesChecker.CanActivateBooster() ? Read(MovesChecker.FoundMove!, MatchCombinations.TargetColorElement) : null;
    }

    private static (IntVector2 From, IntVector2 To) Read(AvailableMove move, byte targetCode)
    {
        IntVector2? from = null, to = null;
        for (int x = 0; x < move.Pattern.GetLength(0); x++)
        {
            for (int y = 0; y < move.Pattern.GetLength(1); y++)
            {
                var cell = new IntVector2(x + move.ShiftX, y + move.ShiftY);
                if (move.Pattern[x, y] == MatchCombinations.TargetColorMovableElement)
                    from = cell;
                else if (move.Pattern[x, y] == targetCode)
                    to = cell;
            }
        }
        return (from!.Value, to ?? from.Value);
    }
}
