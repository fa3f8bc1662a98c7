namespace Match3.ECS.Systems;

/// <summary>What comes into a cell that an eye looks at turns to stone at once.</summary>
public sealed class ItemsMoveInStoningCellsSystem(Contexts contexts) : SafeReactiveSystem<ItemsEntity>(contexts.items)
{
    private readonly Group<ReactionsEntity> _freeCells = contexts.reactions.GetGroup(
        ReactionsMatcher.AllOf(ReactionsMatcher.StoningCell).NoneOf(ReactionsMatcher.Destroyed, ReactionsMatcher.EyeOff, ReactionsMatcher.Handled));

    protected override Collector<ItemsEntity> GetTrigger(Context<ItemsEntity> context) =>
        context.CreateCollector(ItemsMatcher.Position.Added(), ItemsMatcher.Moving.Removed());

    protected override bool Filter(ItemsEntity entity) => true;

    protected override void SafeExecute(List<ItemsEntity> entities)
    {
        if (_freeCells.Count == 0)
            return;
        foreach (var item in entities)
        {
            if (item.hasPosition && item.CanBeStoned())
                Enter(item);
        }
    }

    private void Enter(ItemsEntity item)
    {
        foreach (var cell in _freeCells)
        {
            if (cell.position.Value != item.position.Value)
                continue;
            cell.isHandled = true;
            item.IncreaseStoning();
        }
    }
}
