/*
 * Sets the rules for chains as covers: how they are created, matched, hit and shown. Most answers
 * are fixed values that shared cover code can ask for; the work happens in Explode, which passes
 * the hit on to the cover.
 */
using Match3.ECS;
using Match3.ECS.Components.Items;

namespace Match3.Elements;

/// <summary>Holds its item, which can still be matched: that opens the chain in place of taking the item.</summary>
public sealed class ChainKind() : CoverKind(FrontItemsComponentsLookup.Chain)
{
    public override char Sign => 'c';

    public override string Tile => "front_chain";

    public override Target Target => Target.CHAIN;

    public override bool FliesToCounter => false;

    public override bool LetsMatch => true;

    public override bool IsWornDownByHits => true;

    public override bool IsFrogTarget => true;

    public override (EffectType Effect, M3SoundEnum Sound)? Crack => (EffectType.ChainsBreak, M3SoundEnum.ChainsBreak);

    public override bool CracksWithEachHit => false;

    public override void Create(FrontItemsContext covers, IntVector2 cell, ForegroundItemData tile, LevelConfig level) => covers.CreateChain(cell, tile.Index);

    public override bool Explode(FrontItemsEntity cover, DestructionSource exploder, M3Settings settings)
    {
        // The exploder is passed along with the hit, and the explosion is reported as taken
        // whatever the hit did.
        cover.TakeHit(exploder);
        return true;
    }

    public override SceneObject? MakeView(FrontItemsEntity entity, IMatch3ViewFactory views) => views.GetChains();
}
