namespace Match3.ECS.Systems;

/// <summary>Sends the items of a swap that came to nothing back to their cells. That costs no move.</summary>
public sealed class ItemsSwapBackSystem(Contexts contexts, M3Settings settings) : SafeReactiveSystem<ItemsEntity>(contexts.items)
{
    private readonly ItemsContext _items = contexts.items;
    private readonly ReactionsContext _reactions = contexts.reactions;

    protected override Collector<ItemsEntity> GetTrigger(Context<ItemsEntity> context) =>
        context.CreateCollector(ItemsMatcher.AllOf(ItemsMatcher.Swapping, ItemsMatcher.Moving).Removed());

    protected override bool Filter(ItemsEntity entity) => entity is { hasSwapping: true, hasMoving: false };

    protected override void SafeExecute(List<ItemsEntity> entities)
    {
        foreach (int id in entities.Select(static item => item.swapping.SwapId).Distinct().ToList())
        {
            foreach (var request in _reactions.GetEntitiesWithSwap(id))
                SwapBack(request);
        }
    }

    private void SwapBack(ReactionsEntity request)
    {
        var (source, target) = (request.position.Value, request.swap.TargetPosition);
        var (inSource, inTarget) = (_items.GetItemIn(source), _items.GetItemIn(target));
        // One of the two may be gone and another item in its place. Then there is no way back.
        if (inSource is { hasSwapping: false } || inTarget is { hasSwapping: false })
        {
            _items.CompleteSwap(request);
            return;
        }
        request.Destroy();
        SetSwapping(inSource, target);
        SetSwapping(inTarget, source);
    }

    private void SetSwapping(ItemsEntity? item, IntVector2 toPosition)
    {
        if (item is null)
            return;
        item.CompleteSwap();
        item.MoveTo(toPosition, settings.SwapTicks);
        item.isSwappingDominant = !item.isSwappingDominant;
    }
}
