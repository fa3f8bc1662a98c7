/*
 * Destroys an ingredient whose move has ended in a cauldron's cell. The end of a move is seen as
 * the removal of Moving; setting the destroyed flag is in turn what DestroyCauldronSystem counts.
 * At the start it also follows the guides from each ingredient and logs an error for a circle.
 */
namespace Match3.ECS.Systems;

/// <summary>An ingredient that has reached a cauldron is gone.</summary>
public sealed class CollectIngredientSystem(Contexts contexts) : SafeReactiveSystem<ItemsEntity>(contexts.items), IInitializeSystem
{
    private readonly ItemsContext _items = contexts.items;
    private readonly BackItemsContext _backItems = contexts.backItems;

    /// <summary>Finds guides that lead in a circle.</summary>
    public void Initialize()
    {
        foreach (var ingredient in _items.GetGroup(ItemsMatcher.CauldronIngredient))
            GetIngredientPath(ingredient.position.Value);
    }

    protected override Collector<ItemsEntity> GetTrigger(Context<ItemsEntity> context) =>
        context.CreateCollector(ItemsMatcher.AllOf(ItemsMatcher.CauldronIngredient, ItemsMatcher.Moving).Removed());

    protected override bool Filter(ItemsEntity entity) => entity is { hasCauldronIngredient: true, hasMoving: false };

    protected override void SafeExecute(List<ItemsEntity> entities)
    {
        foreach (var ingredient in entities)
        {
            if (_items.GetCauldronIn(ingredient.position.Value) is null)
                continue;
            // Steps left over are dropped, since a path may be longer than the way to the
            // cauldron.
            if (ingredient.hasPath)
                ingredient.RemovePath();
            ingredient.isDestroyed = true;
        }
    }

    /// <summary>
    /// Called for its check alone; the path it gathers is thrown away.
    /// </summary>
    private void GetIngredientPath(IntVector2 cell)
    {
        var path = new HashSet<BackItemsEntity>();
        while (_backItems.GetCauldronGuideIn(cell) is { } guide)
        {
            // Add returns false for a guide already visited: with A leading to B and B back to A,
            // the third look finds A again. Without this the loop would not end.
            if (!path.Add(guide))
            {
                Log.Error("Error in m3 level: loop in ingredient guide");
                return;
            }
            cell += guide.cauldronGuide.Direction;
        }
    }
}
