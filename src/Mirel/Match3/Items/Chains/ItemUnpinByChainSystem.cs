/*
 * Undoes the work of ItemPinByChainSystem once a chain is marked destroyed: the item in its cell
 * is unpinned, or, with no item there, the permanent occupation of the cell is marked destroyed.
 */
namespace Match3.ECS.Systems;

/// <summary>Frees what a destroyed chain held.</summary>
public sealed class ItemUnpinByChainSystem(Contexts contexts) : SafeReactiveSystem<FrontItemsEntity>(contexts.frontItems)
{
    private readonly ItemsContext _items = contexts.items;
    private readonly CellStatesContext _cellStates = contexts.cellStates;

    protected override Collector<FrontItemsEntity> GetTrigger(Context<FrontItemsEntity> context) =>
        context.CreateCollector(FrontItemsMatcher.AllOf(FrontItemsMatcher.Chain, FrontItemsMatcher.Destroyed).Added());

    protected override bool Filter(FrontItemsEntity entity) => entity.hasPosition;

    protected override void SafeExecute(List<FrontItemsEntity> entities)
    {
        foreach (var chain in entities)
        {
            var cell = chain.position.Value;
            // An item comes first, as when pinning, so the occupation is touched only in a cell
            // without one.
            if (_items.GetItemIn(cell) is { } item)
                item.SetPinned(false);
            else if (_cellStates.GetPermanentOccupation(cell) is { } occupation)
                occupation.isDestroyed = true;
            else
                Log.Error($"No item or move-lock under chains at {cell}!");
        }
    }
}
