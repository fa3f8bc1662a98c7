namespace Match3;

/// <summary>A cell where a sludger can appear.</summary>
public sealed class SludgerSpawnData : TokenLevelItem
{
    public IntVector2 Position { get; init; }

    public static List<SludgerSpawnData> ParseData(int[] data, int boardWidth, IReadOnlyDictionary<int, string> tileNames) =>
        [.. Marks(data, boardWidth, tileNames)
            .Where(mark => mark.Name == "sludger_spawn")
            .Select(mark => new SludgerSpawnData { Position = mark.Position })];
}
