namespace Match3.ECS.Systems;

/// <summary>Turns to stone what lies in a cell that an eye begins to look at.</summary>
public sealed class StoningCellActivateSystem(Contexts contexts) : SafeReactiveSystem<ReactionsEntity>(contexts.reactions)
{
    private readonly ItemsContext _items = contexts.items;
    private readonly BackItemsContext _backItems = contexts.backItems;

    protected override Collector<ReactionsEntity> GetTrigger(Context<ReactionsEntity> context) => context.CreateCollector(
        ReactionsMatcher.StoningCell.Added(), ReactionsMatcher.AllOf(ReactionsMatcher.StoningCell, ReactionsMatcher.EyeOff).Removed());

    protected override bool Filter(ReactionsEntity entity) => entity is { hasStoningCell: true, isEyeOff: false, isHandled: false, isDestroyed: false };

    protected override void SafeExecute(List<ReactionsEntity> entities)
    {
        foreach (var cell in entities)
        {
            TryStoneMidItemAt(cell);
            TryStoneBackItemsAt(cell.position.Value);
        }
    }

    private void TryStoneMidItemAt(ReactionsEntity cell)
    {
        if (_items.GetItemIn(cell.position.Value) is not { hasMoving: false } item || !item.CanBeStoned())
            return;
        item.IncreaseStoning();
        cell.isHandled = true;
    }

    private void TryStoneBackItemsAt(IntVector2 cell)
    {
        foreach (var ground in _backItems.GetItemsIn(cell))
        {
            if (ground.isSludge)
                ground.IncreaseStoning();
        }
    }
}
