namespace Match3;

/// <summary>A wall on the right or lower edge of its cell. On the left and upper border that cell lies outside the board.</summary>
public sealed class WallData : TokenLevelItem
{
    public Orientation Orientation { get; init; }

    public IntVector2 Position { get; init; }

    public static List<WallData> ParseData(int[] data, int boardWidth, IReadOnlyDictionary<int, string> tileNames) =>
        [.. Marks(data, boardWidth, tileNames).SelectMany(mark => DataToWallType(mark.Name, mark.Position))];

    /// <summary>"wall_lt" puts walls on the left and top edges of a cell; r and d are the right and lower ones.</summary>
    public static IEnumerable<WallData> DataToWallType(string name, IntVector2 position)
    {
        if (!name.StartsWith("wall_", StringComparison.Ordinal))
            yield break;
        var edges = name.Replace("wall_", "");
        if (edges.Contains('l'))
            yield return new WallData { Orientation = Orientation.WALL_VERTICAL, Position = position + IntVector2.Left };
        if (edges.Contains('r'))
            yield return new WallData { Orientation = Orientation.WALL_VERTICAL, Position = position };
        if (edges.Contains('t'))
            yield return new WallData { Orientation = Orientation.WALL_HORIZONTAL, Position = position + IntVector2.Up };
        if (edges.Contains('d'))
            yield return new WallData { Orientation = Orientation.WALL_HORIZONTAL, Position = position };
    }
}
