/*
 * Tells the board how cauldrons, their ingredients and the guide tiles are created, hit and shown.
 * Explosions and matches don't move an ingredient themselves: they add hits, which the ingredient
 * systems turn into steps once the board is calm. A cauldron takes no harm from hits here;
 * DestroyCauldronSystem removes it when its ingredients have arrived.
 */
using Match3.ECS;
using Match3.ECS.Components.Items;

namespace Match3.Elements;

/// <summary>Four cells that wait for ingredients.</summary>
public sealed class CauldronKind() : ItemKind(ItemsComponentsLookup.Cauldron)
{
    public override char Sign => 'C';

    public override string Tile => "cauldron";

    public override Target Target => Target.CAULDRON;

    public override bool FliesToCounter => false;

    public override bool IsOf(MidItemType type) => type == MidItemType.CAULDRON;

    public override void Create(ItemsContext items, IntVector2 cell, MiddleItemData tile)
    {
        // The given cell becomes the lower left part and the main one. The others are told apart
        // by position alone, so code that looks for the main part relies on this layout.
        items.CreateCauldron(cell, true);
        items.CreateCauldron(cell + IntVector2.Up, false);
        items.CreateCauldron(cell + IntVector2.UpRight, false);
        items.CreateCauldron(cell + IntVector2.Right, false);
    }

    /// <summary>
    /// Reports the explosion as taken but changes nothing, so the cauldron stays.
    /// </summary>
    public override bool Explode(ItemsEntity item, DestructionSource exploder, M3Settings settings) => true;

    /// <summary>
    /// One view stands for all four cells; the other three parts get none.
    /// </summary>
    public override SceneObject? MakeView(ItemsEntity entity, IMatch3ViewFactory views) => entity.cauldron.IsMainPart ? views.GetCauldron() : null;
}

/// <summary>Walks one cell along its path for each hit.</summary>
public sealed class CauldronIngredientKind() : ItemKind(ItemsComponentsLookup.CauldronIngredient)
{
    public override char Sign => 'i';

    public override string Tile => "ingredient";

    public override bool IsOf(MidItemType type) => type == MidItemType.CAULDRON_INGREDIENT;

    public override void Create(ItemsContext items, IntVector2 cell, MiddleItemData tile) => items.CreateCauldronIngredient(cell, tile.Index);

    public override bool Explode(ItemsEntity item, DestructionSource exploder, M3Settings settings)
    {
        // An ingredient on its way or turned to stone takes no hit, and the caller learns that
        // from the result.
        if (item.hasMoving || item.hasStoned)
            return false;
        item.AddHit(1);
        return true;
    }

    public override void ExplodeBeside(ItemsEntity item, DestructionSource exploder, M3Settings settings) => Explode(item, exploder, settings);

    public override void MatchBeside(ItemsEntity item, int hits)
    {
        // Adds as many steps as there are hits. Stone is not checked here, but
        // MoveIngredientSystem drops the path of a stoned ingredient without moving it.
        if (!item.hasMoving)
            item.AddHit(hits);
    }

    public override SceneObject? MakeView(ItemsEntity entity, IMatch3ViewFactory views) => views.GetCauldronIngredient();
}

/// <summary>A step of the path that ingredients walk.</summary>
public sealed class CauldronGuideKind() : GroundKind(BackItemsComponentsLookup.CauldronGuide)
{
    public override char Sign => '+';

    public override string Tile => "guide";

    public override SceneObject? MakeView(BackItemsEntity entity, IMatch3ViewFactory views) => views.GetCauldronGuide();
}
