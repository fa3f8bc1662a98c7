namespace UI.Setup.Craft;

/// <summary>The recipes that an object can make.</summary>
/// <param name="title">Key of its text.</param>
/// <param name="recipeList">Names of recipes of the object's questline.</param>
/// <param name="onLeave">The player has closed it and begun nothing.</param>
public sealed class Craft(ICraftController craftController, string? title, List<string> recipeList, Action? onLeave) : AbstractWindow
{
    public ICraftController CraftController { get; } = craftController;

    public List<string> RecipeList { get; } = recipeList;

    public Action? OnLeave { get; } = onLeave;

    public override string WindowTitle => Localization.String(title);

    public static Craft Create(ICraftController craftController, string? title, List<string> recipeList, Action? onLeave = null) =>
        new(craftController, title, recipeList, onLeave);
}

/// <summary>Asks before several of a thing are bought for crystals.</summary>
public sealed class BuyRequiredCraftObjects(Action<bool>? onChoice, string text) : AbstractTextChoice(onChoice)
{
    public override string WindowTitle => Localization.String("buy");

    public override string WindowText { get; } = text;

    /// <param name="title">Key of the thing's name.</param>
    public static BuyRequiredCraftObjects Create(int count, int price, string? title, Action<bool>? onChoice) =>
        new(onChoice, Localization.String(
            "mobile.reallyshuretobuy", "item", Localization.String(title), "count",
            $"{count}", "price", $"{price}", "crystals", StringFormatter.GetCrystals(price)));
}
