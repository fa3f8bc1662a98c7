using Match3.ECS.View;

namespace Match3.ECS.Systems;

/// <summary>Gives uncovered items their size back.</summary>
public sealed class ScaleItemOnDiscoverSystem(Contexts contexts) : SafeReactiveSystem<ItemsEntity>(contexts.items)
{
    protected override Collector<ItemsEntity> GetTrigger(Context<ItemsEntity> context) =>
        context.CreateCollector(ItemsMatcher.AnyOf(ItemsMatcher.Covered, ItemsMatcher.Iced).Removed());

    protected override bool Filter(ItemsEntity entity) => entity.hasView;

    protected override void SafeExecute(List<ItemsEntity> entities)
    {
        foreach (var item in entities)
        {
            if (item.view.SceneObject.Alive() is { } view)
                ItemStretchable.TryRemoveCoveredScaler(view);
        }
    }
}
