using Entities;
using Match3.ECS.Extensions;

namespace Match3.ECS.Systems;

/// <summary>Refills the board from its spawners. The new gems don't avoid their neighbours' colours, so they can complete matches.</summary>
public sealed class GemsSpawnSystem(Contexts contexts, FallingModel falling, IRandomProvider random)
    : SafeMultiReactiveSystem<IEntity>(contexts), IInitializeSystem
{
    private readonly ItemsContext _items = contexts.items;
    private readonly BoardContext _board = contexts.board;
    private readonly StateContext _state = contexts.state;
    private readonly CellStatesContext _cellStates = contexts.cellStates;
    private readonly Group<BoardEntity> _spawners = contexts.board.GetGroup(BoardMatcher.GenericSpawner);

    public void Initialize() => _state.isSpawnAvailable = true;

    /// <summary>Changes after which a spawner's cell may be free.</summary>
    internal static ICollector[] CollectFreedCells(Contexts contexts) =>
    [
        contexts.items.CreateCollector(ItemsMatcher.AnyOf(ItemsMatcher.Moving, ItemsMatcher.Destroyed).Added()),
        contexts.frontItems.CreateCollector(FrontItemsMatcher.Destroyed.Added()),
        contexts.cellStates.CreateCollector(CellStatesMatcher.AllOf(CellStatesMatcher.Occupied, CellStatesMatcher.Destroyed).Added()),
    ];

    protected override ICollector[] GetTrigger(Contexts contexts) => CollectFreedCells(contexts);

    protected override bool Filter(IEntity entity) => _state is { isSpawnAvailable: true, isSpawnOnlyCoins: false };

    protected override void SafeExecute(List<IEntity> entities)
    {
        RandomProviderSpy.BeginConcreteModule(nameof(GemsSpawnSystem));
        foreach (var spawner in _spawners)
        {
            var cell = spawner.position.Value;
            if (_items.GetItemIn(cell) is null && !_cellStates.IsOccupied(cell))
                SpawnGemAt(cell);
        }
        RandomProviderSpy.EndConcreteModule();
    }

    private void SpawnGemAt(IntVector2 pos)
    {
        var gem = _items.CreateGem(pos, _board.board.GetRandomColor(random));
        gem.isSpawned = true;
        gem.AddSpawnFalling(falling);
    }
}
