namespace Match3.ECS.Extensions;

/// <summary>What stands on and along the paths of ingredients.</summary>
internal static class CauldronExtensions
{
    private static readonly Matcher<ItemsEntity> Busy =
        ItemsMatcher.AllOf(ItemsMatcher.CauldronIngredient).AnyOf(ItemsMatcher.Path, ItemsMatcher.Hits).NoneOf(ItemsMatcher.Destroyed, ItemsMatcher.Destroying);

    /// <summary>An ingredient may just have arrived in the same cell.</summary>
    public static ItemsEntity? GetCauldronIn(this ItemsContext items, IntVector2 cell)
    {
        foreach (var item in items.GetEntitiesWithPosition(cell))
        {
            if (item is { hasCauldron: true, isDestroyed: false })
                return item;
        }
        return null;
    }

    public static BackItemsEntity? GetCauldronGuideIn(this BackItemsContext backItems, IntVector2 cell)
    {
        foreach (var item in backItems.GetEntitiesWithPosition(cell))
        {
            if (item is { hasCauldronGuide: true, isDestroyed: false })
                return item;
        }
        return null;
    }

    /// <summary>Input opens again when no ingredient has a step left to do.</summary>
    public static void UnblockWhenIngredientsRest(this InputContext input, ItemsContext items)
    {
        if (input.IsBlockedBy(InputBlocker.Ingredient) && items.GetGroup(Busy).Count == 0)
            input.Unblock(InputBlocker.Ingredient);
    }
}
