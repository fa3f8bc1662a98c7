namespace Match3;

/// <summary>The boosters that players own; stored by number.</summary>
public enum BOOSTER_TYPE
{
    NONE = 0,

    /// <summary>The magic wand: clears one cell during the level.</summary>
    SINGLE_BREAKER = 1,

    /// <summary>The lightning, a tool for a column. Players can own it, but no level has a button for it.</summary>
    COLUMN_BREAKER = 2,

    /// <summary>The wave, a tool for a row. No level has a button for it.</summary>
    ROW_BREAKER = 3,

    /// <summary>A rainbow as a tool. It has no item, so nobody can own it.</summary>
    RAINBOW_BREAKER = 4,

    /// <summary>The wind. No level has a button for it.</summary>
    OVEN_BREAKER = 5,

    /// <summary>Five more moves from the start. It has no item, so nobody can own it.</summary>
    BEGIN_FIVE_MOVES = 6,

    /// <summary>The rainbow that is chosen before the level.</summary>
    BEGIN_RAINBOW_BREAKER = 7,

    /// <summary>A bomb that is won during the level.</summary>
    BEGIN_BOMB_BREAKER = 8,

    /// <summary>A rocket that is won during the level; chance decides whether it clears a row or a column.</summary>
    BEGIN_COLUMN_ROW_BREAKER = 9,

    /// <summary>A frog that is won during the level.</summary>
    BEGIN_FROG_BREAKER = 10,

    /// <summary>Three more moves, won during the level.</summary>
    ADD_3_MOVES = 11,

    /// <summary>The two frogs that are chosen before the level.</summary>
    BEGIN_2FROGS_BREAKER = 12,

    /// <summary>The bomb and the rocket that are chosen before the level.</summary>
    BEGIN_BOMB_ROCKET_BREAKER = 13,
}
