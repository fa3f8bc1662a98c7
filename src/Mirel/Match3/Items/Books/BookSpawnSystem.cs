using Entities;
using Match3.ECS.Extensions;

namespace Match3.ECS.Systems;

/// <summary>Lets the book that is asked for fall in, as soon as a spawner has room.</summary>
public sealed class BookSpawnSystem(Contexts contexts, FallingModel falling, IRandomProvider random) : SafeReactiveSystem<ItemsEntity>(contexts.items)
{
    private readonly ItemsContext _items = contexts.items;
    private readonly StateContext _state = contexts.state;
    private readonly CellStatesContext _cellStates = contexts.cellStates;
    private readonly Group<BoardEntity> _spawners = contexts.board.GetGroup(BoardMatcher.BookSpawner);

    protected override Collector<ItemsEntity> GetTrigger(Context<ItemsEntity> context) =>
        context.CreateCollector(ItemsMatcher.AnyOf(ItemsMatcher.Moving, ItemsMatcher.Destroyed).Added());

    protected override bool Filter(ItemsEntity entity) => _state.isBookSpawnNeeded;

    protected override void SafeExecute(List<ItemsEntity> entities)
    {
        var spawners = _spawners.GetEntities();
        spawners.Shuffle(random);
        foreach (var spawner in spawners)
        {
            var cell = spawner.position.Value;
            if (_items.GetItemIn(cell) is not null || _cellStates.IsOccupied(cell))
                continue;
            var book = _items.CreateBook(cell);
            book.isSpawned = true;
            book.AddSpawnFalling(falling);
            _state.isBookSpawnNeeded = false;
            return;
        }
    }
}
