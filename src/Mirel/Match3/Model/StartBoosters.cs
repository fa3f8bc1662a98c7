/*
 * Turns the list of chosen boosters into three flags and derives from them how many items each one
 * brings; a null list means none. The counts are computed on each read, so they follow later
 * changes to the flags.
 */
namespace Match3.ECS;

/// <summary>The boosters that the player takes into a level.</summary>
public sealed class StartBoosters(BOOSTER_TYPE[]? boosters)
{
    public bool Frogs = boosters?.Contains(BOOSTER_TYPE.BEGIN_2FROGS_BREAKER) ?? false;
    public bool BombRocket = boosters?.Contains(BOOSTER_TYPE.BEGIN_BOMB_ROCKET_BREAKER) ?? false;
    public bool Rainbow = boosters?.Contains(BOOSTER_TYPE.BEGIN_RAINBOW_BREAKER) ?? false;

    public int FrogsCount => Frogs ? 2 : 0;

    public int BombsCount => BombRocket ? 1 : 0;

    public int RocketsCount => BombRocket ? 1 : 0;

    public int RainbowsCount => Rainbow ? 1 : 0;

    public int TotalItemsCount => FrogsCount + BombsCount + RocketsCount + RainbowsCount;
}
