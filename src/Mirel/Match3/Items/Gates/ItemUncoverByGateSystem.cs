namespace Match3.ECS.Systems;

/// <summary>Frees what lay under an opened gate, unless another cover still lies there.</summary>
public sealed class ItemUncoverByGateSystem(Contexts contexts) : SafeReactiveSystem<FrontItemsEntity>(contexts.frontItems)
{
    private readonly ItemsContext _items = contexts.items;
    private readonly FrontItemsContext _frontItems = contexts.frontItems;
    private readonly CellStatesContext _cellStates = contexts.cellStates;

    protected override Collector<FrontItemsEntity> GetTrigger(Context<FrontItemsEntity> context) =>
        context.CreateCollector(FrontItemsMatcher.AllOf(FrontItemsMatcher.Destroyed, FrontItemsMatcher.Gates).Added());

    protected override bool Filter(FrontItemsEntity entity) => entity.hasPosition;

    protected override void SafeExecute(List<FrontItemsEntity> entities)
    {
        foreach (var part in entities)
        {
            var cell = part.position.Value;
            _cellStates.GetPermanentOccupation(cell)?.isDestroyed = true;
            if (_frontItems.GetItemIn(cell, static cover => !cover.isChain) is null && _items.GetItemIn(cell) is { IsCoverLocked: true } item)
                item.IsCoverLocked = false;
        }
    }
}
