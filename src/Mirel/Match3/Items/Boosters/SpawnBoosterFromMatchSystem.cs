namespace Match3.ECS.Systems;

/// <summary>Puts the booster that a match has earned on the board.</summary>
public sealed class SpawnBoosterFromMatchSystem(Contexts contexts) : SafeReactiveSystem<ReactionsEntity>(contexts.reactions)
{
    private readonly ItemsContext _items = contexts.items;

    protected override Collector<ReactionsEntity> GetTrigger(Context<ReactionsEntity> context) =>
        context.CreateCollector(ReactionsMatcher.AllOf(ReactionsMatcher.Match, ReactionsMatcher.Destroyed).Added());

    protected override bool Filter(ReactionsEntity entity) => entity.hasBoosterSpawn;

    protected override void SafeExecute(List<ReactionsEntity> entities)
    {
        foreach (var match in entities)
            _items.CreateBooster(match.position.Value, match.boosterSpawn.Type).isSpawned = true;
    }
}
