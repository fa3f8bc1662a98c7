/*
 * Describes gems to code that works with pieces through PieceKind. Create casts the tile's Index
 * straight to ElementColor, so level data must hold the colour's numeric value there.
 */
namespace Match3.Elements;

public sealed class GemKind() : PieceKind(ItemsComponentsLookup.Gem)
{
    public override char Sign => 'G';

    public override string Tile => "gem";

    public override Target Target => Target.GEM;

    public override bool IsOf(MidItemType type) => type == MidItemType.GEM;

    public override void Create(ItemsContext items, IntVector2 cell, MiddleItemData tile) => items.CreateGem(cell, (ElementColor)tile.Index);

    public override SceneObject? MakeView(ItemsEntity entity, IMatch3ViewFactory views) => views.GetGem(entity.color.Value);
}
