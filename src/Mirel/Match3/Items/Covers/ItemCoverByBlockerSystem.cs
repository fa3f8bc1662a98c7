using Match3.Elements;

namespace Match3.ECS.Systems;

/// <summary>Locks the item under a new cover. A cover over an empty cell keeps it empty.</summary>
public sealed class ItemCoverByBlockerSystem(Contexts contexts) : SafeReactiveSystem<FrontItemsEntity>(contexts.frontItems)
{
    private readonly ItemsContext _items = contexts.items;
    private readonly CellStatesContext _cellStates = contexts.cellStates;

    protected override Collector<FrontItemsEntity> GetTrigger(Context<FrontItemsEntity> context) =>
        context.CreateCollector(CoverKind.Matching(static kind => kind.CoversItem).Added());

    protected override bool Filter(FrontItemsEntity entity) => entity.hasPosition;

    protected override void SafeExecute(List<FrontItemsEntity> entities)
    {
        foreach (var blocker in entities)
        {
            if (CanBlock(blocker))
                CoverBy(blocker);
        }
    }

    private static bool CanBlock(FrontItemsEntity blocker) => blocker.Kind?.CanCover(blocker) == true;

    private void CoverBy(FrontItemsEntity blocker)
    {
        var cell = blocker.position.Value;
        if (_items.GetItemIn(cell) is { hasDestroying: false } item)
            item.IsCoverLocked = true;
        else
            _cellStates.Occupy(cell);
    }
}
