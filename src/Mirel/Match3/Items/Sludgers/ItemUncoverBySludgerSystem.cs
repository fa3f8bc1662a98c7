namespace Match3.ECS.Systems;

/// <summary>Frees the cell that a sludger has left. What a conveyor carries together stays together.</summary>
public sealed class ItemUncoverBySludgerSystem(Contexts contexts) : SafeReactiveSystem<FrontItemsEntity>(contexts.frontItems)
{
    private readonly ItemsContext _items = contexts.items;
    private readonly CellStatesContext _cellStates = contexts.cellStates;

    protected override Collector<FrontItemsEntity> GetTrigger(Context<FrontItemsEntity> context) => context.CreateCollector(
        FrontItemsMatcher.AllOf(FrontItemsMatcher.MrSludger, FrontItemsMatcher.PreviousPosition).Added(),
        FrontItemsMatcher.AllOf(FrontItemsMatcher.MrSludger, FrontItemsMatcher.Destroyed).Added());

    protected override bool Filter(FrontItemsEntity entity) =>
        entity is { isMrSludger: true } and ({ isDestroyed: true } or { hasPreviousPosition: true, isMovingByConveyor: false });

    protected override void SafeExecute(List<FrontItemsEntity> entities)
    {
        foreach (var sludger in entities)
            TryUncoverItem(sludger.isDestroyed ? sludger.position.Value : sludger.previousPosition.Value);
    }

    private void TryUncoverItem(IntVector2 cell)
    {
        if (_items.GetItemIn(cell) is { IsCoverLocked: true } item)
            item.IsCoverLocked = false;
        _cellStates.GetPermanentOccupation(cell)?.isDestroyed = true;
    }
}
