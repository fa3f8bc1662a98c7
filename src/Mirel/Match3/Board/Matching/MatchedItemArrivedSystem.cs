namespace Match3.ECS.Systems;

/// <summary>Tells a waiting match that one of its items has come to rest.</summary>
public sealed class MatchedItemArrivedSystem(Contexts contexts) : SafeReactiveSystem<ItemsEntity>(contexts.items)
{
    private readonly ReactionsContext _reactions = contexts.reactions;

    protected override Collector<ItemsEntity> GetTrigger(Context<ItemsEntity> context) =>
        context.CreateCollector(ItemsMatcher.AllOf(ItemsMatcher.Matched, ItemsMatcher.Moving).Removed());

    protected override bool Filter(ItemsEntity entity) => entity is { isMatched: true, hasMoving: false, hasPosition: true };

    protected override void SafeExecute(List<ItemsEntity> entities)
    {
        foreach (var item in entities)
        {
            foreach (var reaction in _reactions.GetEntitiesWithPosition(item.position.Value))
            {
                if (!reaction.hasMatchCell)
                    continue;
                reaction.isWaitItemArrive = false;
                break;
            }
        }
    }
}
