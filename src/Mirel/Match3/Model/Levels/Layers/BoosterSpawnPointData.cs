namespace Match3;

/// <summary>A cell where boosters appear.</summary>
public sealed class BoosterSpawnPointData : TokenLevelItem
{
    public IntVector2 Position { get; init; }

    public static List<BoosterSpawnPointData> ParseData(int[] data, int boardWidth, IReadOnlyDictionary<int, string> tileNames) =>
        [.. Marks(data, boardWidth, tileNames)
            .Where(mark => mark.Name == "booster_spawn_point")
            .Select(mark => new BoosterSpawnPointData { Position = mark.Position })];
}
