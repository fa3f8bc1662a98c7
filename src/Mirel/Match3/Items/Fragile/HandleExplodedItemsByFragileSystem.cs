using Match3.ECS.Components.Items;

namespace Match3.ECS.Systems;

/// <summary>What is blown up sends a weak blast into fragile covers beside it. Rockets only break those beside their line.</summary>
public sealed class HandleExplodedItemsByFragileSystem(Contexts contexts, M3Settings settings) : SafeReactiveSystem<ItemsEntity>(contexts.items)
{
    private readonly FrontItemsContext _frontItems = contexts.frontItems;
    private readonly ReactionsContext _reactions = contexts.reactions;

    protected override Collector<ItemsEntity> GetTrigger(Context<ItemsEntity> context) => context.CreateCollector(
        ItemsMatcher.AllOf(ItemsMatcher.Exploded, ItemsMatcher.Destroying).AnyOf(ItemsMatcher.Gem, ItemsMatcher.GateKey).Added(),
        ItemsMatcher.AllOf(ItemsMatcher.Booster, ItemsMatcher.Destroyed).Added(),
        ItemsMatcher.FrogMerge.Added());

    protected override bool Filter(ItemsEntity entity) => entity.isGem || entity.isGateKey || entity.IsFrog || entity.IsRocket || entity.isFrogMerge;

    protected override void SafeExecute(List<ItemsEntity> entities)
    {
        foreach (var item in entities)
        {
            if (!item.IsRocketRow)
            {
                CheckFragileNear(item, IntVector2.Left);
                CheckFragileNear(item, IntVector2.Right);
            }
            if (!item.IsRocketColumn)
            {
                CheckFragileNear(item, IntVector2.Up);
                CheckFragileNear(item, IntVector2.Down);
            }
        }
    }

    private void CheckFragileNear(ItemsEntity explodedItem, IntVector2 posShift)
    {
        var cell = explodedItem.position.Value + posShift;
        if (_frontItems.GetItemIn(cell, static cover => cover.Kind?.IsFragile(cover) == true) is null)
            return;
        int delay = explodedItem.IsFrog ? settings.AmberWeakHitByFrogDelayTicks : settings.AmberWeakHitDelayTicks;
        _reactions.CreateExplosion(cell, delay, DestructionSource.Undefined);
    }
}
