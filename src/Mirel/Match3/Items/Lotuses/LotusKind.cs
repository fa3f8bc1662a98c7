namespace Match3.Elements;

/// <summary>Grows under amber.</summary>
public sealed class LotusKind() : ItemKind(ItemsComponentsLookup.Lotus)
{
    public override char Sign => 'Y';

    public override string Tile => "lotus";

    public override Target Target => Target.LOTUS;

    public override M3SoundEnum? CollectSound => M3SoundEnum.CollectLotus;

    public override bool IsOf(MidItemType type) => type == MidItemType.LOTUS;

    public override void Create(ItemsContext items, IntVector2 cell, MiddleItemData tile) => items.CreateLotus(cell);

    public override SceneObject? MakeView(ItemsEntity entity, IMatch3ViewFactory views) => views.GetLotus();
}
