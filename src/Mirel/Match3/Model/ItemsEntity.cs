using Match3.ECS;
using Match3.ECS.Components.Items;
using Match3.ECS.Systems;
using Match3.Elements;

namespace Match3;

public sealed partial class ItemsEntity
    : IDestroyedEntity, IDestroyableByLevel, IMovableItem, IStoneable, ITargetable, IViewable, IMovingView, IViewEntity, IViewableByLives
{
    public bool IsBomb => hasBooster && booster.Type == BoosterType.Bomb;

    public bool IsFrog => hasBooster && booster.Type == BoosterType.Frog;

    public bool IsRocket => IsRocketRow || IsRocketColumn;

    public bool IsRocketRow => hasBooster && booster.Type == BoosterType.RocketRow;

    public bool IsRocketColumn => hasBooster && booster.Type == BoosterType.RocketColumn;

    public bool IsRainbow => hasBooster && booster.Type == BoosterType.Rainbow;

    /// <summary>Null for what has lost its kind, such as a booster that has merged with another.</summary>
    public ItemKind? Kind => ItemKind.Of(this);

    /// <summary>Whether the player can tap and swap items of this kind, whatever holds this one at the moment.</summary>
    public bool IsSelectable => Kind is { IsSelectable: true };

    // All reasons share the one Locked flag: giving up any of them unlocks the item, whoever else had locked it.

    /// <summary>An explosion has hit it, and it still has to answer. Until then nothing else gets hold of it.</summary>
    public bool IsExplodeLocked
    {
        get => isLocked && isExploded;
        set => isExploded = isLocked = value;
    }

    public bool IsMatchLocked
    {
        get => isLocked && isMatched;
        set => isMatched = isLocked = value;
    }

    public bool IsCoverLocked
    {
        get => isLocked && isCovered;
        set => isCovered = isLocked = value;
    }

    public bool IsMatchesTargetParams(StateEntity target)
    {
        if (target.hasColor && !(hasColor && color.Value == target.color.Value))
            return false;
        return !hasBoosterReadyToCollect || Accepts(target.target.Type, boosterReadyToCollect.Type);
    }

    /// <summary>Lotuses, books, cauldrons and used boosters count at the end of their destruction, the others at its beginning.</summary>
    public bool ReadyToCollect()
    {
        if (isLotus || isBook || hasBoosterReadyToCollect)
            return isDestroyed;
        return hasCauldron ? cauldron.IsMainPart && isDestroyed : hasDestroying;
    }

    private static bool Accepts(Target target, BoosterTargetType used) => target switch
    {
        Target.BOOSTER => used <= BoosterTargetType.Frog,
        Target.RAINBOW => used == BoosterTargetType.Rainbow,
        Target.ROCKET => used == BoosterTargetType.Rocket,
        Target.BOMB => used == BoosterTargetType.Bomb,
        Target.FROG => used == BoosterTargetType.Frog,
        Target.RAINBOW_BOOSTER => used is >= BoosterTargetType.RainbowAndRainbow and <= BoosterTargetType.RainbowAndFrog,
        Target.RAINBOW_RAINBOW => used == BoosterTargetType.RainbowAndRainbow,
        Target.RAINBOW_ROCKET => used == BoosterTargetType.RainbowAndRocket,
        Target.RAINBOW_BOMB => used == BoosterTargetType.RainbowAndBomb,
        Target.RAINBOW_FROG => used == BoosterTargetType.RainbowAndFrog,
        Target.ROCKET_ROCKET => used == BoosterTargetType.RocketAndRocket,
        Target.ROCKET_BOMB => used == BoosterTargetType.RocketAndBomb,
        Target.ROCKET_FROG => used == BoosterTargetType.RocketAndFrog,
        Target.BOMB_BOMB => used == BoosterTargetType.BombAndBomb,
        Target.BOMB_FROG => used == BoosterTargetType.BombAndFrog,
        Target.FROG_FROG => used == BoosterTargetType.FrogAndFrog,
        _ => true,
    };
}
