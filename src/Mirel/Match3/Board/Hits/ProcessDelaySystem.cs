/*
 * Removes the delay from reactions, items, front items and state entities once the current tick
 * has reached its CompleteTick. A change of the tick starts a pass, and SafeExecute hands the four
 * groups in turn to RemoveEnded. That method first gathers the ended entities, then strips them.
 */
namespace Match3.ECS.Systems;

/// <summary>Ends delays. What waited for them reacts to their removal.</summary>
public sealed class ProcessDelaySystem(Contexts contexts) : SafeReactiveSystem<StateEntity>(contexts.state)
{
    private readonly StateContext _state = contexts.state;
    private readonly Group<ReactionsEntity> _reactions = contexts.reactions.GetGroup(ReactionsMatcher.Delay);
    private readonly Group<ItemsEntity> _items = contexts.items.GetGroup(ItemsMatcher.Delay);
    private readonly Group<FrontItemsEntity> _frontItems = contexts.frontItems.GetGroup(FrontItemsMatcher.Delay);
    private readonly Group<StateEntity> _states = contexts.state.GetGroup(StateMatcher.Delay);
    private readonly List<IDelay> _toRemoveDelay = new(10);

    protected override Collector<StateEntity> GetTrigger(Context<StateEntity> context) => context.CreateCollector(StateMatcher.Tick.Added());

    protected override bool Filter(StateEntity entity) => true;

    protected override void SafeExecute(List<StateEntity> entities)
    {
        RemoveEnded(_reactions);
        RemoveEnded(_items);
        RemoveEnded(_frontItems);
        RemoveEnded(_states);
    }

    private void RemoveEnded<TEntity>(Group<TEntity> delayed) where TEntity : Entity, IDelay, new()
    {
        long tick = _state.tick.Current;
        // The list is shared by the four calls. Without clearing, entities of the previous group
        // would have their delay removed twice.
        _toRemoveDelay.Clear();
        foreach (var entity in delayed)
        {
            // A delay with CompleteTick 100 is still kept at tick 99 and ends at tick 100.
            if (entity.delay.CompleteTick <= tick)
                _toRemoveDelay.Add(entity);
        }
        // Removal takes an entity out of the group just walked, so it waits until the walk is
        // over.
        foreach (var entity in _toRemoveDelay)
            entity.RemoveDelay();
    }
}
