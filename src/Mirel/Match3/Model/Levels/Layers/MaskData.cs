namespace Match3;

/// <summary>A mask under the items. Its cell is the lower left one of the area it covers.</summary>
public sealed class MaskData : TokenLevelItem
{
    public string Name { get; init; } = "";

    public IntVector2 Position { get; init; }

    public IntVector2 Size { get; init; }

    public bool Covers(IntVector2 cell) =>
        cell.x >= Position.x && cell.x < Position.x + Size.x && cell.y <= Position.y && cell.y > Position.y - Size.y;

    public static List<MaskData> ParseData(int[] data, int boardWidth, IReadOnlyDictionary<int, string> tileNames) =>
        [.. Marks(data, boardWidth, tileNames).Select(mark => DataToMaskType(mark.Name, mark.Position))];

    public static MaskData DataToMaskType(string name, IntVector2 position) =>
        new() { Name = name, Position = position, Size = GetItemSize(name) };
}
