namespace Match3.ECS.Systems;

/// <summary>What lands is heard, and bounces.</summary>
public sealed class FallingEffectViewSystem(Contexts contexts, FallingModel falling, M3ViewHabits habits, IImpulseCollector impulseCollector)
    : SafeReactiveSystem<ItemsEntity>(contexts.items)
{
    protected override Collector<ItemsEntity> GetTrigger(Context<ItemsEntity> context) => context.CreateCollector(ItemsMatcher.FallDistance.Removed());

    protected override bool Filter(ItemsEntity entity) => entity is { hasPosition: true, hasFallDistance: false };

    protected override void SafeExecute(List<ItemsEntity> entities)
    {
        foreach (var item in entities)
        {
            BoardSounds.Play(M3SoundEnum.Drop);
            var cell = item.position.Value;
            var gravity = (IntVector2)falling.GravityIn(cell);
            impulseCollector.AddImpulse(cell, new Vector2(gravity.x, -gravity.y) * habits.fallImpulse, 0);
        }
    }
}
