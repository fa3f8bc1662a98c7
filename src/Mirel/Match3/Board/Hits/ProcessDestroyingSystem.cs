/*
 * Sets isDestroyed on entities of five kinds whose destroying time has run out. A change of the
 * tick starts a pass. CollectEnded then adds the due entities of each group to one common list,
 * and SafeExecute marks them together at the end.
 */
namespace Match3.ECS.Systems;

/// <summary>Marks as destroyed what has been on its way there long enough.</summary>
public sealed class ProcessDestroyingSystem(Contexts contexts) : SafeReactiveSystem<StateEntity>(contexts.state)
{
    private readonly StateContext _state = contexts.state;
    private readonly Group<ItemsEntity> _items = contexts.items.GetGroup(ItemsMatcher.Destroying);
    private readonly Group<FrontItemsEntity> _frontItems = contexts.frontItems.GetGroup(FrontItemsMatcher.Destroying);
    private readonly Group<ReactionsEntity> _reactions = contexts.reactions.GetGroup(ReactionsMatcher.Destroying);
    private readonly Group<CellStatesEntity> _cellStates = contexts.cellStates.GetGroup(CellStatesMatcher.Destroying);
    private readonly Group<ItemStatesEntity> _itemStates = contexts.itemStates.GetGroup(ItemStatesMatcher.Destroying);
    private readonly List<IDestroyed> _toSetDestroyed = new(10);

    protected override Collector<StateEntity> GetTrigger(Context<StateEntity> context) => context.CreateCollector(StateMatcher.Tick.Added());

    protected override bool Filter(StateEntity entity) => true;

    protected override void SafeExecute(List<StateEntity> entities)
    {
        // Cleared once per pass and not in CollectEnded, because the five calls add to the same
        // list.
        _toSetDestroyed.Clear();
        CollectEnded(_items);
        CollectEnded(_frontItems);
        CollectEnded(_reactions);
        CollectEnded(_cellStates);
        CollectEnded(_itemStates);
        // Marking starts only after the five groups are read, so whatever it sets off cannot
        // change what this pass picks. The destroying component stays on, so an entity that keeps
        // it is collected again at the next tick.
        foreach (var entity in _toSetDestroyed)
            entity.isDestroyed = true;
    }

    private void CollectEnded<TEntity>(Group<TEntity> destroying) where TEntity : Entity, IDestroying, IDestroyed, new()
    {
        long tick = _state.tick.Current;
        foreach (var entity in destroying)
        {
            if (entity.destroying.CompleteTick <= tick)
                _toSetDestroyed.Add(entity);
        }
    }
}
