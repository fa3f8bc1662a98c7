using Match3.ECS.View;

namespace Match3.ECS.Systems;

/// <summary>Sends a rainbow's projectile off when its time has come. From then on it flies by itself.</summary>
public sealed class RainbowProjectileViewSystem(Contexts contexts, M3ViewPrefabs viewPrefabs) : SafeReactiveSystem<ReactionsEntity>(contexts.reactions)
{
    private readonly SceneObject _boardTransform = ViewFacade.Board;

    protected override Collector<ReactionsEntity> GetTrigger(Context<ReactionsEntity> context) =>
        context.CreateCollector(ReactionsMatcher.AllOf(ReactionsMatcher.RainbowProjectile, ReactionsMatcher.Delay).Removed());

    protected override bool Filter(ReactionsEntity entity) => entity is { hasPosition: true, hasRainbowProjectile: true };

    protected override void SafeExecute(List<ReactionsEntity> entities)
    {
        foreach (var projectile in entities)
            viewPrefabs.RainbowDrop.Alive()?.Copy(_boardTransform).Get<RainbowProjectileView>()?.InitWith(projectile);
    }
}
