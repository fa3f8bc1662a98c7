namespace Match3;

/// <summary>From this cell on, items fall another way.</summary>
public sealed class GravityData : TokenLevelItem
{
    public IntVector2 Position { get; init; }

    public Direction4 Direction { get; init; }

    public static List<GravityData> ParseData(int[] data, int boardWidth, IReadOnlyDictionary<int, string> tileNames) =>
        [.. Marks(data, boardWidth, tileNames).Select(mark => DataToBackgroundType(mark.Name, mark.Position)).OfType<GravityData>()];

    public static GravityData? DataToBackgroundType(string name, IntVector2 position) =>
        name.StartsWith("gravity", StringComparison.Ordinal)
            ? new GravityData { Position = position, Direction = GetItemDirection4(name) }
            : null;
}
