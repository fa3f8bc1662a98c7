namespace Match3.ECS.Systems;

/// <summary>An explosion acts in one tick and is gone at its end.</summary>
public sealed class DestroyExplosionsSystem(Contexts contexts) : SafeReactiveSystem<ReactionsEntity>(contexts.reactions)
{
    internal static Collector<ReactionsEntity> CollectReady(Context<ReactionsEntity> context) => context.CreateCollector(
        ReactionsMatcher.Explosion.Added(), ReactionsMatcher.AllOf(ReactionsMatcher.Explosion, ReactionsMatcher.Delay).Removed());

    internal static bool IsReady(ReactionsEntity entity) => entity is { isExplosion: true, hasDelay: false };

    protected override Collector<ReactionsEntity> GetTrigger(Context<ReactionsEntity> context) => CollectReady(context);

    protected override bool Filter(ReactionsEntity entity) => IsReady(entity);

    protected override void SafeExecute(List<ReactionsEntity> entities)
    {
        foreach (var explosion in entities)
            explosion.Destroy();
    }
}
