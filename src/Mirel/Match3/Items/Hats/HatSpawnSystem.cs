/*
 * Fills free hat cells with new items and lets them fall in. Initialize must run first, as it
 * collects the hat cells that SafeExecute walks through. For each free one, UseHat draws a drop
 * from the parameters its index points to, and Spawn turns that into an item. TearDown empties the
 * list again.
 */
namespace Match3.ECS.Systems;

/// <summary>Hats let something out whenever their cell is empty: what it is the level decides by weights.</summary>
public sealed class HatSpawnSystem(Contexts contexts, LevelConfig levelConfig, FallingModel falling, IRandomProvider random)
    : SpawnSystem(contexts, falling), IInitializeSystem, ITearDownSystem
{
    private const int MostLives = 3;
    private const int MostIceLives = 2;

    private readonly ItemStatesContext _itemStates = contexts.itemStates;
    private readonly BoardContext _board = contexts.board;
    private readonly StateContext _state = contexts.state;
    private readonly List<BoardEntity> _hatCells = [];

    public void Initialize()
    {
        // The cells are read once, so a hat added to the board later would not spawn until
        // Initialize runs again.
        _hatCells.AddRange(_board.GetGroup(BoardMatcher.HatSpawner));
        foreach (int index in _hatCells.Select(static hat => hat.hatSpawner.Index).Distinct())
        {
            // Reported once per index, however many cells share it; SafeExecute then skips those
            // hats silently.
            if (ParamsOf(index) is null)
                Log.Error($"M3 level design error:  No params for 'hat_{index}'!");
        }
    }

    public void TearDown() => _hatCells.Clear();

    protected override bool Filter(IEntity entity) => _state.isSpawnAvailable;

    /// <summary>
    /// The triggering entities aren't looked at: any trigger makes the system check all collected
    /// hats.
    /// </summary>
    protected override void SafeExecute(List<IEntity> entities)
    {
        if (_hatCells.Count == 0)
            return;
        // Opened after the check for an empty list, so that Begin and End stay paired.
        RandomProviderSpy.BeginConcreteModule(nameof(HatSpawnSystem));
        foreach (var hat in _hatCells)
        {
            var cell = hat.position.Value;
            if (IsFree(cell) && ParamsOf(hat.hatSpawner.Index) is { } drops)
                UseHat(cell, drops);
        }
        RandomProviderSpy.EndConcreteModule();
    }

    /// <summary>
    /// Gives null for an index outside the list instead of throwing.
    /// </summary>
    private HatParams? ParamsOf(int index) => levelConfig.HatsParams.ElementAtOrDefault(index);

    private void UseHat(IntVector2 cell, HatParams drops)
    {
        // While only coins may spawn, no drop is drawn from the weights. A drop that Spawn doesn't
        // know gives null, and the cell stays empty.
        if ((_state.isSpawnOnlyCoins ? Items.CreateCoin(cell, 1) : Spawn(cell, drops.GetRandomDrop(random))) is { } item)
            LetFallIn(item);
    }

    /// <summary>
    /// Numbered drops are turned into amounts by subtraction, so Coin1 to Coin3, Ice1 to Ice2 and
    /// Barrel1 to Barrel3 must directly follow their plain value in the enum: Coin3 - Coin is 3.
    /// Plain drops draw the amount; the upper bound of Next is exclusive, hence the + 1, and
    /// Next(1, 4) gives 1 to 3.
    /// </summary>
    private ItemsEntity? Spawn(IntVector2 cell, HatParams.Drop drop) => drop switch
    {
        HatParams.Drop.Gem => CreateGem(cell),
        HatParams.Drop.Coin => Items.CreateCoin(cell, random.Next(1, MostLives + 1)),
        HatParams.Drop.Coin1 or HatParams.Drop.Coin2 or HatParams.Drop.Coin3 => Items.CreateCoin(cell, drop - HatParams.Drop.Coin),
        HatParams.Drop.Bomb => Items.CreateBomb(cell),
        HatParams.Drop.Rocket => random.Next(0, 2) == 1 ? Items.CreateRocketColumn(cell) : Items.CreateRocketRow(cell),
        HatParams.Drop.Frog => Items.CreateFrog(cell),
        HatParams.Drop.Rainbow => Items.CreateRainbow(cell),
        HatParams.Drop.Bomb_Empty => Items.CreateEmptyBooster(cell, MidItemType.SPECIAL_BOMB),
        HatParams.Drop.Rocket_Empty =>
            Items.CreateEmptyBooster(cell, random.Next(0, 2) == 0 ? MidItemType.SPECIAL_ROCKET_ROW : MidItemType.SPECIAL_ROCKET_COLUMN),
        HatParams.Drop.Frog_Empty => Items.CreateEmptyBooster(cell, MidItemType.SPECIAL_FROG),
        HatParams.Drop.Rainbow_Empty => Items.CreateEmptyBooster(cell, MidItemType.SPECIAL_RAINBOW),
        HatParams.Drop.Ice => CreateIcedGem(cell, random.Next(1, MostIceLives + 1)),
        HatParams.Drop.Ice1 or HatParams.Drop.Ice2 => CreateIcedGem(cell, drop - HatParams.Drop.Ice),
        HatParams.Drop.Barrel => CreateBarrel(cell, random.Next(1, MostLives + 1)),
        HatParams.Drop.Barrel1 or HatParams.Drop.Barrel2 or HatParams.Drop.Barrel3 => CreateBarrel(cell, drop - HatParams.Drop.Barrel),
        _ => null,
    };

    private ItemsEntity CreateGem(IntVector2 cell) => Items.CreateGem(cell, _board.board.GetRandomColor(random));

    private ItemsEntity CreateIcedGem(IntVector2 cell, int lives)
    {
        var gem = CreateGem(cell);
        // The ice is an entity of its own in another context, joined to the gem here.
        gem.FreezeIn(_itemStates.CreateIce(lives));
        return gem;
    }

    private ItemsEntity CreateBarrel(IntVector2 cell, int lives) => Items.CreateBarrel(cell, lives, MidItemType.NONE, 0);
}
