namespace Match3.ECS.Systems;

/// <summary>A swap that brings a book to its collector needs no match.</summary>
public sealed class BookCollectOnSwapSystem(Contexts contexts) : SafeReactiveSystem<ItemsEntity>(contexts.items)
{
    private readonly ItemsContext _items = contexts.items;
    private readonly BoardContext _board = contexts.board;
    private readonly ReactionsContext _reactions = contexts.reactions;

    protected override Collector<ItemsEntity> GetTrigger(Context<ItemsEntity> context) =>
        context.CreateCollector(ItemsMatcher.AllOf(ItemsMatcher.Swapping, ItemsMatcher.Moving).Removed());

    protected override bool Filter(ItemsEntity entity) => entity is { hasSwapping: true, isBook: true };

    protected override void SafeExecute(List<ItemsEntity> entities)
    {
        var swaps = entities.Where(book => _board.IsBookCollector(book.position.Value)).Select(static book => book.swapping.SwapId).Distinct().ToList();
        foreach (int id in swaps)
        {
            foreach (var request in _reactions.GetEntitiesWithSwap(id))
                _items.CompleteSwap(request);
        }
    }
}
