using Entities;
using Match3.ECS.Extensions;

namespace Match3.ECS.Systems;

/// <summary>Turns the hits of a turn into steps.</summary>
public sealed class MoveIngredientsStartSystem(Contexts contexts) : SafeReactiveSystem<StateEntity>(contexts.state)
{
    private readonly ItemsContext _items = contexts.items;
    private readonly InputContext _input = contexts.input;
    private readonly Group<ItemsEntity> _hitIngredients = contexts.items.GetGroup(
        ItemsMatcher.AllOf(ItemsMatcher.CauldronIngredient, ItemsMatcher.Hits).NoneOf(ItemsMatcher.Destroyed, ItemsMatcher.Destroying));

    protected override Collector<StateEntity> GetTrigger(Context<StateEntity> context) => context.CreateCollector(StateMatcher.Calmed.Added());

    protected override bool Filter(StateEntity entity) => entity is { hasCalmed: true, calmed.Waiter: CalmWaiter.Ingredient };

    protected override void SafeExecute(List<StateEntity> entities) => ProcessIngredientsHits();

    private void ProcessIngredientsHits()
    {
        foreach (var ingredient in _hitIngredients)
        {
            int hits = ingredient.hits.Value;
            ingredient.RemoveHits();
            ingredient.ReplacePath(hits, 0);
        }
        _input.UnblockWhenIngredientsRest(_items);
    }
}
