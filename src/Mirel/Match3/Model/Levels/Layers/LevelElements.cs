namespace Match3;

/// <summary>What a cell of the board is.</summary>
public enum BoardCellType
{
    NONE = 0,
    PASS_THROUGH = 1,
    BOARD = 2,
    SPAWN = 3,
    BOOK_SPAWN = 4,
    BOOK_TARGET = 5,
    COIN_SPAWN = 6,
    PORTAL_IN = 7,
    PORTAL_OUT = 8,
    HAT = 9,
}

/// <summary>What stands in a cell.</summary>
public enum MidItemType
{
    NONE = 0,
    GEM = 1,
    GATE_KEY = 2,
    SPECIAL_BOMB = 3,
    SPECIAL_RAINBOW = 4,
    SPECIAL_ROCKET_COLUMN = 5,
    SPECIAL_ROCKET_ROW = 6,
    SPECIAL_FROG = 7,
    EMPTY_SPECIAL = 8,
    CAULDRON = 9,
    CAULDRON_INGREDIENT = 10,
    BOOK = 11,
    STONING_EYE = 12,
    COIN = 13,
    LOTUS = 14,

    /// <summary>Only the name of its tile tells what it is.</summary>
    NAMED = 100,
}

/// <summary>What lies under the item of a cell.</summary>
public enum BackItemType
{
    NONE = 0,
    FOG = 1,
    SLUDGE = 2,
    CONVEYOR = 3,
    PAINT_PINK = 4,
    EXTRA_SPAWN = 5,
}

/// <summary>What covers the item of a cell.</summary>
public enum FrontItemType
{
    NONE = 0,
    CHAIN = 1,
    BOX = 2,
    CHEST = 3,
    AMBER = 4,
    LANTERN = 5,
    ICE = 6,
    BARREL = 7,
    SPIRIT_FRAME = 8,
    DARKNESS = 9,
    AMETHYST = 10,
    SLUDGER = 11,
}

/// <summary>A wall stands on the right edge of its cell (vertical) or on the lower one (horizontal).</summary>
public enum Orientation
{
    NONE = 0,
    WALL_VERTICAL = 1,
    WALL_HORIZONTAL = 2,
}
