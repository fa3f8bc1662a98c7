using Match3.ECS;
using Match3.ECS.Components.Items;

namespace Match3.Elements;

/// <summary>Goes with the first hit, but grows in turns in which none was hit.</summary>
public sealed class DarknessKind() : CoverKind(FrontItemsComponentsLookup.Darkness)
{
    public override char Sign => 'd';

    public override string Tile => "front_mist";

    public override Target Target => Target.MIST;

    public override bool FliesToCounter => false;

    public override bool CoversItem => true;

    public override bool IsWornDownByHits => true;

    public override bool CanBeCleared => true;

    public override void Create(FrontItemsContext covers, IntVector2 cell, ForegroundItemData tile, LevelConfig level) => covers.CreateDarkness(cell);

    public override bool IsFragile(FrontItemsEntity cover) => !cover.hasDestroying;

    public override bool Explode(FrontItemsEntity cover, DestructionSource exploder, M3Settings settings)
    {
        if (cover.hasDestroying)
            return false;
        cover.StartDestroy(settings.DestroyTicks);
        return true;
    }

    public override void ExplodeBeside(FrontItemsEntity cover, DestructionSource exploder, M3Settings settings) => Explode(cover, exploder, settings);

    public override void MatchBeside(FrontItemsEntity cover, int hits, M3Settings settings) => Explode(cover, default, settings);

    public override SceneObject? MakeView(FrontItemsEntity entity, IMatch3ViewFactory views) => views.GetDarkness();
}
