using Match3.Elements;

namespace Match3.ECS.Systems;

/// <summary>An empty booster that was hit often enough becomes the booster that it holds.</summary>
public sealed class RebornEmptyBoosterSystem(Contexts contexts) : SafeReactiveSystem<ItemsEntity>(contexts.items)
{
    private readonly ItemsContext _items = contexts.items;

    protected override Collector<ItemsEntity> GetTrigger(Context<ItemsEntity> context) =>
        context.CreateCollector(ItemsMatcher.AllOf(ItemsMatcher.EmptyBooster, ItemsMatcher.Destroyed).Added());

    protected override bool Filter(ItemsEntity entity) => entity is { hasEmptyBooster: true, isDestroyed: true };

    protected override void SafeExecute(List<ItemsEntity> entities)
    {
        foreach (var vessel in entities)
        {
            var type = BoosterKind.TypeOf(vessel.emptyBooster.Reborn);
            if (type != BoosterType.Undefined && !_items.HasIngredientIn(vessel.position.Value))
                _items.CreateBooster(vessel.position.Value, type);
        }
    }
}
