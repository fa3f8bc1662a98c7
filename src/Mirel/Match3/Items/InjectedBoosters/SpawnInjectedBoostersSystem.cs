namespace Match3.ECS.Systems;

/// <summary>
/// Makes a booster of the gem on which one has landed. When that gem has gone meanwhile, another one takes its place, or the gap that
/// it has left: nobody loses a booster that was paid for.
/// </summary>
public sealed class SpawnInjectedBoostersSystem(Contexts contexts, IRandomProvider random) : SafeReactiveSystem<ReactionsEntity>(contexts.reactions)
{
    private readonly ItemsContext _items = contexts.items;

    protected override Collector<ReactionsEntity> GetTrigger(Context<ReactionsEntity> context) =>
        context.CreateCollector(ReactionsMatcher.AllOf(ReactionsMatcher.BoosterInjection, ReactionsMatcher.Delay).Removed());

    protected override bool Filter(ReactionsEntity entity) => entity is { hasBoosterInjection: true, hasPosition: true };

    protected override void SafeExecute(List<ReactionsEntity> entities)
    {
        foreach (var injection in entities)
        {
            var (cell, type) = (injection.position.Value, injection.boosterInjection.Type);
            injection.Destroy();
            var item = _items.GetItemIn(cell);
            if (item is not { isGem: true, isCovered: false, isMatched: false, hasIced: false, hasDestroying: false })
                item = _items.GetRandomFreeGem(random) ?? item;
            var booster = item is null ? _items.CreateBooster(cell, type) : _items.RebornToBooster(item, type);
            booster.isInjectedBooster = true;
        }
    }
}
