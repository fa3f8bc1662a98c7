/*
 * Matches items that are being collected or destroyed against the level's targets, over several
 * contexts at once. Each target goes through the whole batch, raises its counter for the items it
 * wants and stops when its amount is reached. Every counted item is marked and announced to the
 * listeners with a position and a size in cells. The raised counter in turn wakes
 * CheckTargetsReachedSystem, which decides whether the player is done.
 */
using Match3.ECS.Listeners;

namespace Match3.ECS.Systems;

/// <summary>Counts what has been collected for the level's targets, and tells the listeners each time one comes closer.</summary>
public sealed class CollectTargetsSystem(Contexts contexts) : SafeMultiReactiveSystem<ITargetable>(contexts)
{
    private readonly ItemsContext _items = contexts.items;
    private readonly Group<StateEntity> _targets = contexts.state.GetGroup(StateMatcher.Target);
    private readonly Group<ListenersEntity> _listeners = contexts.listeners.GetGroup(ListenersMatcher.TargetListener);

    protected override ICollector[] GetTrigger(Contexts contexts) =>
    [
        contexts.frontItems.CreateCollector(FrontItemsMatcher.Destroyed.Added()),
        contexts.items.CreateCollector(
            ItemsMatcher.Destroying.Added(),
            ItemsMatcher.AllOf(ItemsMatcher.Destroyed, ItemsMatcher.Lotus).Added(),
            ItemsMatcher.AllOf(ItemsMatcher.Destroyed, ItemsMatcher.Book).Added(),
            ItemsMatcher.AllOf(ItemsMatcher.Destroyed, ItemsMatcher.Cauldron).Added(),
            ItemsMatcher.AllOf(ItemsMatcher.Destroyed, ItemsMatcher.BoosterReadyToCollect).Added()),
        contexts.backItems.CreateCollector(BackItemsMatcher.Destroyed.Added()),
        contexts.itemStates.CreateCollector(ItemStatesMatcher.AllOf(ItemStatesMatcher.Iced, ItemStatesMatcher.Destroying).Added()),
    ];

    protected override bool Filter(ITargetable entity) => entity.hasLayer && entity.ReadyToCollect();

    protected override void SafeExecute(List<ITargetable> entities)
    {
        foreach (var target in _targets)
        {
            foreach (var collected in entities)
            {
                // Keeps the counter from passing the amount: at 2 of 3, a batch of three fitting
                // items adds one, and the other two are neither marked nor announced for this
                // target.
                if (target.counter.Value >= target.target.TargetAmount)
                    break;
                if (!IsWanted(collected, target))
                    continue;
                collected.isCollectedToTarget = true;
                // The component is replaced rather than changed in place, because only that raises
                // the event CheckTargetsReachedSystem listens for.
                target.ReplaceCounter(target.counter.Value + 1);
                Notify(target, collected);
            }
        }
    }

    /// <summary>
    /// Component numbers belong to one context and mean something else in another, so the layer is
    /// compared first. The bound keeps a number from a larger context from reaching past the end of
    /// the entity's components.
    /// </summary>
    private static bool IsWanted(ITargetable collected, StateEntity target) =>
        collected.layer.Value == target.layer.Value
        && target.target.ComponentTypeIndex < collected.TotalComponents
        && collected.HasComponent(target.target.ComponentTypeIndex)
        && collected.IsMatchesTargetParams(target);

    private void Notify(StateEntity target, ITargetable collected)
    {
        var position = GetItemPosition(collected);
        var size = collected is BackItemsEntity { hasSize: true } back ? back.size.Value : IntVector2.One;
        _listeners.Tell<ITargetListener>(listener => listener.OnTargetCollected(target.target.OrderId, position, size, target.target.Type));
    }

    /// <summary>In cells; where the item is seen, if it is.</summary>
    private Vector2 GetItemPosition(ITargetable collected)
    {
        switch (collected)
        {
            // A state has no position of its own here; it takes that of the item it lies on.
            case ItemStatesEntity state:
                return GetOwner(state).position.Value;
            case ItemsEntity { hasView: true } item when item.view.SceneObject.Alive() is { ActiveInTree: true } view:
                // The scene's y grows upwards and the board's downwards, hence the sign. An item
                // whose view is gone or inactive falls through to its cell.
                return new(view.LocalPosition.X, -view.LocalPosition.Y);
            case BackItemsEntity { isMask: true, hasSize: true } mask:
                // Centre of a mask that reaches right and up from its cell: at (3, 4) with size 2
                // by 2 it is (3.5, 3.5).
                return mask.position.Value + new Vector2((mask.size.Value.x - 1) * 0.5f, (1 - mask.size.Value.y) * 0.5f);
            default:
                return ((IPosition)collected).position.Value;
        }
    }

    private ItemsEntity GetOwner(ItemStatesEntity state)
    {
        if (!state.hasIced)
            throw new InvalidOperationException($"Cannot find position of entity {state}");
        return _items.GetEntitiesWithIced(state.iced.Id).First
            ?? throw new InvalidOperationException($"Cannot find owner of state {state} with id {state.iced.Id}");
    }
}
