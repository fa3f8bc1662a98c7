namespace Match3;

public sealed class BackgroundItemData : TokenLevelItem
{
    public BackItemType Type { get; init; } = BackItemType.NONE;

    public IntVector2 Direction { get; init; } = IntVector2.Zero;

    /// <summary>The layers of fog or sludge; links the ends of conveyors, where -1 links nothing.</summary>
    public int Index { get; init; } = -1;

    /// <summary>One entry for each cell; null where it has nothing.</summary>
    public static List<BackgroundItemData?> ParseData(int[] data, IReadOnlyDictionary<int, string> tileNames) =>
        [.. Names(data, tileNames).Select(DataToBackgroundType)];

    public static BackgroundItemData? DataToBackgroundType(string? name)
    {
        if (string.IsNullOrEmpty(name))
            return null;
        if (name == "back_extra_spawn")
            return new BackgroundItemData { Type = BackItemType.EXTRA_SPAWN };
        if (name == "back_paint_pink")
            return new BackgroundItemData { Type = BackItemType.PAINT_PINK };
        if (name.StartsWith("back_fog", StringComparison.Ordinal))
            return new BackgroundItemData { Type = BackItemType.FOG, Index = GetItemIndex(name) };
        if (name.StartsWith("back_sludge", StringComparison.Ordinal))
            return new BackgroundItemData { Type = BackItemType.SLUDGE, Index = GetItemIndex(name) };
        if (name.StartsWith("conveyor", StringComparison.Ordinal))
            return new BackgroundItemData
            {
                Type = BackItemType.CONVEYOR,
                Index = GetItemIndex(name, -1),
                Direction = GetItemDirection(name, 1),
            };
        return new BackgroundItemData();
    }

    public static int GetItemIndex(string item) => GetItemIndex(item, 0);
}
