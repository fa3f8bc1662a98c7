namespace Mirel.Crafting;

/// <summary>Pictures for the card of a recipe whose own icon says too little as a shadow.</summary>
public sealed class RecipeIcon
{
    /// <summary>Name of the icon that they take the place of.</summary>
    public string Recipe = "";
    public Sprite? Unlocked;
    public Sprite? Locked;
}
