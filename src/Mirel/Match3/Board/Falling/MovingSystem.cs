namespace Match3.ECS.Systems;

/// <summary>Ends the steps of items whose time has come, so that they can take the next one.</summary>
public sealed class MovingSystem(Contexts contexts) : SafeReactiveSystem<StateEntity>(contexts.state)
{
    private readonly StateContext _state = contexts.state;
    private readonly Group<ItemsEntity> _items = contexts.items.GetGroup(ItemsMatcher.Moving);
    private readonly Group<FrontItemsEntity> _frontItems = contexts.frontItems.GetGroup(FrontItemsMatcher.Moving);

    protected override Collector<StateEntity> GetTrigger(Context<StateEntity> context) => context.CreateCollector(StateMatcher.Tick.Added());

    protected override bool Filter(StateEntity entity) => true;

    protected override void SafeExecute(List<StateEntity> entities)
    {
        long tick = _state.tick.Current;
        foreach (var item in _items)
        {
            if (item.moving.CompleteTick <= tick)
                StopMoving(item);
        }
        foreach (var item in _frontItems)
        {
            if (item.moving.CompleteTick <= tick)
                StopMoving(item);
        }
    }

    private static void StopMoving(IMovableItem item)
    {
        item.RemoveMoving();
        if (item.hasPreviousPosition)
            item.RemovePreviousPosition();
        if (item.hasTeleporting)
            item.RemoveTeleporting();
        item.isMovingByConveyor = false;
    }
}
