namespace Match3.ECS.Systems;

/// <summary>A mask is collected when no fog is left over it. It takes the free gems that stand on it along.</summary>
public sealed class MaskDiscoverSystem(Contexts contexts) : SafeReactiveSystem<BackItemsEntity>(contexts.backItems)
{
    private readonly BackItemsContext _backItems = contexts.backItems;
    private readonly ItemsContext _items = contexts.items;
    private readonly ReactionsContext _reactions = contexts.reactions;
    private readonly Group<BackItemsEntity> _masks = contexts.backItems.GetGroup(BackItemsMatcher.Mask);

    protected override Collector<BackItemsEntity> GetTrigger(Context<BackItemsEntity> context) =>
        context.CreateCollector(BackItemsMatcher.AllOf(BackItemsMatcher.Fog, BackItemsMatcher.Destroyed).Added());

    protected override bool Filter(BackItemsEntity entity) => entity is { isFog: true, lives.Value: < 1 };

    protected override void SafeExecute(List<BackItemsEntity> entities)
    {
        foreach (var mask in _masks)
        {
            var cells = mask.position.Value.CellsUpFrom(mask.size.Value);
            if (mask.isDestroyed || cells.Any(HasFog))
                continue;
            mask.isDestroyed = true;
            foreach (var cell in cells)
                TakeGemsIn(cell);
        }
    }

    private bool HasFog(IntVector2 cell) => _backItems.GetItemsIn(cell).Any(static item => item.isFog);

    private void TakeGemsIn(IntVector2 cell)
    {
        foreach (var item in _items.GetEntitiesWithPosition(cell))
        {
            if (item is not { isGem: true, isLocked: false, isCovered: false, hasIced: false })
                continue;
            item.isDestroyed = true;
            if (item.hasSwapping)
                EndSwap(item.swapping.SwapId);
        }
    }

    /// <summary>A swap that has lost a gem would never end, or send back whatever has fallen into the gap.</summary>
    private void EndSwap(int id)
    {
        foreach (var swap in _reactions.GetEntitiesWithSwap(id))
            _items.CompleteSwap(swap);
    }
}
