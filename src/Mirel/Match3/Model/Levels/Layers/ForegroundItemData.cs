using Match3.Elements;

namespace Match3;

public class ForegroundItemData : TokenLevelItem
{
    public FrontItemType Type { get; init; } = FrontItemType.NONE;

    /// <summary>Null for tiles that become no cover.</summary>
    public CoverKind? Kind { get; private init; }

    /// <summary>The cover's layers; the colour of a lantern; the shape of an amethyst.</summary>
    public int Index { get; init; } = -1;

    /// <summary>One entry for each cell; null where nothing covers it.</summary>
    public static List<ForegroundItemData?> ParseData(int[] data, IReadOnlyDictionary<int, string> tileNames) =>
        [.. Names(data, tileNames).Select(DataToCageType)];

    public static ForegroundItemData? DataToCageType(string? name)
    {
        if (string.IsNullOrEmpty(name))
            return null;
        var kind = CoverKind.All.FirstOrDefault(kind => kind.Tile.Length > 0 && Is(kind.Tile));
        if (Is("front_lantern"))
            return new ForegroundLanternData { Type = FrontItemType.LANTERN, Kind = kind, Index = GetNumAt(name, 2), Order = GetNumAt(name, 3) };
        if (Is("front_sf"))
            return new ForegroundSpiritFrameData
            {
                Type = FrontItemType.SPIRIT_FRAME,
                Kind = kind,
                Index = GetItemIndex(name.Replace("_within", ""), 0),
                WithinSpirit = name.Contains("_within"),
            };
        if (Is("front_mist"))
            return new ForegroundItemData { Type = FrontItemType.DARKNESS, Kind = kind };
        if (Is("front_sludger"))
            return new ForegroundItemData { Type = FrontItemType.SLUDGER, Kind = kind };
        var type = Is("front_chain") ? FrontItemType.CHAIN
            : Is("front_box") ? FrontItemType.BOX
            : Is("front_chest") ? FrontItemType.CHEST
            : Is("front_amber") ? FrontItemType.AMBER
            : Is("front_ice") ? FrontItemType.ICE
            : Is("front_barrel") ? FrontItemType.BARREL
            : Is("front_golem") ? FrontItemType.AMETHYST
            : FrontItemType.NONE;
        return type == FrontItemType.NONE && kind is null ? null : new ForegroundItemData { Type = type, Kind = kind, Index = GetItemIndex(name, 0) };

        bool Is(string start) => name.StartsWith(start, StringComparison.Ordinal);
    }
}

public sealed class ForegroundLanternData : ForegroundItemData
{
    public int Order { get; init; }
}

public sealed class ForegroundSpiritFrameData : ForegroundItemData
{
    public bool WithinSpirit { get; init; }
}
