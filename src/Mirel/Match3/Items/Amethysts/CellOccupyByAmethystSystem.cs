using Match3.ECS.Components.Reactions;

namespace Match3.ECS.Systems;

/// <summary>Crushes what a new amethyst lands on, and keeps its cells free of all else.</summary>
public sealed class CellOccupyByAmethystSystem(Contexts contexts, M3Settings settings) : SafeReactiveSystem<FrontItemsEntity>(contexts.frontItems)
{
    private readonly ItemsContext _items = contexts.items;
    private readonly CellStatesContext _cellStates = contexts.cellStates;
    private readonly ReactionsContext _reactions = contexts.reactions;

    protected override Collector<FrontItemsEntity> GetTrigger(Context<FrontItemsEntity> context) =>
        context.CreateCollector(FrontItemsMatcher.Amethyst.Added());

    protected override bool Filter(FrontItemsEntity entity) => entity.hasPosition;

    protected override void SafeExecute(List<FrontItemsEntity> entities)
    {
        foreach (var amethyst in entities)
            CoverBy(amethyst);
    }

    private void CoverBy(FrontItemsEntity amethyst)
    {
        foreach (var cell in amethyst.CoveredPositions())
        {
            DestroyItem(cell);
            _cellStates.Occupy(cell);
        }
    }

    /// <summary>It counts for no target and opens no lock. Only boosters still go off, and count.</summary>
    private void DestroyItem(IntVector2 cell)
    {
        if (_items.GetItemIn(cell) is not { } item)
            return;
        item.isGem = false;
        item.isGateKey = false;
        item.RemoveCoinSilently();
        if (item.hasEmptyBooster)
            item.RemoveEmptyBooster();
        int ticks = settings.AmethystDestroyTicks + settings.AmethystCrackFlyTicks;
        // A rainbow has no effect of its own: somebody must choose its colour.
        if (item is { IsRainbow: true, hasDestroying: false })
            _reactions.CreateRainbowSpread(cell, SpreadTarget.RandomGem, BoosterType.Undefined).StartDelay(ticks);
        item.StartDestroy(ticks);
    }
}
