using Match3.ECS;
using Match3.ECS.Components.Items;

namespace Match3.Elements;

/// <summary>Takes in gems of its colour. Blasts end at it and do it no harm.</summary>
public sealed class LanternKind() : CoverKind(FrontItemsComponentsLookup.Lantern)
{
    public override char Sign => 'l';

    public override string Tile => "front_lantern";

    public override Target Target => Target.LANTERN;

    public override bool CoversItem => true;

    public override bool IsBlastProof => true;

    public override void Create(FrontItemsContext covers, IntVector2 cell, ForegroundItemData tile, LevelConfig level) =>
        covers.CreateLantern(cell, (ElementColor)tile.Index, level.LanternHits[tile.Index - 1], ((ForegroundLanternData)tile).Order);

    public override bool Explode(FrontItemsEntity cover, DestructionSource exploder, M3Settings settings) => true;

    public override SceneObject? MakeView(FrontItemsEntity entity, IMatch3ViewFactory views) => views.GetLantern();
}
