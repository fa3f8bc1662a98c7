using Mirel.Tests.Ui;
using Mirel.Tutorial;
using UI;
using UI.Setup.Craft;
using static Mirel.Tests.Crafting.CraftingPlace;

namespace Mirel.Tests.Crafting;

public sealed class CauldronTests : IDisposable
{
    private readonly CraftingPlace _place = new();
    private int _closed;

    public CauldronTests()
    {
        RecipesManager.Instance.OnLocationChanged();
        RecipesManager.Instance.MarkRecipesShown();
    }

    private static SectionLocationCraft? Window => Game.Current.Scenes.FindAll<SectionLocationCraft>(inactive: true).Find(static window => window.IsAlive());

    public void Dispose() => _place.Dispose();

    [Fact]
    public void However_often_it_is_dropped_a_thing_is_made_once()
    {
        var plank = Open();
        for (int i = 0; i < 3; i++)
            Window!.AcceptRecipeCraft(plank);
        _place.Step(1);
        Assert.Equal((4, 0), (Count("wood"), Count("plank")));
        Window!.OnCloseButtonPressed();
        _place.Step(8);
        Assert.Equal((2, 3, 1), (Count("wood"), Count("iron"), Count("plank")));
        Assert.Equal(1, _closed);
        Assert.Empty(_place.Faults);
    }

    [Fact]
    public void Who_leaves_while_it_boils_has_paid_nothing()
    {
        Window?.Close();
        var plank = Open();
        Window!.AcceptRecipeCraft(plank);
        _place.Step(1);
        InterfaceUnderTest.Windows.CloseAllWindows();
        _place.Step(8);
        Assert.Equal((4, 0, 1), (Count("wood"), Count("plank"), _closed));
        Assert.Empty(_place.Faults);
    }

    [Fact]
    public void A_tutorial_can_keep_the_player_at_the_cauldron()
    {
        Open();
        Assert.IsAssignableFrom<ILockableByTutorial>(InterfaceUnderTest.Windows.GetActiveWindow("Craft.LocationCraft")).LockUiExit();
        _place.Step(1);
        Window!.OnCloseButtonPressed();
        Window!.OnBackButtonPressed();
        _place.Step(2);
        Assert.Equal(0, _closed);
    }

    [Fact]
    public void What_still_drops_does_not_keep_the_button_in_front_of_a_window()
    {
        var button = Game.Current.Scenes.FindAll<CauldronUIButton>(inactive: true).Find(static button => button.IsAlive())!;
        UICauldronController.Instance.DropStarted(Id("wood"), 1);
        InterfaceUnderTest.Windows.ShowMainUI(isShow: true, force: true);
        Assert.True(button.IsShowed);
        InterfaceUnderTest.Windows.ShowWindow(global::UI.Setup.Tweak.Settings.Create());
        _place.Step(1);
        Assert.False(button.IsShowed);
        InterfaceUnderTest.Windows.CloseAllWindows();
        _place.Step(1);
        Assert.True(button.IsShowed);
    }

    [Fact]
    public void What_is_locked_or_lacking_stays_in_the_list()
    {
        Open();
        var recipes = RecipesManager.Instance.GetAvailableRecipes();
        Assert.DoesNotContain(recipes, static recipe => recipe.Result is null or "");
        var potion = recipes.Find(static recipe => recipe.Result == Id("potion"))!;
        Window!.AcceptRecipeCraft(potion);
        _place.Step(6);
        Assert.Equal((4, 0), (Count("herb"), Count("potion")));
    }

    [Fact]
    public void Who_lacks_coins_learns_where_they_come_from()
    {
        foreach (string level in (string[])["8", "9"])
            Match3.Infrastructure.M3Level.CompleteM3Level(level);
        RecipesManager.Instance.MarkRecipesShown();
        Open();
        Window!.AcceptRecipeCraft(RecipesManager.Instance.GetAvailableRecipes().Find(static recipe => recipe.LacksCoins())!);
        _place.Step(1);
        Press("Ok");
        _place.Step(1);
        Assert.True(InterfaceUnderTest.Windows.IsWindowSetuped<global::UI.Setup.Info.CoinsInfo>());
        InterfaceUnderTest.Windows.CloseWindow<global::UI.Setup.Info.CoinsInfo>();
        _place.Step(1);
        Assert.True(Window!.Owner.ActiveInTree);
        Assert.Empty(_place.Faults);
    }

    [Theory]
    [InlineData(null, null, "plank")]
    [InlineData(null, "potion", "potion")]
    [InlineData("rope", "potion", "rope")]
    [InlineData(null, "soup", "plank")]
    public void It_opens_at_what_the_player_has_come_for_or_a_quest_asks_for(string? wanted, string? ofQuest, string shown)
    {
        SaveFacade.UserInfo.PreferCraftableItem = wanted is null ? null : Id(wanted);
        EconomyNeighbours.Quests = new Quest(ofQuest is null ? null : Id(ofQuest));
        Open();
        Assert.Equal(Id(shown), RecipesManager.Instance.GetAvailableRecipes()[Window!.CurrentItemIndex].Result);
        Assert.Null(SaveFacade.UserInfo.PreferCraftableItem);
    }

    [Fact]
    public void A_won_level_unlocks_its_recipes_once()
    {
        var recipes = RecipesManager.Instance;
        Assert.Equal([Id("plank"), Id("rope")], recipes.GetUnlockedRecipes().Select(static recipe => recipe.Result));
        Match3.Infrastructure.M3Level.CompleteM3Level("4");
        Match3.Infrastructure.M3Level.CompleteM3Level("4");
        recipes.RefreshRecipesActivators();
        Assert.Equal([Id("plank"), Id("rope"), Id("potion")], recipes.GetUnlockedRecipes().Select(static recipe => recipe.Result));
        Assert.Equal([Id("potion")], recipes.UnshownRecipesNames);
    }

    [Fact]
    public void Who_comes_for_a_certain_thing_sees_new_recipes_at_the_next_visit()
    {
        Match3.Infrastructure.M3Level.CompleteM3Level("4");
        SaveFacade.UserInfo.PreferCraftableItem = Id("rope");
        Open();
        Assert.False(Window!.IsInputBlocked);
        Window!.OnCloseButtonPressed();
        _place.Step(1);
        Assert.Equal([Id("potion")], RecipesManager.Instance.UnshownRecipesNames);
        Open();
        Assert.True(Window!.IsInputBlocked);
        Assert.Empty(RecipesManager.Instance.UnshownRecipesNames);
    }

    [Fact]
    public void What_a_recipe_lacks_shows_until_the_next_tap()
    {
        LocationNeighbours.Bubbles = new ObjectBubbles();
        Match3.Infrastructure.M3Level.CompleteM3Level("8");
        PanelsVisiblityManager.Instance.ShowMainUI();
        _place.Use("door-lamp");
        Assert.Single(Game.Current.Scenes.FindAll<IngredientsLackBubble>());
        Assert.False(UITipBubblesController.Instance.IsBubblesVisible);

        LocationNeighbours.Bubbles.ResetTouchFocus(null);
        _place.Step(0.5f);
        Assert.Empty(Game.Current.Scenes.FindAll<IngredientsLackBubble>());
        Assert.True(UITipBubblesController.Instance.IsBubblesVisible);
        Assert.Empty(_place.Faults);
    }

    private JConfigRecipe Open()
    {
        InterfaceUnderTest.Windows.ShowWindow(LocationCraft.Create(null, () => _closed++));
        _place.Step(0.5f);
        return RecipesManager.Instance.GetAvailableRecipes()[0];
    }

    private sealed record Quest(string? ItemToCraft) : IItemWatch;
}
