using Match3.Elements;

namespace Match3;

public class ForegroundItemData : TokenLevelItem
{
    /// <summary>How the names of tiles begin.</summary>
    private static readonly (string Start, FrontItemType Type)[] Types =
    [
        ("front_chain", FrontItemType.CHAIN),
        ("front_box", FrontItemType.BOX),
        ("front_chest", FrontItemType.CHEST),
        ("front_amber", FrontItemType.AMBER),
        ("front_ice", FrontItemType.ICE),
        ("front_barrel", FrontItemType.BARREL),
        ("front_golem", FrontItemType.AMETHYST),
        ("front_lantern", FrontItemType.LANTERN),
        ("front_sf", FrontItemType.SPIRIT_FRAME),
        ("front_mist", FrontItemType.DARKNESS),
        ("front_sludger", FrontItemType.SLUDGER),
    ];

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
        var type = Array.Find(Types, entry => Is(entry.Start)).Type;
        return type switch
        {
            FrontItemType.NONE when kind is null => null,
            FrontItemType.LANTERN => new ForegroundLanternData { Type = type, Kind = kind, Index = GetNumAt(name, 2), Order = GetNumAt(name, 3) },
            FrontItemType.SPIRIT_FRAME => new ForegroundSpiritFrameData
            {
                Type = type,
                Kind = kind,
                Index = GetItemIndex(name.Replace("_within", ""), 0),
                WithinSpirit = name.Contains("_within"),
            },
            FrontItemType.DARKNESS or FrontItemType.SLUDGER => new ForegroundItemData { Type = type, Kind = kind },
            _ => new ForegroundItemData { Type = type, Kind = kind, Index = GetItemIndex(name, 0) },
        };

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
