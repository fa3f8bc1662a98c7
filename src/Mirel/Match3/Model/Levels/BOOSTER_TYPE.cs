namespace Match3;

/// <summary>The boosters that players own; stored by number.</summary>
public enum BOOSTER_TYPE
{
    NONE = 0,
    SINGLE_BREAKER = 1,
    COLUMN_BREAKER = 2,
    ROW_BREAKER = 3,
    RAINBOW_BREAKER = 4,
    OVEN_BREAKER = 5,
    BEGIN_FIVE_MOVES = 6,
    BEGIN_RAINBOW_BREAKER = 7,
    BEGIN_BOMB_BREAKER = 8,
    BEGIN_COLUMN_ROW_BREAKER = 9,
    BEGIN_FROG_BREAKER = 10,
    ADD_3_MOVES = 11,
    BEGIN_2FROGS_BREAKER = 12,
    BEGIN_BOMB_ROCKET_BREAKER = 13,
}
