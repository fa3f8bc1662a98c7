/*
 * Reacts to new chains with a position and lives by pinning the item in the same cell, or by
 * occupying the cell when it has no item; ItemUnpinByChainSystem undoes either one when the chain
 * is destroyed.
 */
namespace Match3.ECS.Systems;

/// <summary>Holds the item under a new chain. A chain over an empty cell keeps it empty.</summary>
public sealed class ItemPinByChainSystem(Contexts contexts) : SafeReactiveSystem<FrontItemsEntity>(contexts.frontItems)
{
    private readonly ItemsContext _items = contexts.items;
    private readonly CellStatesContext _cellStates = contexts.cellStates;

    protected override Collector<FrontItemsEntity> GetTrigger(Context<FrontItemsEntity> context) => context.CreateCollector(FrontItemsMatcher.Chain.Added());

    protected override bool Filter(FrontItemsEntity entity) => entity is { hasPosition: true, hasLives: true };

    protected override void SafeExecute(List<FrontItemsEntity> entities)
    {
        foreach (var chain in entities)
        {
            // A chain with no lives holds nothing, so it must not pin or occupy.
            if (chain.lives.Value < 1)
                continue;
            if (_items.GetItemIn(chain.position.Value) is { } item)
                item.SetPinned(true);
            else
                _cellStates.Occupy(chain.position.Value);
        }
    }
}
