namespace Mirel.Crafting;

/// <summary>
/// Follows the recipes of the place where the player is: which of them can be used, which are new, and whether the player has
/// all that one of them takes. The button of the cauldron is told.
/// </summary>
public sealed class RecipesManager : Singleton<RecipesManager>
{
    private readonly List<JConfigRecipe> _unlockedRecipes = [];

    /// <summary>They wait for the start of recipes that are not there yet.</summary>
    private readonly List<EventChecker> _recipesCheckers = [];

    /// <summary>By the level that has to be won first.</summary>
    private readonly Dictionary<string, List<JConfigRecipe>> _m3LockedRecipes = [];

    private string? _currentLocationName;
    private List<JConfigRecipe> _locationRecipes = [];
    private bool _haveRecipesReadyToCraft;

    /// <summary>Recipes that the player can use and has never seen.</summary>
    public List<string> UnshownRecipesNames { get; } = [];

    private bool IsHot => UnshownRecipesNames.Count > 0 || _haveRecipesReadyToCraft;

    public void Init()
    {
        SignalsContext.GetEventSignalByEvent(nameof(EventEnum.StartLocation)).AddListener((_, _, _, _) => OnLocationChanged());
        SignalsContext.GetEventSignalByEvent(nameof(EventEnum.Match3LevelCompleted)).AddListener((_, level, _, _) => OnWinM3Level(level));
        SaveFacade.Inventory.SubscribeOnAnyChange((_, _) => CheckRecipesReady());
        PortfolioManager.Instance.Coins.OnChanged += (_, _) => CheckRecipesReady();
        PortfolioManager.Instance.Crystals.OnChanged += (_, _) => CheckRecipesReady();
    }

    public void OnLocationChanged()
    {
        string name = ObjectScene.GetCurrentLocationName();
        if (name == _currentLocationName)
            return;
        // What repairs take stands among the recipes, too.
        (_currentLocationName, _locationRecipes) =
            (name, BalanceManager.Instance.GetLocationCraftRecipes().FindAll(static recipe => recipe.Result.IsFilled()));
        UnshownRecipesNames.Clear();
        RefreshRecipesActivators();
        CheckRecipesReady();
    }

    public void RefreshRecipesActivators()
    {
        _recipesCheckers.ForEach(static checker => checker.CleanUp());
        _recipesCheckers.Clear();
        _unlockedRecipes.Clear();
        _m3LockedRecipes.Clear();
        foreach (var recipe in _locationRecipes)
        {
            if (!recipe.IsAvailable)
                WaitFor(recipe.Availability, recipe);
            if (!recipe.IsUnlocked)
                WaitFor(recipe.Unlock, recipe);
            if (recipe.GetLockingM3Level() is { } level)
                _m3LockedRecipes[level] = [.. _m3LockedRecipes.GetValueOrDefault(level, []), recipe];
            CheckRecipeUnlock(recipe);
        }
    }

    /// <summary>All that are offered now, locked ones too.</summary>
    public List<JConfigRecipe> GetAvailableRecipes() => _locationRecipes.FindAll(static recipe => recipe.IsAvailable);

    public List<JConfigRecipe> GetUnlockedRecipes() => [.. _unlockedRecipes];

    public void MarkRecipesShown()
    {
        SaveFacade.Recipes.MarkRecipesShown([.. UnshownRecipesNames]);
        UnshownRecipesNames.Clear();
        NotifyAboutHotRecipes();
    }

    public void NotifyAboutHotRecipes() => UICauldronController.Instance.NotifyAboutUnviewedRecipes(IsHot);

    private void WaitFor(TokenAvailability? availability, JConfigRecipe recipe)
    {
        if (availability is not { IsNotStartedNotEnded: true })
            return;
        var checker = new EventChecker();
        _recipesCheckers.Add(checker);
        checker.Init(availability.Start.CloneList(), () => OnRecipeAvailabilityChanged(recipe));
    }

    private void OnRecipeAvailabilityChanged(JConfigRecipe recipe) => CheckRecipeUnlock(recipe);

    private void OnWinM3Level(string? level)
    {
        if (level is not null && _m3LockedRecipes.TryGetValue(level, out var recipes))
            recipes.ForEach(CheckRecipeUnlock);
    }

    private void CheckRecipeUnlock(JConfigRecipe recipe)
    {
        if (!recipe.IsAvailable || !recipe.IsUnlocked || _unlockedRecipes.Contains(recipe))
            return;
        _unlockedRecipes.Add(recipe);
        if (!SaveFacade.Recipes.GetShownRecipes().Contains(recipe.Self ?? ""))
            UnshownRecipesNames.AddIfNewAndNotNull(recipe.Self);
        _haveRecipesReadyToCraft |= recipe.IsEnoughIngredients();
        NotifyAboutHotRecipes();
    }

    private void CheckRecipesReady()
    {
        _haveRecipesReadyToCraft = _unlockedRecipes.Exists(static recipe => recipe.IsEnoughIngredients());
        NotifyAboutHotRecipes();
    }
}
