namespace Match3.ECS.Systems;

/// <summary>A lotus is collected when the amber over it breaks.</summary>
public sealed class LotusDiscoverSystem(Contexts contexts) : SafeReactiveSystem<FrontItemsEntity>(contexts.frontItems)
{
    private readonly ItemsContext _items = contexts.items;

    protected override Collector<FrontItemsEntity> GetTrigger(Context<FrontItemsEntity> context) =>
        context.CreateCollector(FrontItemsMatcher.AllOf(FrontItemsMatcher.Amber, FrontItemsMatcher.Destroyed).Added());

    protected override bool Filter(FrontItemsEntity entity) => entity.hasPosition;

    protected override void SafeExecute(List<FrontItemsEntity> entities)
    {
        foreach (var amber in entities)
        {
            if (_items.GetItemIn(amber.position.Value) is { isLotus: true } lotus)
                lotus.isDestroyed = true;
        }
    }
}
