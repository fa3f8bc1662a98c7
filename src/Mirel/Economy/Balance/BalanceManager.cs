using KontagentCustomEvents;

namespace Mirel.Economy;

/// <summary>Recipes, prices and mini-events as they are for this player.</summary>
public sealed class BalanceManager : Singleton<BalanceManager>
{
    public const string GLOBAL_RECIPES = "recipes";

    private const string StartState = "start";
    private const string LevelPrefix = "match3/levels/";

    public static bool HasInstallSource => SaveFacade.UserInfo.InstallSource.IsFilled();

    /// <summary>How the player found the game. What is reported first stays.</summary>
    public static void SetInstallSource(string source)
    {
        if (!HasInstallSource)
            SaveFacade.UserInfo.InstallSource = source;
    }

    public static string ConfigBalanceName(string name) => JConfigRecipesBySegment.CONFIG_PATH + (name == GLOBAL_RECIPES ? "balance" : "balance_" + name);

    public static string GetRecipeKeyFrom(string obj, string state) => $"{obj}|{state}";

    /// <summary>
    /// What a state of an object costs. From its first offer until it is paid, a recipe gets easier but never harder,
    /// whatever becomes of the player.
    /// </summary>
    public JConfigRecipe? GetRecipeAndTrack(string questlineName, string locationObject, string state)
    {
        string key = GetRecipeKeyFrom(locationObject, state);
        string? saved = SaveFacade.UserInfo.GetSegmentForRecipe(key);
        string? segment = JConfigUserSegment.ChooseSegmentIfLessDifficult(ESegmentPurpose.Balance, saved);
        if (!segment.IsFilled())
        {
            Log.Error(this, "segment not found while searchig for recipe, obj", locationObject, "state", state, "questline", questlineName);
            return null;
        }
        if (segment != saved)
            Track(saved.IsFilled() ? TrackPaywallCommand.EName.compl_ch : TrackPaywallCommand.EName.start, segment, questlineName, locationObject, state);
        SaveFacade.UserInfo.SetSegmentForRecipe(key, segment);
        return GetRecipeForSegment(segment, questlineName, locationObject, state);
    }

    /// <summary>The same without an offer.</summary>
    public JConfigRecipe? GetRecipeWithoutTracking(string questlineName, string locationObject, string state)
    {
        string? saved = SaveFacade.UserInfo.GetSegmentForRecipe(GetRecipeKeyFrom(locationObject, state));
        return GetRecipeForSegment(JConfigUserSegment.ChooseSegmentIfLessDifficult(ESegmentPurpose.Balance, saved), questlineName, locationObject, state);
    }

    /// <summary>It is paid: the next offer begins anew.</summary>
    public void FinishRecipeAndTrack(string questlineName, string obj, string state)
    {
        string key = GetRecipeKeyFrom(obj, state);
        string? segment = SaveFacade.UserInfo.GetSegmentForRecipe(key) ?? JConfigUserSegment.ChooseSegment(ESegmentPurpose.Balance).Segment;
        Track(TrackPaywallCommand.EName.finish, segment ?? "", questlineName, obj, state);
        FinishRecipe(obj, state);
    }

    /// <summary>Nobody wants it any more.</summary>
    public void FinishRecipe(string obj, string state) => SaveFacade.UserInfo.ClearSegmentForRecipe(GetRecipeKeyFrom(obj, state));

    public JConfigRecipe? GetRecipeForSegment(string? segmentName, string questlineName, string obj, string state)
    {
        var recipes = LoadRecipesFor(segmentName, questlineName);
        return recipes?.GetRecipe(GetRecipeKeyFrom(obj, state)) ?? (state == StartState ? recipes?.GetRecipe(obj) : null);
    }

    /// <returns>Null when the questline has none.</returns>
    public RecipesDictionary? LoadRecipesFor(string? segmentName, string questlineName)
    {
        string path = ConfigBalanceName(questlineName);
        if (!ConfigManager.IsConfigExist(path))
            return null;
        var variants = ConfigManager.GetConfig<JConfigRecipesBySegment>(path)?.Recipes;
        var result = new RecipesDictionary();
        foreach (var (id, recipe) in Usable(variants?.ExtractPattern(segmentName, TokenDictionaryBase.FALLBACK, path + " recipes"), "recipes in " + path))
            ParseAndAddRecipe(result, id, recipe);
        return result;
    }

    public RecipesDictionary? GetQuestLineRecipes(string questLineName) =>
        LoadRecipesFor(JConfigUserSegment.ChooseSegment(ESegmentPurpose.Balance).Segment, questLineName);

    public JConfigRecipe? GetQuestLineRecipe(string obj, string questLineName) => GetQuestLineRecipes(questLineName)?.GetRecipe(obj);

    /// <summary>Those of no questline.</summary>
    public RecipesDictionary? GetGlobalRecipes() => GetQuestLineRecipes(GLOBAL_RECIPES);

    /// <summary>What can be crafted here. Things that only one object makes are its own affair.</summary>
    public List<JConfigRecipe> GetLocationCraftRecipes()
    {
        var local = EconomyNeighbours.Place.QuestlineShortName is { } questline ? GetQuestLineRecipes(questline) : null;
        return [.. (local ?? []).Values.Where(static recipe => !recipe.IsMadeByObject), .. (GetGlobalRecipes() ?? []).Values];
    }

    /// <summary>The result, then the ingredients.</summary>
    public List<string> GetRecipeIcons(string questlineName, string obj, string state)
    {
        if (!questlineName.IsFilled())
        {
            Log.Error(this, "Questline is null or empty in GetRecipeIcons");
            return [];
        }
        var recipe = GetRecipeForSegment(JConfigUserSegment.ChooseSegment(ESegmentPurpose.Balance).Segment, questlineName, obj, state);
        if (recipe is null)
            return [];
        var items = recipe.Components.Select(static needed => needed.Item).Prepend(recipe.Result);
        return [.. items.OfType<string>().Where(static item => item.Length > 0)];
    }

    public TokenPrices? LoadPrices(string? segment) => ConfigManager.FindConfig<JConfigPricesBySegment>(JConfigPricesBySegment.CONFIG_PATH)?.Prices?
        .ExtractPattern(segment, TokenDictionaryBase.FALLBACK, JConfigPricesBySegment.CONFIG_PATH + " prices");

    public TokenPrices? LoadPricesForCurrentSegment() => LoadPrices(JConfigUserSegment.ChooseSegment(ESegmentPurpose.Prices).Segment);

    /// <summary>The packs in which items are sold to this player.</summary>
    public BundledPricesDictionary ParseBundledPrices() => GetBundledPricesDictionary(LoadPricesForCurrentSegment()?.Bundles);

    public BundledPricesDictionary GetBundledPricesDictionary(TokenPricesDictionary? bundles)
    {
        var packs = new BundledPricesDictionary();
        foreach (var (key, price) in Usable(bundles, "prices in " + JConfigPricesBySegment.CONFIG_PATH))
        {
            string item = key.Split('|')[0];
            if (!packs.TryGetValue(item, out var prices))
                packs[item] = prices = [];
            prices.Add(price);
        }
        return packs;
    }

    private static void Track(TrackPaywallCommand.EName evt, string segment, string questline, string obj, string state) =>
        new TrackPaywallCommand(evt, obj, segment, questline, EconomyNeighbours.Quests.GetActiveQuestNames(questline), state).Execute();

    private void ParseAndAddRecipe(RecipesDictionary recipes, string id, TokenRecipeForPack packed)
    {
        if (packed.Recipe is null)
            return;
        string result = "";
        int value = 0;
        var components = new List<TokenStateItemNeeded>();
        foreach (var (item, count) in packed.Recipe)
        {
            if (item.StartsWith(LevelPrefix, StringComparison.Ordinal))
                components.Add(new TokenStateItemNeeded { Item = "", M3Level = item[LevelPrefix.Length..] });
            else if (count > 0)
                (result, value) = (item, count);
            else
                components.Add(new TokenStateItemNeeded { Item = item, Value = -count });
        }
        var recipe = new JConfigRecipe(packed.Time, result, value, components, packed.Availability, packed.Unlock, packed.isDiscountActive, id.Split('|')[0]);
        if (!recipes.TryAdd(id, recipe))
            Log.Error(this, "Recipes list already contains recipe for " + id);
    }

    /// <summary>Entries without a name or a value are mistakes and left out.</summary>
    private IEnumerable<KeyValuePair<string, T>> Usable<T>(TokenDictionaryBase<T>? entries, string source)
    {
        foreach (var entry in entries ?? Enumerable.Empty<KeyValuePair<string, T>>())
        {
            if (!entry.Key.IsFilled())
                Log.Error(this, "key is empty in " + source);
            else if (entry.Value is null)
                Log.Error(this, "value is null in " + source);
            else
                yield return entry;
        }
    }
}
