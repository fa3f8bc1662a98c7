namespace Match3.ECS.Systems;

/// <summary>Lets new items fall into the cells of its spawners, as soon as they may be free.</summary>
public abstract class SpawnSystem(Contexts contexts, FallingModel falling) : SafeMultiReactiveSystem<IEntity>(contexts)
{
    private readonly CellStatesContext _cellStates = contexts.cellStates;

    protected ItemsContext Items { get; } = contexts.items;

    protected override ICollector[] GetTrigger(Contexts contexts) =>
    [
        contexts.items.CreateCollector(ItemsMatcher.AnyOf(ItemsMatcher.Moving, ItemsMatcher.Destroyed).Added()),
        contexts.frontItems.CreateCollector(FrontItemsMatcher.Destroyed.Added()),
        contexts.cellStates.CreateCollector(CellStatesMatcher.AllOf(CellStatesMatcher.Occupied, CellStatesMatcher.Destroyed).Added()),
    ];

    protected bool IsFree(IntVector2 cell) => Items.GetItemIn(cell) is null && !_cellStates.IsOccupied(cell);

    protected void LetFallIn(ItemsEntity item)
    {
        item.isSpawned = true;
        item.AddSpawnFalling(falling);
    }
}
