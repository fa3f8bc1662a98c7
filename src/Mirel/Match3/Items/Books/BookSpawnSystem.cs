namespace Match3.ECS.Systems;

/// <summary>Lets the book that is asked for fall in, as soon as a spawner has room.</summary>
public sealed class BookSpawnSystem(Contexts contexts, FallingModel falling, IRandomProvider random) : SpawnSystem(contexts, falling)
{
    private readonly StateContext _state = contexts.state;
    private readonly Group<BoardEntity> _spawners = contexts.board.GetGroup(BoardMatcher.BookSpawner);

    protected override ICollector[] GetTrigger(Contexts contexts) =>
        [contexts.items.CreateCollector(ItemsMatcher.AnyOf(ItemsMatcher.Moving, ItemsMatcher.Destroyed).Added())];

    protected override bool Filter(IEntity entity) => _state.isBookSpawnNeeded;

    protected override void SafeExecute(List<IEntity> entities)
    {
        var spawners = _spawners.GetEntities();
        spawners.Shuffle(random);
        foreach (var spawner in spawners)
        {
            var cell = spawner.position.Value;
            if (!IsFree(cell))
                continue;
            LetFallIn(Items.CreateBook(cell));
            _state.isBookSpawnNeeded = false;
            return;
        }
    }
}
