namespace Mirel.Location;

/// <summary>What an object stands on or among; each layer lies over the one before.</summary>
public enum LayerEnum
{
    FLOORS = 0,
    TOPFLOORS = 1,
    OBJECTS = 2,
    FOW_DECOR = 3,
}

/// <summary>Kinds of things in the whole game. On a location FLOOR, TOPFLOOR, FOW_DECOR, OBJECT, MOB, WALL and AVATAR behave in their own ways.</summary>
public enum TypeEnum
{
    NULL = 0,
    CONFIG = 1,
    OBJECT = 2,
    QUESTS_SET = 3,
    FLOOR = 4,
    TOPFLOOR = 5,
    MOB = 6,
    AVATAR = 7,
    CHARACTER = 8,
    WALL = 9,
    QUESTS = 10,
    QUEST_LINE = 11,
    MACHINE = 12,
    RECIPE = 13,
    TOOL = 14,
    SPECIAL = 15,
    GREEN = 16,
    RESOURCES = 17,
    CONSUMABLES = 18,
    SHOP = 19,
    INVENTORY = 20,
    REAL = 21,
    MONEY = 22,
    HIDDEN_KEY = 23,
    BG_OBJECT = 24,
    BG_TEXTURE = 25,
    ICON = 26,
    OBJECTS = 27,
    GLOBAL = 28,
    IMPROVEMENT = 29,
    COMMON = 30,
    UNCOMMON = 31,
    RARE = 32,
    QUEST = 33,
    SEASON2 = 34,
    FOW_DECOR = 35,
}

/// <summary>What figures can act out.</summary>
public enum CharacterAnimation
{
    none = 0,
    idle = 1,
    walk = 2,
    cast = 3,
    use = 4,
    hit = 5,
}

/// <summary>Where a figure looks, as seen on the screen.</summary>
public enum DirectionEnum
{
    UpperLeft = 0,
    UpperRight = 1,
    LowerLeft = 2,
    LowerRight = 3,
}
