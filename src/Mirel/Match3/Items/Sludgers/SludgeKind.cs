/*
 * Describes sludge as a ground kind: its tile, its level target, what can hit it and how it is
 * made and shown.
 */
namespace Match3.Elements;

/// <summary>Grows under the feet of sludgers.</summary>
public sealed class SludgeKind() : GroundKind(BackItemsComponentsLookup.Sludge)
{
    public override char Sign => 's';

    public override string Tile => "back_sludge";

    public override Target Target => Target.SLUDGE;

    public override bool FliesToCounter => false;

    public override bool IsHitByMatch => true;

    public override bool IsOf(BackItemType type) => type == BackItemType.SLUDGE;

    /// <summary>
    /// The tile's index goes in where SludgerActionSystem passes 1 for new sludge.
    /// </summary>
    public override void Create(BackItemsContext ground, IntVector2 cell, BackgroundItemData tile) => ground.CreateSludge(cell, tile.Index);

    /// <summary>
    /// While stoned, sludge is shielded from explosions.
    /// </summary>
    public override bool IsHitByExplosion(BackItemsEntity item) => !item.hasStoned;

    public override SceneObject? MakeView(BackItemsEntity entity, IMatch3ViewFactory views) => views.GetSludge();
}
