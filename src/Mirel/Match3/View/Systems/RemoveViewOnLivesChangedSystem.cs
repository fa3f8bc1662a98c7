namespace Match3.ECS.Systems;

/// <summary>Amber and fog have another look for each number of lives, so they get a new view.</summary>
public sealed class RemoveViewOnLivesChangedSystem(Contexts contexts) : SafeMultiReactiveSystem<IViewableByLives>(contexts)
{
    protected override ICollector[] GetTrigger(Contexts contexts) =>
    [
        contexts.frontItems.CreateCollector(FrontItemsMatcher.Lives.Removed()),
        contexts.backItems.CreateCollector(BackItemsMatcher.Lives.Removed()),
    ];

    protected override bool Filter(IViewableByLives entity) =>
        entity is { hasView: true, hasLives: true } and (FrontItemsEntity { isAmber: true } or BackItemsEntity { isFog: true });

    protected override void SafeExecute(List<IViewableByLives> entities)
    {
        foreach (var entity in entities)
            entity.DestroyView();
    }
}
