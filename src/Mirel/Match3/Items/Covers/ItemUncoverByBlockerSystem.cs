using Match3.Elements;

namespace Match3.ECS.Systems;

/// <summary>Frees what lay under a destroyed cover.</summary>
public sealed class ItemUncoverByBlockerSystem(Contexts contexts) : SafeReactiveSystem<FrontItemsEntity>(contexts.frontItems)
{
    private readonly Contexts _contexts = contexts;

    protected override Collector<FrontItemsEntity> GetTrigger(Context<FrontItemsEntity> context) =>
        context.CreateCollector(CoverKind.Matching(static kind => kind.FreesCells).AllOf(FrontItemsMatcher.Destroyed).Added());

    protected override bool Filter(FrontItemsEntity entity) => entity.hasPosition;

    protected override void SafeExecute(List<FrontItemsEntity> entities)
    {
        foreach (var blocker in entities)
            UncoverBy(blocker);
    }

    private void UncoverBy(FrontItemsEntity blocker)
    {
        foreach (var cell in blocker.CoveredPositions())
        {
            if (_contexts.Uncover(cell) is { } item && blocker.Kind is { HidesItem: true })
                item.isUncoveredFromBox = true;
        }
    }
}
