using Kernova.Saves;

namespace Mirel.Crafting;

public sealed class RecipeData : EmptyChangableData
{
    [JsonProperty("shown_recipes")]
    public List<string> ShownRecipes { get; } = [];
}

/// <summary>Recipes that are no longer new to the player.</summary>
public sealed class RecipesEntry(ISaver saver) : AbstractMirelEntry<RecipeData>(saver)
{
    public override string GetKey() => "recipes";

    public List<string> GetShownRecipes() => [.. Data.ShownRecipes];

    public void MarkRecipesShown(List<string?> recipes)
    {
        Data.ShownRecipes.AddRangeNewNotNull(recipes);
        SetChanged();
    }
}
