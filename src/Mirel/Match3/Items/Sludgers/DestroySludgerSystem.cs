/*
 * Starts the death of the sludgers once the last sludge has left the board. It reacts to the
 * removal of sludge, so a board that never had any does not set it off.
 */
namespace Match3.ECS.Systems;

/// <summary>Sludgers can't live without sludge.</summary>
public sealed class DestroySludgerSystem(Contexts contexts, M3Settings settings) : SafeReactiveSystem<BackItemsEntity>(contexts.backItems)
{
    private readonly Group<BackItemsEntity> _sludge = contexts.backItems.GetGroup(BackItemsMatcher.Sludge);
    private readonly Group<FrontItemsEntity> _sludgers = contexts.frontItems.GetGroup(FrontItemsMatcher.MrSludger);

    protected override Collector<BackItemsEntity> GetTrigger(Context<BackItemsEntity> context) => context.CreateCollector(BackItemsMatcher.Sludge.Removed());

    /// <summary>
    /// The entity has just lost its Sludge, so there is nothing left on it to test.
    /// </summary>
    protected override bool Filter(BackItemsEntity entity) => true;

    protected override void SafeExecute(List<BackItemsEntity> entities)
    {
        if (_sludge.Count > 0)
            return;
        foreach (var sludger in _sludgers)
        {
            // Skips those already dying, so their countdown does not start over.
            if (!sludger.hasDestroying)
                sludger.StartDestroy(settings.SludgerDeathTicks);
        }
    }
}
