using Mirel.Economy;
using Mirel.Persistence;

namespace Mirel.Crafting;

public static class JConfigRecipeListExtension
{
    /// <summary>The recipe for the thing that the player has asked for last.</summary>
    public static JConfigRecipe? FindPreferred(this List<JConfigRecipe> recipes) => recipes.FindFor(SaveFacade.UserInfo.PreferCraftableItem);

    public static JConfigRecipe? FindFor(this List<JConfigRecipe> recipes, string? item) =>
        item.IsFilled() ? recipes.Find(recipe => recipe.Result == item) : null;
}
