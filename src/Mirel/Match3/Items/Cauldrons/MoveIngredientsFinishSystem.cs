namespace Match3.ECS.Systems;

/// <summary>Ends the walk of ingredients. When all of them stand still the player can go on.</summary>
public sealed class MoveIngredientsFinishSystem(Contexts contexts) : SafeReactiveSystem<ItemsEntity>(contexts.items)
{
    private readonly ItemsContext _items = contexts.items;
    private readonly BackItemsContext _backItems = contexts.backItems;
    private readonly InputContext _input = contexts.input;

    /// <summary>One that can't walk loses its path without having moved.</summary>
    protected override Collector<ItemsEntity> GetTrigger(Context<ItemsEntity> context) => context.CreateCollector(
        ItemsMatcher.AllOf(ItemsMatcher.CauldronIngredient, ItemsMatcher.Moving).Removed(),
        ItemsMatcher.AllOf(ItemsMatcher.CauldronIngredient, ItemsMatcher.Path).Removed());

    protected override bool Filter(ItemsEntity entity) => entity is { hasCauldronIngredient: true, hasMoving: false };

    protected override void SafeExecute(List<ItemsEntity> entities)
    {
        foreach (var ingredient in entities)
        {
            if (ingredient.hasPath && ingredient.path.Step >= ingredient.path.Length)
                ingredient.RemovePath();
            _backItems.GetCauldronGuideIn(ingredient.position.Value)?.isCovered = true;
        }
        _input.UnblockWhenIngredientsRest(_items);
    }
}
