/*
 * Locks whatever lies under a sludger when it gets its position. An item there is cover-locked; a
 * cell without one is marked occupied instead. ItemUncoverBySludgerSystem is the counterpart that
 * frees the cell.
 */
namespace Match3.ECS.Systems;

/// <summary>Holds the item that a sludger stands on. An empty cell stays empty below it.</summary>
public sealed class ItemCoverBySludgerSystem(Contexts contexts) : SafeReactiveSystem<FrontItemsEntity>(contexts.frontItems)
{
    private readonly ItemsContext _items = contexts.items;
    private readonly CellStatesContext _cellStates = contexts.cellStates;

    protected override Collector<FrontItemsEntity> GetTrigger(Context<FrontItemsEntity> context) =>
        context.CreateCollector(FrontItemsMatcher.AllOf(FrontItemsMatcher.MrSludger, FrontItemsMatcher.Position).Added());

    /// <summary>
    /// On a conveyor the sludger and the item below travel together, so the existing cover still
    /// holds.
    /// </summary>
    protected override bool Filter(FrontItemsEntity entity) => entity is { isMrSludger: true, isMovingByConveyor: false };

    protected override void SafeExecute(List<FrontItemsEntity> entities)
    {
        foreach (var sludger in entities)
            CoverAt(sludger.position.Value);
    }

    private void CoverAt(IntVector2 cell)
    {
        if (_items.GetItemIn(cell) is { } item)
            item.IsCoverLocked = true;
        else
            _cellStates.Occupy(cell);
    }
}
