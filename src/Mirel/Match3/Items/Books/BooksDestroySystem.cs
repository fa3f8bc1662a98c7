namespace Match3.ECS.Systems;

/// <summary>Collects books that have come to rest on a collector.</summary>
public sealed class BooksDestroySystem(Contexts contexts, M3Settings settings) : SafeReactiveSystem<ItemsEntity>(contexts.items)
{
    private readonly BoardContext _board = contexts.board;
    private readonly CellStatesContext _cellStates = contexts.cellStates;

    protected override Collector<ItemsEntity> GetTrigger(Context<ItemsEntity> context) => context.CreateCollector(ItemsMatcher.AllOf(ItemsMatcher.Book)
        .AnyOf(ItemsMatcher.Moving, ItemsMatcher.Covered, ItemsMatcher.Swapping, ItemsMatcher.Stoned).Removed());

    protected override bool Filter(ItemsEntity entity) => entity is { isBook: true, hasMoving: false, hasSwapping: false, hasStoned: false };

    protected override void SafeExecute(List<ItemsEntity> entities)
    {
        foreach (var book in entities)
        {
            var cell = book.position.Value;
            if (!_board.IsBookCollector(cell))
                continue;
            book.StartDestroy(settings.CollectibleDestroyTicks);
            _cellStates.OccupyDelayed(cell, settings.CollectibleCellLockTicks);
        }
    }
}
