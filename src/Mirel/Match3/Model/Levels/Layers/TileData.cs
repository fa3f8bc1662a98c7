namespace Match3;

public sealed class TileData : TokenLevelItem
{
    public BoardCellType Type { get; init; } = BoardCellType.NONE;

    /// <summary>Pairs portals; tells hats apart.</summary>
    public int Index { get; init; } = -1;

    public static List<TileData> ParseData(int[] data, IReadOnlyDictionary<int, string> tileNames) =>
        [.. Names(data, tileNames).Select(DataToTileType)];

    public static TileData DataToTileType(string? name)
    {
        if (string.IsNullOrEmpty(name))
            return new TileData();
        if (name.StartsWith("portal_in", StringComparison.Ordinal))
            return new TileData { Type = BoardCellType.PORTAL_IN, Index = GetItemIndex(name, 0) };
        if (name.StartsWith("portal_out", StringComparison.Ordinal))
            return new TileData { Type = BoardCellType.PORTAL_OUT, Index = GetItemIndex(name, 0) };
        if (name.StartsWith("board_hat", StringComparison.Ordinal))
            return new TileData { Type = BoardCellType.HAT, Index = GetItemIndex(name, 0) };
        return new TileData
        {
            Type = name switch
            {
                "board_pass_through" => BoardCellType.PASS_THROUGH,
                "board" => BoardCellType.BOARD,
                "board_spawn" => BoardCellType.SPAWN,
                "board_book_spawn" => BoardCellType.BOOK_SPAWN,
                "board_book_target" => BoardCellType.BOOK_TARGET,
                "board_coin_spawn" => BoardCellType.COIN_SPAWN,
                _ => BoardCellType.NONE,
            },
        };
    }
}
