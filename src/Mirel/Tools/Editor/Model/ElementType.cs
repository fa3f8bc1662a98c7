/*
 * Gives fixed numbers to the kinds of element, the gem colours and the walls of a cell.
 */
namespace LevelEditor;

/// <summary>What can be drawn. The table of what goes together is indexed by these values.</summary>
public enum ElementType
{
    NONE = 0,
    GEM = 1,
    SPECIAL = 2,
    CAULDRON = 3,
    CAULDRON_INGREDIENT = 4,
    BOOK = 5,
    STONING_EYE = 6,
    COIN = 7,
    LOTUS = 8,
    CHAIN = 9,
    BOX = 10,
    CHEST = 11,
    AMBER = 12,
    LANTERN = 13,
    ICE = 14,
    BARREL = 15,
    SPIRIT_FRAME = 16,
    DARKNESS = 17,
    AMETHYST = 18,
    SLUDGER = 19,
    FOG = 20,
    SLUDGE = 21,
    CONVEYOR = 22,
    EXTRA_SPAWN = 23,
    PASS_THROUGH = 24,
    BOARD = 25,
    SPAWN = 26,
    BOOK_SPAWN = 27,
    BOOK_TARGET = 28,
    COIN_SPAWN = 29,
    PORTAL = 30,
    HAT = 31,
    WALL = 32,
    GRAVITY = 33,
    CAULDRON_WAY = 34,
    EMPTY_BOOSTER = 35,
    EMPTY_BOOSTER_SPAWN = 36,
    SLUDGER_SPAWN = 37,
    GATE = 38,
    GATE_KEY = 39,
    MASK = 40,
    PAINT_PINK = 41,
}

/// <summary>
/// Starts at 1, as LevelTarget.ColorId holds these numbers and has 0 for a target that is no gem.
/// </summary>
public enum GemColor
{
    Water = 1,
    Nature = 2,
    Air = 3,
    Earth = 4,
    Fire = 5,
    Love = 6,
}

/// <summary>The walls of a cell.</summary>
[Flags]
public enum BorderSide
{
    /// <summary>
    /// A bit of its own, not zero: Right with Bottom is 2 | 4 = 6 and lacks it.
    /// </summary>
    None = 1,
    Right = 2,
    Bottom = 4,
}
