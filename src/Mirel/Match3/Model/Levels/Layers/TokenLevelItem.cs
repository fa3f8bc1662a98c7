namespace Match3;

/// <summary>
/// What a layer says about a cell. The tile's name tells it, in parts between underscores: "front_lantern_3_2"
/// is a lantern of colour 3 and order 2.
/// </summary>
public abstract class TokenLevelItem
{
    /// <summary>The number at the end of the name.</summary>
    public static int GetItemIndex(string item, int defaultValue) =>
        LevelText.NumberOrNull(item[(item.LastIndexOf('_') + 1)..]) ?? defaultValue;

    public static int GetNumAt(string item, int numPlace) => LevelText.NumberOrNull(Part(item, numPlace)) ?? 0;

    public static Direction4 GetItemDirection4(string item) => Part(item, 1) switch
    {
        "r" => Direction4.Right,
        "l" => Direction4.Left,
        "u" => Direction4.Up,
        _ => Direction4.Down,
    };

    public static IntVector2 GetItemDirection(string item, int splitIdx) => Part(item, splitIdx) switch
    {
        "r" => IntVector2.Right,
        "d" => IntVector2.Down,
        "l" => IntVector2.Left,
        "u" => IntVector2.Up,
        _ => IntVector2.Zero,
    };

    /// <summary>Two letters: r, l or another; then b, t or another. "lt" looks to the upper left.</summary>
    public static IntVector2 GetItemDirection8(string item) => Part(item, 1) is [var side, var height, ..]
        ? new IntVector2(side switch { 'r' => 1, 'l' => -1, _ => 0 }, height switch { 'b' => 1, 't' => -1, _ => 0 })
        : throw new InvalidDataException($"The tile '{item}' needs a direction of two letters.");

    public static IntVector2 GetItemSize(string itemName) => new(GetNumAt(itemName, 1), GetNumAt(itemName, 2));

    /// <summary>The name of every cell's tile, in cell order.</summary>
    protected static IEnumerable<string> Names(int[] data, IReadOnlyDictionary<int, string> tileNames) =>
        data.Select(tile => tileNames.TryGetValue(tile, out var name)
            ? name ?? ""
            : throw new InvalidDataException($"Tile {tile} has no name."));

    /// <summary>The cells that hold a tile.</summary>
    protected static IEnumerable<(string Name, IntVector2 Position)> Marks(
        int[] data, int boardWidth, IReadOnlyDictionary<int, string> tileNames) =>
        Names(data, tileNames)
            .Select((name, cell) => (name, new IntVector2(cell % boardWidth, cell / boardWidth)))
            .Where(mark => !string.IsNullOrEmpty(mark.name));

    private static string? Part(string item, int place) => item.Split('_').ElementAtOrDefault(place);
}
