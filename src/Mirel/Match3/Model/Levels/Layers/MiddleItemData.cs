using Match3.Elements;

namespace Match3;

public class MiddleItemData : TokenLevelItem
{
    public MidItemType Type { get; init; } = MidItemType.NONE;

    /// <summary>The colour of gems and keys, the lives of coins, the kind of ingredients. A gem below 1 gets a random colour.</summary>
    public int Index { get; init; } = -1;

    /// <summary>That of a named one; null for all others.</summary>
    public ItemKind? Kind { get; private init; }

    /// <summary>One entry for each cell, never null.</summary>
    public static List<MiddleItemData> ParseData(int[] data, IReadOnlyDictionary<int, string> tileNames) =>
        [.. Names(data, tileNames).Select(DataToItemType)];

    public static MiddleItemData DataToItemType(string? name)
    {
        if (string.IsNullOrEmpty(name))
            return new MiddleItemData();
        if (name.EndsWith("empty", StringComparison.Ordinal))
            return new EmptySpecialItemData { Type = MidItemType.EMPTY_SPECIAL, Reborn = Special(name.Replace("_empty", "")) };
        if (name.StartsWith("eye", StringComparison.Ordinal))
            return new EyeItemData
            {
                Type = MidItemType.STONING_EYE,
                Direction = GetItemDirection8(name),
                IsOff = name.Contains("off"),
            };
        if (name.StartsWith("ingredient", StringComparison.Ordinal))
            return Item(MidItemType.CAULDRON_INGREDIENT, GetItemIndex(name, 0));
        if (name.StartsWith("gate_key", StringComparison.Ordinal))
            return Item(MidItemType.GATE_KEY, GetItemIndex(name, 0));
        return name switch
        {
            "book" => Item(MidItemType.BOOK),
            "gem_random" => Item(MidItemType.GEM),
            "gem_water" => Gem(ElementColor.Water),
            "gem_nature" => Gem(ElementColor.Nature),
            "gem_air" => Gem(ElementColor.Air),
            "gem_earth" => Gem(ElementColor.Earth),
            "gem_fire" => Gem(ElementColor.Fire),
            "gem_love" => Gem(ElementColor.Love),
            "coin" => Item(MidItemType.COIN, 1),
            "coin_dirty" => Item(MidItemType.COIN, 2),
            "coin_very_dirty" => Item(MidItemType.COIN, 3),
            "lotus" => Item(MidItemType.LOTUS),
            "cauldron" => Item(MidItemType.CAULDRON),
            _ => Special(name) is not MidItemType.NONE and var booster ? Item(booster) : Named(name),
        };
    }

    private static MiddleItemData Named(string name) =>
        ItemKind.All.FirstOrDefault(kind => kind.Tile.Length > 0 && kind.IsOf(MidItemType.NAMED) && name.StartsWith(kind.Tile, StringComparison.Ordinal)) is { } kind
            ? new() { Type = MidItemType.NAMED, Kind = kind, Index = GetItemIndex(name, 1) }
            : new();

    private static MidItemType Special(string name) => name switch
    {
        "special_bomb" => MidItemType.SPECIAL_BOMB,
        "special_rainbow" => MidItemType.SPECIAL_RAINBOW,
        "special_bottle_v" => MidItemType.SPECIAL_ROCKET_COLUMN,
        "special_bottle_h" => MidItemType.SPECIAL_ROCKET_ROW,
        "special_frog" => MidItemType.SPECIAL_FROG,
        _ => MidItemType.NONE,
    };

    private static MiddleItemData Item(MidItemType type, int index = -1) => new() { Type = type, Index = index };

    private static MiddleItemData Gem(ElementColor color) => Item(MidItemType.GEM, (int)color);
}

/// <summary>A spent booster; a match beside it brings it back.</summary>
public sealed class EmptySpecialItemData : MiddleItemData
{
    public MidItemType Reborn { get; init; } = MidItemType.NONE;
}

public sealed class EyeItemData : MiddleItemData
{
    public IntVector2 Direction { get; init; }

    public bool IsOff { get; init; }
}
