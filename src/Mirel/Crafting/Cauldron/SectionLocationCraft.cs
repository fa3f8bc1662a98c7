using Mirel.Tutorial;
using UI;
using UI.Drop;
using UI.Setup.Craft;

namespace Mirel.Crafting;

/// <summary>
/// The recipes of the place beside its cauldron. The one in the middle is dragged there; nothing is paid before the thing has
/// come out and flown home, and then all at once.
/// </summary>
public sealed class SectionLocationCraft : ViralSection<LocationCraft>, ILockableByTutorial
{
    private const string RECIPE_UNLOCKED_ANIMATION_EVENT = "RecipeUnlocked";
    private const float ScrollTime = 0.9f;
    private const float LockShowTime = 1;
    private const float UnlockShowTime = 2.2f;
    private const float TimeWithoutCauldron = 1.7f;
    private const float FinishDelay = 0.7f;
    private const float SkippingSpeed = 10;

    private readonly List<ListCell> _cellsByDistance = [];

    [Authored] private ListView _itemsScroller;
    [Authored] private LocationCraftScrollerDataProvider _scrollerDataProvider = new();
    [Authored] private List<SimplyCraftElement> _ingredientViews = [];
    [Authored] private SceneObject _recipeUnlockedAnimator;
    [Authored] private CraftResultFlying? _resultReceivingAnimatorPrefab;

    /// <summary>Is there while the card in the middle can be made: guides point at it.</summary>
    [Authored] private SceneObject? _readyCard;

    /// <summary>Shines around the cauldron while a thing is dragged.</summary>
    [Authored] private StateAnimator? _cauldronLight;

    private float? _scrollPosition;
    private LocationCraftCauldronAnimator? _cauldronAnimator;
    private List<JConfigRecipe> _recipes = [];

    /// <summary>0 for none.</summary>
    private int _unshownRecipeIdx;

    private bool _preventUiExit;
    private Action? _onClose;

    /// <summary>The card in the middle.</summary>
    public int CurrentItemIndex { get; private set; }

    /// <summary>The player has to wait: no scrolling, dragging or closing.</summary>
    public bool IsInputBlocked { get; private set; }

    protected override bool IsCanClose => !IsInputBlocked;

    private static float AnimationSpeed => InterfaceNeighbours.Debug.AreAnimationsSkipped ? SkippingSpeed : 1;

    private JConfigRecipe? CurrentRecipe => _recipes.ElementAtOrDefault(CurrentItemIndex);

    public override void InitWith(LocationCraft? setup)
    {
        ShowHideSoundEnabled = false;
        base.InitWith(setup);
        (_cauldronAnimator, _onClose, _preventUiExit, CurrentItemIndex) = (setup?.CauldronAnimator, setup?.OnSectionClose, false, 0);
        SetInputBlocked(false);
        HighlightCauldron(false);
        CollectRecipes();
        _scrollerDataProvider.SetData(this, _recipes);
        _itemsScroller.Source = _scrollerDataProvider;
        _scrollPosition = null;
        _itemsScroller.Reload(TakePreferredPosition());
        ShowCurrentRecipe();
    }

    /// <summary>The card's thing was dropped into the cauldron.</summary>
    public void AcceptRecipeCraft(JConfigRecipe recipe)
    {
        if (IsInputBlocked)
            return;
        if (!recipe.CanStartCrafting())
        {
            _ingredientViews.FindAll(static view => view.Owner.Active).ForEach(static view => view.TryAnimateNotEnough());
            if (recipe.LacksCoins())
                InterfaceController.Instance.ShowNotEnoughCoinsWindow();
            return;
        }
        SetInputBlocked(true);
        Owner.Active = false;
        SignalsContext.Dispatch(EventEnum.CraftingBegined, recipe.Self);
        LocationController.Current?.Avatar.GetAvatarObject()?.PlayRoleAnimation(CharacterAnimation.cast, null);
        if (_cauldronAnimator.Alive() is { } cauldron)
            cauldron.CraftAnimated(() => OnCraftItemDrop(recipe));
        else
            Loom.DelayCall(() => OnCraftItemDrop(recipe), TimeWithoutCauldron);
    }

    /// <summary>Closes the window after each craft of what quests ask for, and in the questline that says so.</summary>
    public static bool NeedAutocloseWindow(JConfigRecipe recipe) => recipe.IsQuestRecipe()
        || (ObjectScene.GetCurrentQuestlineName() ?? "").Replace(ObjectScene.QuestlineFolder, "", StringComparison.Ordinal)
            == JConfigCauldronUI.Instance.AutocloseOnBoosterCraftQuestline;

    /// <summary>The card still looks locked: it is about to be shown as new.</summary>
    public bool IsUnlockAnimatingAt(int index) => index >= 1 && index == _unshownRecipeIdx;

    public void SetInputBlocked(bool isBlocked)
    {
        IsInputBlocked = isBlocked;
        _itemsScroller.Vertical = _itemsScroller.Snaps = !isBlocked;
    }

    /// <summary>A tutorial needs the player here.</summary>
    public void LockUiExit() => _preventUiExit = true;

    /// <summary>Where a card's thing is to be let go; null without a cauldron.</summary>
    public Vector3? CauldronPlace => _cauldronLight.Alive()?.Owner.Position;

    public void HighlightCauldron(bool isAwaited) => _cauldronLight.Alive()?.Set("Awaits", isAwaited);

    public override void OnCloseButtonPressed()
    {
        if (!_preventUiExit)
            base.OnCloseButtonPressed();
    }

    public override void Close()
    {
        base.Close();
        Once.Tell(ref _onClose);
    }

    public override void UpdateSection()
    {
        if (_scrollPosition is { } position)
            _itemsScroller.Reload(position);
    }

    /// <summary>What another window has cut off begins anew: until its end the player can't leave.</summary>
    protected override void OnShowSection()
    {
        UpdateSection();
        PresentUnlock();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _ingredientViews.ForEach(view => view.Asked += ShowWayTo);
    }

    protected override void OnHideSection() => _scrollPosition = _itemsScroller.ScrollPosition;

    protected override void OnFrame()
    {
        int index = (int)MathF.Round(_itemsScroller.ScrollPosition / _scrollerDataProvider.CellSize);
        if (index == CurrentItemIndex)
            return;
        CurrentItemIndex = index;
        AudioManager.PlaySound(SoundEnum.ScrollingCraft);
        ShowCurrentRecipe();
    }

    /// <summary>To its card, or out of the window to where it lies.</summary>
    private void ShowWayTo(string item)
    {
        if (IsInputBlocked || _preventUiExit)
            return;
        if (_recipes.FindFor(item) is { } recipe)
            _itemsScroller.JumpTo(_recipes.IndexOf(recipe), smoothly: true);
        else
            MissingThing.ShowWay(item, Close);
    }

    private void CollectRecipes()
    {
        _recipes = RecipesManager.Instance.GetAvailableRecipes();
        _unshownRecipeIdx = 0;
        var unshown = RecipesManager.Instance.UnshownRecipesNames;
        if (_recipes.Count == 0 || unshown.Count == 0)
            return;
        int last = _recipes.FindLastIndex(recipe => unshown.Contains(recipe.Self ?? ""));
        if (last < 0)
            BugTrack.NotifyWarning(BugData.Get(this).Add(
                $" Can't find last unshown recipe - none of [{string.Join(',', unshown)}] in [{string.Join(',', _recipes.Select(static recipe => recipe.Self))}]"));
        // To whom all of them are new, none is news.
        _unshownRecipeIdx = _recipes.TrueForAll(recipe => !recipe.IsUnlocked || unshown.Contains(recipe.Self ?? "")) ? 0 : Math.Max(last, 0);
        // Whoever has come for a certain thing goes straight there: the news are for the next visit.
        if (_recipes.FindPreferred() is null && (_unshownRecipeIdx == 0 || _recipes.FindFor(EconomyNeighbours.Quests.ItemToCraft) is null))
            RecipesManager.Instance.MarkRecipesShown();
    }

    /// <summary>Whoever has come for a certain thing, or has a quest that asks for one, finds it in the middle, and no news on the way.</summary>
    private float TakePreferredPosition()
    {
        var wanted = _recipes.FindPreferred() ?? _recipes.FindFor(EconomyNeighbours.Quests.ItemToCraft)
            ?? (_unshownRecipeIdx == 0 ? _recipes.Find(static recipe => recipe.CanStartCrafting()) : null);
        SaveFacade.UserInfo.PreferCraftableItem = null;
        if (wanted is null)
            return 0;
        _unshownRecipeIdx = 0;
        return _recipes.IndexOf(wanted) * _scrollerDataProvider.CellSize;
    }

    private void ShowCurrentRecipe()
    {
        DisableAllListItems(_ingredientViews);
        BringCenterToFront();
        _readyCard.Alive()?.Active = CurrentRecipe?.CanStartCrafting() == true;
        // A level that has to be won is no ingredient.
        var ingredients = CurrentRecipe?.Components.Where(static needed => needed.Item.IsFilled()) ?? [];
        foreach (var (needed, view) in ingredients.Zip(_ingredientViews))
        {
            view.Owner.Active = true;
            view.SetupIngredient(needed);
        }
    }

    private void BringCenterToFront()
    {
        _cellsByDistance.Clear();
        _cellsByDistance.AddRange(_itemsScroller.Cells);
        _cellsByDistance.Sort((a, b) => Math.Abs(b.DataIndex - CurrentItemIndex).CompareTo(Math.Abs(a.DataIndex - CurrentItemIndex)));
        _cellsByDistance.ForEach(static cell => cell.Owner.PlaceLast());
    }

    /// <summary>Goes to the newest recipe, and takes its lock away before the player's eyes.</summary>
    private void PresentUnlock()
    {
        _recipeUnlockedAnimator.Active = false;
        if (_unshownRecipeIdx == 0)
            return;
        SetInputBlocked(true);
        float target = _unshownRecipeIdx * _scrollerDataProvider.CellSize;
        Tween.Value(this, _itemsScroller.ScrollPosition, target, ScrollTime / AnimationSpeed, position => _itemsScroller.ScrollPosition = position)
            .Ease(Ease.InOutQuad).InRealTime().Then(() =>
            {
                _recipeUnlockedAnimator.Active = true;
                AudioManager.PlaySound(SoundEnum.BoosterUnlock);
                Later(LockShowTime, () =>
                {
                    _unshownRecipeIdx = 0;
                    foreach (var cell in _itemsScroller.Cells)
                        (cell as LocationCraftItem)?.RefreshCellView();
                });
                Later(UnlockShowTime, () =>
                {
                    _recipeUnlockedAnimator.Active = false;
                    SetInputBlocked(false);
                    SignalsContext.Dispatch(EventEnum.AnimationCompleted, RECIPE_UNLOCKED_ANIMATION_EVENT);
                });
            });
    }

    private void Later(float seconds, Action act)
    {
        var visit = _onClose;
        Loom.DelayCall(() =>
        {
            if (this.IsAlive() && _onClose == visit)
                act();
        }, seconds);
    }

    private void OnCraftItemDrop(JConfigRecipe recipe)
    {
        if (!this.IsAlive() || _resultReceivingAnimatorPrefab.Alive() is not { } flying)
            return;
        var source = _cauldronAnimator.Alive()?.Owner.Position ?? default;
        flying.Copy(DropPool.Instance.Owner).AnimateReceiving(recipe, source, FinishDelay, () => OnCraftFinish(recipe));
    }

    /// <summary>Whoever has left meanwhile has paid nothing and gets nothing.</summary>
    private void OnCraftFinish(JConfigRecipe recipe)
    {
        if (!this.IsAlive() || !IsInputBlocked)
            return;
        bool isCrafted = PortfolioManager.Instance.CraftLocationRecipe(recipe, ObjectScene.GetCurrentLocationName());
        _preventUiExit = false;
        if (isCrafted)
            SignalsContext.Dispatch(EventEnum.CraftingFinished, recipe.Self);
        else
            Log.Error(this, $"Can't get '{recipe.Result}' - it's not crafted!");
        SetInputBlocked(false);
        Owner.Active = true;
        ShowCurrentRecipe();
        if (NeedAutocloseWindow(recipe))
            Close();
    }
}
