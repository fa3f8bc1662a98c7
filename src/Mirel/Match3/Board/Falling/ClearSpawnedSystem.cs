namespace Match3.ECS.Systems;

/// <summary>An item counts as just spawned for one tick.</summary>
public sealed class ClearSpawnedSystem(Contexts contexts) : SafeReactiveSystem<ItemsEntity>(contexts.items)
{
    protected override Collector<ItemsEntity> GetTrigger(Context<ItemsEntity> context) => context.CreateCollector(ItemsMatcher.Spawned.Added());

    protected override bool Filter(ItemsEntity entity) => entity.IsEnabled;

    protected override void SafeExecute(List<ItemsEntity> entities)
    {
        foreach (var item in entities)
            item.isSpawned = false;
    }
}
