/*
 * Calls Uncover on the cell of each gate part once that part has both Destroyed and Gates. Parts
 * are handled one by one, so a cell is uncovered through its own entity. Filter drops parts
 * without a position, because SafeExecute reads it unchecked.
 */
namespace Match3.ECS.Systems;

/// <summary>Frees what lay under an opened gate.</summary>
public sealed class ItemUncoverByGateSystem(Contexts contexts) : SafeReactiveSystem<FrontItemsEntity>(contexts.frontItems)
{
    private readonly Contexts _contexts = contexts;

    protected override Collector<FrontItemsEntity> GetTrigger(Context<FrontItemsEntity> context) =>
        context.CreateCollector(FrontItemsMatcher.AllOf(FrontItemsMatcher.Destroyed, FrontItemsMatcher.Gates).Added());

    protected override bool Filter(FrontItemsEntity entity) => entity.hasPosition;

    protected override void SafeExecute(List<FrontItemsEntity> entities)
    {
        foreach (var part in entities)
            _contexts.Uncover(part.position.Value);
    }
}
