/*
 * Defines the chest cover that turns hits into coins. Blasts on it, blasts beside it and matches
 * beside it end in Explode, which counts a hit and starts a delay. The count is read by
 * CofferActivateSystem, which pays for it at the level given in Create.
 */
using Match3.ECS;
using Match3.ECS.Components.Items;

namespace Match3.Elements;

/// <summary>Counts the hits that it takes, and gives coins for them. It stays for the whole level.</summary>
public sealed class CofferKind() : CoverKind(FrontItemsComponentsLookup.Coffer)
{
    private const int Level = 3;

    public override char Sign => 't';

    public override string Tile => "front_chest";

    public override bool CoversItem => true;

    public override bool FreesCells => false;

    public override bool IsWornDownByHits => true;

    public override void Create(FrontItemsContext covers, IntVector2 cell, ForegroundItemData tile, LevelConfig level) => covers.CreateCoffer(cell, Level);

    public override bool Explode(FrontItemsEntity cover, DestructionSource exploder, M3Settings settings)
    {
        // Hits during the delay are lost, so several in quick succession count as one; the delay
        // of an opening coffer shuts them out too.
        if (cover.hasDelay)
            return false;
        cover.AddHit();
        cover.StartDelay(settings.ChestHitTicks);
        return false;
    }

    public override void ExplodeBeside(FrontItemsEntity cover, DestructionSource exploder, M3Settings settings) => Explode(cover, exploder, settings);

    /// <summary>
    /// The number of hits doesn't matter: a match beside it counts once.
    /// </summary>
    public override void MatchBeside(FrontItemsEntity cover, int hits, M3Settings settings) => Explode(cover, default, settings);

    public override SceneObject? MakeView(FrontItemsEntity entity, IMatch3ViewFactory views) => views.GetChest();
}
