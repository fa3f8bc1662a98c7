/*
 * Runs once the board is calm and gives each hit ingredient a path as long as its hits.
 * MoveIngredientSystem reacts to that path and walks it.
 */
namespace Match3.ECS.Systems;

/// <summary>Turns the hits of a turn into steps.</summary>
public sealed class MoveIngredientsStartSystem(Contexts contexts) : AfterCalmSystem(contexts, CalmWaiter.Ingredient)
{
    private readonly ItemsContext _items = contexts.items;
    private readonly InputContext _input = contexts.input;
    private readonly Group<ItemsEntity> _hitIngredients = contexts.items.GetGroup(
        ItemsMatcher.AllOf(ItemsMatcher.CauldronIngredient, ItemsMatcher.Hits).NoneOf(ItemsMatcher.Destroyed, ItemsMatcher.Destroying));

    protected override void SafeExecute(List<StateEntity> entities) => ProcessIngredientsHits();

    private void ProcessIngredientsHits()
    {
        foreach (var ingredient in _hitIngredients)
        {
            int hits = ingredient.hits.Value;
            ingredient.RemoveHits();
            // Three hits become a path of length 3 with no step begun.
            ingredient.ReplacePath(hits, 0);
        }
        // Opens the input at once if no path came of it, for example when the hit ingredients were
        // destroyed meanwhile.
        _input.UnblockWhenIngredientsRest(_items);
    }
}
