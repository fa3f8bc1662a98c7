using Match3.ECS;

namespace Match3.Elements;

/// <summary>Bombs, rockets, frogs and rainbows.</summary>
public sealed class BoosterKind() : PieceKind(ItemsComponentsLookup.Booster)
{
    public override char Sign => '*';

    public override string Tile => "special";

    public override bool IsOf(MidItemType type) => TypeOf(type) != BoosterType.Undefined;

    public override void Create(ItemsContext items, IntVector2 cell, MiddleItemData tile) => items.CreateBooster(cell, TypeOf(tile.Type));

    /// <summary>Undefined for what is no booster.</summary>
    public static BoosterType TypeOf(MidItemType type) => type switch
    {
        MidItemType.SPECIAL_BOMB => BoosterType.Bomb,
        MidItemType.SPECIAL_RAINBOW => BoosterType.Rainbow,
        MidItemType.SPECIAL_ROCKET_COLUMN => BoosterType.RocketColumn,
        MidItemType.SPECIAL_ROCKET_ROW => BoosterType.RocketRow,
        MidItemType.SPECIAL_FROG => BoosterType.Frog,
        _ => BoosterType.Undefined,
    };

    public override SceneObject? MakeView(ItemsEntity entity, IMatch3ViewFactory views) => entity.booster.Type switch
    {
        BoosterType.Bomb => views.GetBooster(BoosterViewType.Bomb),
        BoosterType.Frog => views.GetBooster(BoosterViewType.Frog),
        BoosterType.RocketColumn => views.GetBooster(BoosterViewType.Column),
        BoosterType.RocketRow => views.GetBooster(BoosterViewType.Row),
        BoosterType.Rainbow => views.GetBooster(BoosterViewType.Rainbow),
        _ => null,
    };
}

/// <summary>A bottle that hits fill.</summary>
public sealed class EmptyBoosterKind() : LiveItemKind(ItemsComponentsLookup.EmptyBooster)
{
    public override char Sign => 'o';

    public override bool IsSelectable => true;

    public override bool IsOf(MidItemType type) => type == MidItemType.EMPTY_SPECIAL;

    public override void Create(ItemsContext items, IntVector2 cell, MiddleItemData tile) =>
        items.CreateEmptyBooster(cell, ((EmptySpecialItemData)tile).Reborn);

    public override void MatchBeside(ItemsEntity item, int hits)
    {
        if (!item.hasMoving)
            base.MatchBeside(item, hits);
    }

    public override SceneObject? MakeView(ItemsEntity entity, IMatch3ViewFactory views) => views.GetEmptyBottle();
}
