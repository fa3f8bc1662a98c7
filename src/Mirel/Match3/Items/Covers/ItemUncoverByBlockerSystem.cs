using Match3.Elements;

namespace Match3.ECS.Systems;

/// <summary>Frees what lay under a destroyed cover.</summary>
public sealed class ItemUncoverByBlockerSystem(Contexts contexts) : SafeReactiveSystem<FrontItemsEntity>(contexts.frontItems)
{
    private readonly ItemsContext _items = contexts.items;
    private readonly CellStatesContext _cellStates = contexts.cellStates;

    protected override Collector<FrontItemsEntity> GetTrigger(Context<FrontItemsEntity> context) =>
        context.CreateCollector(CoverKind.Matching(static kind => kind.FreesCells).AllOf(FrontItemsMatcher.Destroyed).Added());

    protected override bool Filter(FrontItemsEntity entity) => entity.hasPosition;

    protected override void SafeExecute(List<FrontItemsEntity> entities)
    {
        foreach (var blocker in entities)
            UncoverBy(blocker);
    }

    private void UncoverBy(FrontItemsEntity blocker)
    {
        foreach (var cell in blocker.CoveredPositions())
            UncoverAt(cell, blocker);
    }

    private void UncoverAt(IntVector2 cell, FrontItemsEntity blocker)
    {
        if (_items.GetItemIn(cell) is { } item)
            TryUncoverItem(item, blocker);
        TryRemoveOccupation(_cellStates.GetPermanentOccupation(cell));
    }

    private static void TryUncoverItem(ItemsEntity item, FrontItemsEntity blocker)
    {
        if (!item.IsCoverLocked)
            return;
        item.IsCoverLocked = false;
        if (blocker.Kind is { HidesItem: true })
            item.isUncoveredFromBox = true;
    }

    private static void TryRemoveOccupation(CellStatesEntity? occupation)
    {
        occupation?.isDestroyed = true;
    }
}
