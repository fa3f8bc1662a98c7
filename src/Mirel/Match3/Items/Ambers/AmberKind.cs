using Match3.ECS;
using Match3.ECS.Components.Items;

namespace Match3.Elements;

/// <summary>Lets its item shine through. After a blast it bears no further one for a moment.</summary>
public sealed class AmberKind() : BlockerKind(FrontItemsComponentsLookup.Amber)
{
    public override char Sign => 'a';

    public override string Tile => "front_amber";

    /// <summary>Frogs choose between ambers by what lies below.</summary>
    public override bool IsFrogTarget => false;

    public override bool CanBeCleared => true;

    public override (EffectType Effect, M3SoundEnum Sound)? Crack => (EffectType.AmberBreak, M3SoundEnum.AmberBreak);

    public override void Create(FrontItemsContext covers, IntVector2 cell, ForegroundItemData tile, LevelConfig level) => covers.CreateAmber(cell, tile.Index);

    public override bool IsFragile(FrontItemsEntity cover) => !cover.HasActiveResistance();

    public override bool Explode(FrontItemsEntity cover, DestructionSource exploder, M3Settings settings)
    {
        if (cover.HasActiveResistance())
            return false;
        cover.TakeHit(exploder);
        cover.SetExtraResistance(settings.AmberWeakHitResistanceTicks);
        return true;
    }

    public override void ExplodeBeside(FrontItemsEntity cover, DestructionSource exploder, M3Settings settings) => Explode(cover, exploder, settings);

    public override SceneObject? MakeView(FrontItemsEntity entity, IMatch3ViewFactory views) =>
        entity.lives.Value < 1 ? null : views.GetAmber(entity.lives.Value, IsLotusIn(entity.position.Value));

    private static bool IsLotusIn(IntVector2 cell)
    {
        foreach (var item in Contexts.sharedInstance.items.GetEntitiesWithPosition(cell))
        {
            if (item.isLotus)
                return true;
        }
        return false;
    }
}
