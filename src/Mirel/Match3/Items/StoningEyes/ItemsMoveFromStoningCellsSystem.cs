namespace Match3.ECS.Systems;

/// <summary>What leaves a cell that an eye looks at, or is destroyed there, loses the stone of that cell.</summary>
public sealed class ItemsMoveFromStoningCellsSystem(Contexts contexts) : SafeReactiveSystem<ItemsEntity>(contexts.items)
{
    private readonly Group<ReactionsEntity> _handledCells = contexts.reactions
        .GetGroup(ReactionsMatcher.AllOf(ReactionsMatcher.StoningCell, ReactionsMatcher.Handled));

    protected override Collector<ItemsEntity> GetTrigger(Context<ItemsEntity> context) =>
        context.CreateCollector(ItemsMatcher.PreviousPosition.Added(), ItemsMatcher.Destroying.Added());

    protected override bool Filter(ItemsEntity entity) => true;

    protected override void SafeExecute(List<ItemsEntity> entities)
    {
        if (_handledCells.Count == 0)
            return;
        foreach (var item in entities)
        {
            if (item.hasStoned && (item.hasPreviousPosition || item.hasDestroying))
                Leave(item, item.hasPreviousPosition ? item.previousPosition.Value : item.position.Value);
        }
    }

    private void Leave(ItemsEntity item, IntVector2 left)
    {
        foreach (var cell in _handledCells)
        {
            if (cell.position.Value != left || !item.hasStoned)
                continue;
            cell.isHandled = false;
            item.DecreaseStoning();
        }
    }
}
