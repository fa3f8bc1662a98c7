namespace Match3.ECS.Systems;

/// <summary>Starts the end of what has been hit often enough.</summary>
public sealed class DestroyOnLivesEndedSystem(Contexts contexts, M3Settings settings) : SafeMultiReactiveSystem<IDestroyableByLevel>(contexts)
{
    private readonly CellStatesContext _cellStates = contexts.cellStates;

    protected override ICollector[] GetTrigger(Contexts contexts) =>
    [
        contexts.frontItems.CreateCollector(FrontItemsMatcher.Lives.Added()),
        contexts.items.CreateCollector(ItemsMatcher.Lives.Added()),
        contexts.backItems.CreateCollector(BackItemsMatcher.Lives.Added()),
        contexts.itemStates.CreateCollector(ItemStatesMatcher.Lives.Added()),
    ];

    protected override bool Filter(IDestroyableByLevel entity) => entity.hasLives && entity.lives.Value < 1;

    protected override void SafeExecute(List<IDestroyableByLevel> entities)
    {
        foreach (var entity in entities)
        {
            switch (entity)
            {
                case ItemsEntity item:
                    EndItem(item);
                    break;
                case FrontItemsEntity { hasDestroying: false } cover when cover.Kind?.GetDestroyTicks(settings) is { } ticks and > 0:
                    cover.StartDestroy(ticks);
                    break;
                case ItemStatesEntity { hasIced: true } ice:
                    if (!ice.hasDestroying)
                        ice.SetDestroyingDelay(settings.DestroyTicks);
                    break;
                default:
                    entity.isDestroyed = true;
                    break;
            }
        }
    }

    private void EndItem(ItemsEntity item)
    {
        if (item.hasDestroying)
            return;
        if (item.hasEmptyBooster)
        {
            _cellStates.OccupyDelayed(item.position.Value, settings.EmptyBoosterFullfillTicks + 1);
            item.StartDestroy(settings.EmptyBoosterFullfillTicks);
        }
        else
        {
            item.StartDestroy(settings.DestroyTicks);
        }
    }
}
