namespace Mirel.Crafting;

public static class JConfigRecipeListExtension
{
    /// <summary>The recipe for the thing that the player has asked for last.</summary>
    public static JConfigRecipe? FindPreferred(this List<JConfigRecipe> recipes) => recipes.FindFor(SaveFacade.UserInfo.PreferCraftableItem);

    public static JConfigRecipe? FindFor(this List<JConfigRecipe> recipes, string? item) =>
        item.IsFilled() ? recipes.Find(recipe => recipe.Result == item) : null;

    /// <summary>What was asked for comes first, then what repairs lack most, then what gives fewer at once.</summary>
    public static void SortRecipes(this List<JConfigRecipe> recipes)
    {
        if (SaveFacade.UserInfo.CraftableItems is not { } needs)
            return;
        string? wanted = SaveFacade.UserInfo.PreferCraftableItem;
        recipes.Sort((a, b) =>
        {
            if (wanted.IsFilled() && (a.Result == wanted || b.Result == wanted))
                return (b.Result == wanted).CompareTo(a.Result == wanted);
            int byNeed = GetLack(b).CompareTo(GetLack(a));
            return byNeed != 0 ? byNeed : a.Value.CompareTo(b.Value);
        });

        int GetLack(JConfigRecipe recipe) => recipe.Result is { } item && needs.TryGetValue(item, out int needed) && needed >= 1
            ? needed - PortfolioManager.Instance.ItemsCount(item)
            : 0;
    }
}
