namespace Match3.ECS.Systems;

/// <summary>Refills the board from its spawners. The new gems don't avoid their neighbours' colours, so they can complete matches.</summary>
public sealed class GemsSpawnSystem(Contexts contexts, FallingModel falling, IRandomProvider random)
    : SpawnSystem(contexts, falling), IInitializeSystem
{
    private readonly BoardContext _board = contexts.board;
    private readonly StateContext _state = contexts.state;
    private readonly Group<BoardEntity> _spawners = contexts.board.GetGroup(BoardMatcher.GenericSpawner);

    public void Initialize() => _state.isSpawnAvailable = true;

    protected override bool Filter(IEntity entity) => _state is { isSpawnAvailable: true, isSpawnOnlyCoins: false };

    protected override void SafeExecute(List<IEntity> entities)
    {
        RandomProviderSpy.BeginConcreteModule(nameof(GemsSpawnSystem));
        foreach (var spawner in _spawners)
        {
            var cell = spawner.position.Value;
            if (IsFree(cell))
                LetFallIn(Items.CreateGem(cell, _board.board.GetRandomColor(random)));
        }
        RandomProviderSpy.EndConcreteModule();
    }
}
