namespace Match3.ECS;

/// <summary>
/// The shapes that make a match, and those that are one swap away from one. A grid is indexed by x, then y; below, each text
/// is one column of the shape, from top to bottom.
/// </summary>
public static class MatchCombinations
{
    /// <summary>Any cell will do.</summary>
    public const byte OtherColorElement = 0;

    public const byte TargetColorElement = 1;

    /// <summary>The item that the swap brings in. Its neighbour is the cell of the next code.</summary>
    public const byte TargetColorMovableElement = 2;

    /// <summary>Where the swap brings it.</summary>
    public const byte OtherColorMovableElement = 3;

    public static readonly byte[][,] BasePatterns =
    [
        Grid("11111", "00100", "00100"),
        Grid("11111"),
        Grid("1111", "0100", "0100"),
        Grid("1111", "0010", "0010"),
        Grid("010", "010", "111"),
        Grid("100", "100", "111"),
        Grid("1111"),
        Grid("111", "110"),
        Grid("110", "111"),
        Grid("11", "11"),
        Grid("111"),
    ];

    public static readonly byte[] PatternRotationCounts = [4, 2, 4, 4, 4, 4, 2, 4, 4, 1, 2];

    public static readonly byte[][,] MoveBasePatterns =
    [
        Grid("00200", "11311", "00100", "00100"),
        Grid("00200", "11311"),
        Grid("0200", "1311", "0100", "0100"),
        Grid("0020", "1131", "0010", "0010"),
        Grid("010", "010", "131", "020"),
        Grid("100", "100", "311", "200"),
        Grid("200", "311", "100", "100"),
        Grid("0020", "1131"),
        Grid("1131", "0020"),
        Grid("020", "131", "110"),
        Grid("110", "131", "020"),
        Grid("02", "13", "11"),
        Grid("20", "31", "11"),
        Grid("113", "002"),
        Grid("002", "113"),
        Grid("131", "020"),
        Grid("1132"),
    ];

    /// <summary>The booster that each of <see cref="Patterns"/> earns. Lines of three, the last ones, earn none.</summary>
    public static readonly BoosterType[] PatternRewards =
    [
        .. Enumerable.Repeat(BoosterType.Rainbow, 6),
        .. Enumerable.Repeat(BoosterType.Bomb, 16),
        BoosterType.RocketRow,
        BoosterType.RocketColumn,
        .. Enumerable.Repeat(BoosterType.Frog, 9),
    ];

    /// <summary>The same for <see cref="MovePatterns"/>.</summary>
    public static readonly BoosterType[] MovePatternRewards =
    [
        .. Enumerable.Repeat(BoosterType.Rainbow, 8),
        .. Enumerable.Repeat(BoosterType.Bomb, 20),
        .. Enumerable.Repeat(BoosterType.RocketRow, 4),
        .. Enumerable.Repeat(BoosterType.RocketColumn, 4),
        .. Enumerable.Repeat(BoosterType.Frog, 16),
    ];

    /// <summary>The best come first: who tries them in order finds the greatest reward.</summary>
    public static readonly byte[][,] Patterns = GetPatterns();

    public static readonly byte[][,] MovePatterns = GetMovePatterns();

    /// <summary>One of these is part of every match.</summary>
    public static readonly byte[][,] FastPatterns = GetFastPatterns();

    /// <param name="reward">Undefined asks for the lines of three.</param>
    public static byte[][,] GetRewardMovePatterns(BoosterType reward) => reward == BoosterType.Undefined
        ? MovePatterns[MovePatternRewards.Length..]
        : [.. MovePatterns.Where((_, i) => i < MovePatternRewards.Length && MovePatternRewards[i] == reward)];

    /// <summary>Where items could be placed so that a swap earns the booster. Each pattern is given with its first place around the cell.</summary>
    public static PatternBlueprint[] GetMovePatternsForSpecial(CellContent[,] matchTable, IntVector2 requiredPos, BoosterType specialType)
    {
        var blueprints = new List<PatternBlueprint>();
        foreach (var pattern in GetRewardMovePatterns(specialType))
        {
            if (Matching.TestSpawnPatternWithRequiredPos(pattern, matchTable, requiredPos, out int shiftX, out int shiftY))
                blueprints.Add(new(pattern, shiftX, shiftY));
        }
        return [.. blueprints];
    }

    private static byte[][,] GetPatterns() => [.. BasePatterns.SelectMany((pattern, i) => Rotations(pattern, PatternRotationCounts[i]))];

    private static byte[][,] GetMovePatterns() => [.. MoveBasePatterns.SelectMany(pattern => Rotations(pattern, 4))];

    private static byte[][,] GetFastPatterns() =>
        [.. Patterns.Where(pattern => (pattern.GetLength(0), pattern.GetLength(1)) is (3, 1) or (1, 3) or (2, 2))];

    private static IEnumerable<byte[,]> Rotations(byte[,] pattern, int count)
    {
        for (int i = 0; i < count; i++)
        {
            yield return pattern;
            pattern = Rotate(pattern);
        }
    }

    private static byte[,] Rotate(byte[,] pattern)
    {
        int width = pattern.GetLength(1), height = pattern.GetLength(0);
        var rotated = new byte[width, height];
        for (int x = 0; x < width; x++)
        {
            for (int y = 0; y < height; y++)
                rotated[x, y] = pattern[y, width - 1 - x];
        }
        return rotated;
    }

    private static byte[,] Grid(params string[] columns)
    {
        var grid = new byte[columns.Length, columns[0].Length];
        for (int x = 0; x < columns.Length; x++)
        {
            for (int y = 0; y < columns[x].Length; y++)
                grid[x, y] = (byte)(columns[x][y] - '0');
        }
        return grid;
    }
}
