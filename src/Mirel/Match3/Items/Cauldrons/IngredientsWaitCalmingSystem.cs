/*
 * Reacts to hits added to an ingredient by asking for a calm board and blocking input.
 * MoveIngredientsStartSystem takes over after the calm.
 */
namespace Match3.ECS.Systems;

/// <summary>Ingredients that were hit wait for the board to come to rest, then they walk.</summary>
public sealed class IngredientsWaitCalmingSystem(Contexts contexts) : SafeReactiveSystem<ItemsEntity>(contexts.items)
{
    private readonly StateContext _state = contexts.state;
    private readonly InputContext _input = contexts.input;

    protected override Collector<ItemsEntity> GetTrigger(Context<ItemsEntity> context) =>
        context.CreateCollector(ItemsMatcher.AllOf(ItemsMatcher.CauldronIngredient, ItemsMatcher.Hits).Added());

    protected override bool Filter(ItemsEntity entity) => entity is { hasCauldronIngredient: true, hasHits: true };

    protected override void SafeExecute(List<ItemsEntity> entities)
    {
        // One request serves all ingredients hit before the calm, and the input was blocked
        // together with it.
        if (_state.HaveCalmObserver(CalmWaiter.Ingredient))
            return;
        _state.WaitCalmingFor(CalmWaiter.Ingredient);
        _input.Block(InputBlocker.Ingredient);
    }
}
