using Kernova.Extensions;
using static Mirel.Tests.Crafting.CraftingPlace;

namespace Mirel.Tests.Crafting;

/// <summary>Things of a place that make something of their own.</summary>
public sealed class ObjectCraftTests : IDisposable
{
    private const string Booster = "craft_items/m3/frogs";

    private readonly CraftingPlace _place = new("ml_1_07_carl");

    public void Dispose() => _place.Dispose();

    [Theory]
    [InlineData("waits")]
    [InlineData("comes back")]
    [InlineData("changes his mind")]
    public void The_table_of_the_mill_turns_leftovers_into_a_booster(string player)
    {
        int boosters = Portfolio.ItemsCount(Booster);
        var table = Find("tinker-table");
        table.ChangeState("repaired");
        _place.Use("tinker-table");
        if (player == "changes his mind")
            Press("Close");
        else
            ScreenButtons.All.First(static button => button.IsNamed("Create")).Press();
        _place.Step(1);
        if (player == "changes his mind")
        {
            Assert.Equal(("repaired", 4), (table.StateName, Count("cloth")));
            return;
        }
        Assert.Equal(("works", 2), (table.StateName, Count("cloth")));
        InterfaceUnderTest.Windows.CloseAllWindows();
        SynchronousDateTime.DebugTimeShift = 3600;
        if (player == "comes back")
        {
            _place.Reopen();
            // It comes once the place can be seen.
            Assert.Equal(boosters, Portfolio.ItemsCount(Booster));
            _place.Step(1);
        }
        else
        {
            _place.Step(1);
            Assert.Equal(boosters, Portfolio.ItemsCount(Booster));
            Assert.True(LocationNeighbours.Crafting.TryShowProgress(table));
        }
        Assert.Equal(("repaired", boosters + 1), (Find("tinker-table").StateName, Portfolio.ItemsCount(Booster)));
    }

    [Fact]
    public void What_the_table_lacks_leads_to_where_it_lies()
    {
        Portfolio.RemoveItemFromInventory(Id("cloth"), Count("cloth"));
        Find("tinker-table").ChangeState("repaired");
        _place.Use("tinker-table");
        ScreenButtons.All.First(static button => button.IsNamed("Ingredients/First")).Press();
        _place.Step(2);
        Assert.Equal((true, false, "repaired"), (PointingHand.IsPointing, InterfaceUnderTest.Windows.HasActiveWindows, Find("tinker-table").StateName));
    }

    /// <summary>The cauldron doesn't know these.</summary>
    [Fact]
    public void What_only_a_thing_makes_is_no_recipe_of_the_place() =>
        Assert.DoesNotContain(BalanceManager.Instance.GetLocationCraftRecipes(), static recipe => recipe.Self?.StartsWith("objects/") == true && recipe.Result.IsFilled());

    [Fact]
    public void Recipes_are_sorted_by_what_is_asked_for_and_what_is_lacking()
    {
        var recipes = BalanceManager.Instance.GetLocationCraftRecipes().FindAll(static recipe => recipe.IsQuestRecipe());
        (SaveFacade.UserInfo.CraftableItems, SaveFacade.UserInfo.PreferCraftableItem) = (new() { [Id("rope")] = 1, [Id("gear")] = 3 }, Id("clockwork"));
        recipes.SortRecipes();
        Assert.Equal(["clockwork", "gear", "rope", "plank"], recipes.Select(static recipe => recipe.Result!.Split('/')[^1]));
    }
}
