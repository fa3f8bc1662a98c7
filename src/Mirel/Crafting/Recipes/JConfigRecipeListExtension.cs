using Mirel.Economy;
using Mirel.Persistence;

namespace Mirel.Crafting;

public static class JConfigRecipeListExtension
{
    /// <summary>The recipe for the thing that the player has asked for last.</summary>
    public static JConfigRecipe? FindPreferred(this List<JConfigRecipe> recipes) =>
        SaveFacade.UserInfo.PreferCraftableItem is { Length: > 0 } wanted ? recipes.Find(recipe => recipe.Result == wanted) : null;
}
