/*
 * Completes a swap when an item becomes both swapping and locked. The item's SwapId leads to the
 * swap request, which goes to CompleteSwap.
 */
namespace Match3.ECS.Systems;

/// <summary>A swap holds as soon as one of its items is locked, by a match for instance.</summary>
public sealed class CompleteSwapOnItemLockedSystem(Contexts contexts) : SafeReactiveSystem<ItemsEntity>(contexts.items)
{
    private readonly ItemsContext _items = contexts.items;
    private readonly ReactionsContext _reactions = contexts.reactions;

    protected override Collector<ItemsEntity> GetTrigger(Context<ItemsEntity> context) =>
        context.CreateCollector(ItemsMatcher.AllOf(ItemsMatcher.Swapping, ItemsMatcher.Locked).Added());

    /// <summary>
    /// The item may have lost its swapping component since the trigger, and SafeExecute reads
    /// SwapId from it.
    /// </summary>
    protected override bool Filter(ItemsEntity entity) => entity.hasSwapping;

    protected override void SafeExecute(List<ItemsEntity> entities)
    {
        // Two locked items of one swap share an id, so Distinct handles that swap once.
        foreach (int id in entities.Select(static item => item.swapping.SwapId).Distinct().ToList())
        {
            foreach (var request in _reactions.GetEntitiesWithSwap(id))
                _items.CompleteSwap(request);
        }
    }
}
