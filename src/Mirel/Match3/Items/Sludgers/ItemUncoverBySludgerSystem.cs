/*
 * Undoes the cover that ItemCoverBySludgerSystem has put on a cell, when the sludger steps away or
 * is destroyed.
 */
namespace Match3.ECS.Systems;

/// <summary>Frees the cell that a sludger has left. What a conveyor carries together stays together.</summary>
public sealed class ItemUncoverBySludgerSystem(Contexts contexts) : SafeReactiveSystem<FrontItemsEntity>(contexts.frontItems)
{
    private readonly Contexts _contexts = contexts;

    protected override Collector<FrontItemsEntity> GetTrigger(Context<FrontItemsEntity> context) => context.CreateCollector(
        FrontItemsMatcher.AllOf(FrontItemsMatcher.MrSludger, FrontItemsMatcher.PreviousPosition).Added(),
        FrontItemsMatcher.AllOf(FrontItemsMatcher.MrSludger, FrontItemsMatcher.Destroyed).Added());

    /// <summary>
    /// Death counts even on a conveyor, while a conveyor move does not.
    /// </summary>
    protected override bool Filter(FrontItemsEntity entity) =>
        entity is { isMrSludger: true } and ({ isDestroyed: true } or { hasPreviousPosition: true, isMovingByConveyor: false });

    protected override void SafeExecute(List<FrontItemsEntity> entities)
    {
        // A step from (2,3) to (3,3) frees (2,3). A sludger destroyed at (3,3) frees (3,3), even
        // if it has a previous position.
        foreach (var sludger in entities)
            _contexts.Uncover(sludger.isDestroyed ? sludger.position.Value : sludger.previousPosition.Value);
    }
}
