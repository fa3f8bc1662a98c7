namespace Mirel.Crafting;

/// <summary>A recipe of an object: what it gives, what it takes and how long, and the button that begins.</summary>
public sealed class CraftRecipePanel : ListCell
{
    [Authored] private Text _recipeName;
    [Authored] private List<SimplyCraftElement> _itemList = [];
    [Authored] private ItemWithCount _currentRecipeResult;
    [Authored] private UITimerPanelHolder _currentRecipeTimer;
    [Authored] private UIButtonHolder _createButton;
    [Authored] private SceneObject _lockedHolder;
    [Authored] private Text _lockM3LevelText;

    private RecipePanelSetup? _setup;

    public void SetData(RecipePanelSetup setup)
    {
        _setup = setup;
        var recipe = setup.Recipe;
        string title = Localization.String(JConfigResource.Find(recipe.Result)?.Title ?? recipe.Result);
        _recipeName.Value = recipe.Value > 1 ? $"{title} (x{recipe.Value})" : title;
        ShowIngredients(recipe);
        _currentRecipeResult.SetImageAndCount(new TokenReward(recipe.Result, recipe.Value), isNeedShowCount: recipe.Value > 1);
        _currentRecipeTimer.GetOrInstantiate()?.SetText(
            StringFormatter.GetFormattedTime(recipe.Time, StringFormatter.TimeFormat.VeryCompactLocalizedTimeTwoDays));
        string? level = recipe.GetLockingM3Level();
        _lockedHolder.Active = level is not null;
        _lockM3LevelText.Value = level is null ? "" : RecipeTexts.GetLock(level);
        if (_createButton.GetOrInstantiate() is not { } button)
            return;
        button.InitWith(StartCraft, Localization.String("mobile.cauldrons.create.button"));
        button.Interactable = level is null && recipe.IsEnoughIngredients();
    }

    protected override void OnCreated() => _itemList.ForEach(view => view.Asked += ShowWayTo);

    private void ShowWayTo(string item) =>
        MissingThing.ShowWay(item, () => (_setup?.SectionController as SectionCraftNew)?.OnCloseButtonPressed());

    private void ShowIngredients(JConfigRecipe recipe)
    {
        var ingredients = recipe.Components.FindAll(static needed => needed.Item.IsFilled());
        for (int i = 0; i < _itemList.Count; i++)
        {
            _itemList[i].Owner.Active = i < ingredients.Count;
            if (i < ingredients.Count)
                _itemList[i].SetupIngredient(ingredients[i]);
        }
    }

    private void StartCraft()
    {
        _setup?.SectionController.Close();
        _setup?.CraftController.StartCrafting(_setup.Recipe);
    }
}
