namespace Match3.ECS.Systems;

/// <summary>Takes away, at the end of the tick, all that has been destroyed in it.</summary>
public sealed class DestroyEntitySystem(Contexts contexts) : SafeMultiReactiveSystem<IDestroyedEntity>(contexts)
{
    protected override ICollector[] GetTrigger(Contexts contexts) =>
    [
        contexts.items.CreateCollector(ItemsMatcher.Destroyed.Added()),
        contexts.frontItems.CreateCollector(FrontItemsMatcher.Destroyed.Added()),
        contexts.backItems.CreateCollector(BackItemsMatcher.Destroyed.Added()),
        contexts.reactions.CreateCollector(ReactionsMatcher.Destroyed.Added()),
        contexts.cellStates.CreateCollector(CellStatesMatcher.Destroyed.Added()),
        contexts.state.CreateCollector(StateMatcher.Destroyed.Added()),
        contexts.itemStates.CreateCollector(ItemStatesMatcher.Destroyed.Added()),
    ];

    protected override bool Filter(IDestroyedEntity entity) => entity.isDestroyed;

    protected override void SafeExecute(List<IDestroyedEntity> entities)
    {
        foreach (var entity in entities)
            entity.Destroy();
    }
}
