using Match3.ECS.View;

namespace Match3.ECS.Systems;

/// <summary>Draws the eye to boosters that the player has brought along.</summary>
public sealed class InjectBoosterEffectSystem(Contexts contexts) : SafeReactiveSystem<ItemsEntity>(contexts.items)
{
    protected override Collector<ItemsEntity> GetTrigger(Context<ItemsEntity> context) => context.CreateCollector(ItemsMatcher.View.Added());

    protected override bool Filter(ItemsEntity entity) => entity is { isInjectedBooster: true, hasView: true };

    protected override void SafeExecute(List<ItemsEntity> entities)
    {
        foreach (var booster in entities)
            booster.view.SceneObject.Alive()?.Add<DiscoverSimpleAnimation>();
    }
}
