using Match3.ECS.Spawn;

namespace Match3.ECS.Systems;

/// <summary>Lets keys fall in among the gems, as long as the gates need them.</summary>
public sealed class GateKeysSpawnSystem(Contexts contexts, FallingModel falling, RandomGateKeySpawner gateKeySpawner, IRandomProvider random)
    : SpawnSystem(contexts, falling), IInitializeSystem
{
    private readonly BoardContext _board = contexts.board;
    private readonly StateContext _state = contexts.state;
    private readonly Group<BoardEntity> _spawners = contexts.board.GetGroup(BoardMatcher.GenericSpawner);
    private bool _needSpawn;
    private int _summaryGemsWeight, _summaryItemsWeight;

    public void Initialize()
    {
        int keysWeight = _board.board.GateKeyCumulativeWeights[^1];
        _needSpawn = keysWeight > 0;
        _summaryGemsWeight = _board.board.GemCumulativeWeights[^1];
        _summaryItemsWeight = keysWeight + _summaryGemsWeight;
    }

    protected override bool Filter(IEntity entity) => _needSpawn && _state.isSpawnAvailable;

    protected override void SafeExecute(List<IEntity> entities)
    {
        RandomProviderSpy.BeginConcreteModule(nameof(GateKeysSpawnSystem));
        var spawners = _spawners.GetEntities();
        spawners.Shuffle(random);
        foreach (var spawner in spawners)
        {
            var cell = spawner.position.Value;
            bool isWanted = random.Next(0, _summaryItemsWeight) >= _summaryGemsWeight;
            if (isWanted && IsFree(cell) && gateKeySpawner.GetSpawnColor() is { } color)
                LetFallIn(Items.CreateGateKey(cell, color));
        }
        RandomProviderSpy.EndConcreteModule();
    }
}
