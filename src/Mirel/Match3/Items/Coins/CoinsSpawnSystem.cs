/*
 * Creates coins at free spawner cells and lets them fall in. Initialize works out how many coins
 * the level still owes and the weights; SafeExecute then serves the coin spawners first and the
 * generic ones after, while spawning is available. Coins from generic spawners lower the count in
 * the state, except when only coins spawn; coin spawners leave it alone.
 */
namespace Match3.ECS.Systems;

/// <summary>Lets coins fall in, as many as the level has to give; in bonus time nothing else.</summary>
public sealed class CoinsSpawnSystem(Contexts contexts, LevelConfig levelConfig, FallingModel falling, IRandomProvider random)
    : SpawnSystem(contexts, falling), IInitializeSystem
{
    private const int MostLives = 3;

    private readonly BoardContext _board = contexts.board;
    private readonly StateContext _state = contexts.state;
    private readonly Group<BoardEntity> _coinSpawners = contexts.board.GetGroup(BoardMatcher.CoinSpawner);
    private readonly Group<BoardEntity> _genericSpawners = contexts.board.GetGroup(BoardMatcher.GenericSpawner);
    private bool _needSpawnFromGeneric;
    private int _summaryItemsWeight;

    /// <summary>
    /// Has to run when the level's coins are on the board, since they count as given.
    /// </summary>
    public void Initialize()
    {
        var target = _state.GetCoinsTarget();
        int coinsOnBoard = Items.GetGroup(ItemsMatcher.Coin).Count;
        // A target of 20 with 5 more allowed and 3 on the board leaves 22.
        _state.SetCoinsSpawnLeft((target?.target.TargetAmount ?? 0) + levelConfig.CoinsMoreThanTarget - coinsOnBoard);
        _needSpawnFromGeneric = target is not null || _board.board.CoinsWeight != 0;
        // The last cumulative weight is the sum for gems, so this is the total for gems and coins.
        _summaryItemsWeight = _board.board.GemCumulativeWeights[^1] + _board.board.CoinsWeight;
    }

    protected override bool Filter(IEntity entity) => _state.isSpawnAvailable;

    protected override void SafeExecute(List<IEntity> entities)
    {
        foreach (var spawner in _coinSpawners)
        {
            if (IsFree(spawner.position.Value))
                SpawnCoinAt(spawner.position.Value);
        }
        if (_state.isSpawnOnlyCoins || (_state.coinsSpawnLeft.Value > 0 && _needSpawnFromGeneric))
            SpawnFromGeneric(_state.isSpawnOnlyCoins);
    }

    private void SpawnFromGeneric(bool onlyCoins)
    {
        var spawners = _genericSpawners.GetEntities();
        // Shuffled so that the last coins don't favour the same spawners.
        spawners.Shuffle(random);
        foreach (var spawner in spawners)
        {
            // With gems at 90 and coins at 10, a number from 0 to 99 has to be below 10: one
            // chance in ten.
            bool isWanted = onlyCoins || random.Next(0, _summaryItemsWeight) < _board.board.CoinsWeight;
            if (!isWanted || !IsFree(spawner.position.Value))
                continue;
            SpawnCoinAt(spawner.position.Value);
            if (onlyCoins)
                continue;
            // The limit is checked after each counted coin, so several free spawners can't exceed
            // it in one run.
            _state.ReplaceCoinsSpawnLeft(_state.coinsSpawnLeft.Value - 1);
            if (_state.coinsSpawnLeft.Value <= 0)
                return;
        }
    }

    private void SpawnCoinAt(IntVector2 cell)
    {
        // Coins have 1 life when nothing else spawns; otherwise a board setting of 0 means 1 to 3
        // at random.
        int lives = _state.isSpawnOnlyCoins ? 1
            : _board.board.CoinsSpawnLives != 0 ? _board.board.CoinsSpawnLives
            : random.Next(1, MostLives + 1);
        LetFallIn(Items.CreateCoin(cell, lives));
    }
}
