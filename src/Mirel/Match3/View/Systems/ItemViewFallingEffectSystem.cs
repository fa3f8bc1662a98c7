namespace Match3.ECS.Systems;

/// <summary>Gems and coins stretch while they fall and are squashed as they land.</summary>
public sealed class ItemViewFallingEffectSystem(Contexts contexts, IStretchAnimator scaleAnimator) : SafeReactiveSystem<ItemsEntity>(contexts.items)
{
    protected override Collector<ItemsEntity> GetTrigger(Context<ItemsEntity> context) => context.CreateCollector(
        ItemsMatcher.AllOf(ItemsMatcher.Gem, ItemsMatcher.FallDistance).AddedOrRemoved(),
        ItemsMatcher.AllOf(ItemsMatcher.Coin, ItemsMatcher.FallDistance).AddedOrRemoved());

    protected override bool Filter(ItemsEntity entity) => entity.hasView;

    protected override void SafeExecute(List<ItemsEntity> entities)
    {
        foreach (var item in entities)
        {
            if (item.view.SceneObject.Alive() is { } view)
                scaleAnimator.TryStretchByFalling(view, item.hasFallDistance);
        }
    }
}
