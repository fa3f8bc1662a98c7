/*
 * Checks how recipes, prices and drops are read from JSON records and what the game makes of them.
 * Tests that need the running economy open it with Start from the base class, some with small
 * records of their own; the others build the token classes directly. Balance looks up a singleton,
 * so it is read while such a run is open. Chance goes through the static Luck.Source, which the
 * drop tests swap for Half.
 */
using Kernova.Configs;
using Kernova.Localizations;
using Match3.Infrastructure;
using Newtonsoft.Json;

namespace Mirel.Tests.Economy;

/// <summary>Recipes, prices and drops as configs tell them.</summary>
public sealed class BalanceTests : Purse
{
    private static BalanceManager Balance => BalanceManager.Instance;

    public override void Dispose()
    {
        // Luck.Source is static and would carry Half into later tests, so real chance is put back
        // whether or not a test replaced it.
        Luck.Source = Random.Shared;
        base.Dispose();
    }

    [Fact]
    public void Boosters_that_are_made_or_found_can_be_used()
    {
        using var run = Start();
        string[] usable = [.. ConfigMatch3.Instance.BoosterUnlockActivationEvents!.Keys.Select(Boosters.GetBoosterConfigPath)];
        var made = Balance.GetGlobalRecipes()!.Values.Select(static recipe => recipe.Result);
        var found = ConfigManager.GetConfig<JConfigLootGroup>("item_list/boosters")!.Items.Select(static row => row.Item);
        Assert.Empty(made.Concat(found).Except(usable));
    }

    [Theory]
    [InlineData("b", "a|b")]
    [InlineData("x", "default|x2")]
    [InlineData("c", "d|c")]
    [InlineData("d", "d|c")]
    [InlineData("a", "a|b")]
    public void One_key_can_name_several_kinds_of_players(string segment, string found)
    {
        var variants = new SegmentDictForPrices();
        // A key with several names must win over an exact single one, whichever was added first:
        // default|x2 comes before default, but d|c after c. No key lists x, and its expected
        // result is the key that lists the default.
        foreach (string key in new[] { "default|x2", "a|b", "c", "default", "d|c" })
            variants.Add(key, new TokenPrices(false, null, null));
        Assert.Same(variants[found], variants.ExtractPattern(segment, "default", "test"));
    }

    /// <summary>The same recipes under several countries and ways to the game; each can then change alone.</summary>
    [Fact]
    public void Recipes_are_laid_out_by_source_and_country()
    {
        var tree = JsonConvert.DeserializeObject<JConfigClusterBalanceTreeView>("""
            { "recipes": { "film": { "north": { "well|broken": { "recipe": { "wood": -9, "well": 1 }, "time": 5 }, "lamp": { "recipe": { "glass": -1 } } } } },
              "prices": { "film": { "north": { "wood": { "currency": "resources/real", "value": 5 } } } } }
            """)!;
        var recipes = tree.Recipes!["film"]["north"];
        Assert.Equal(-9, recipes["well|broken"].Recipe!["wood"]);
        Assert.Equal("wood", Assert.Single(tree.Prices!["film"]["north"]).Key);

        var copies = new TokenRecipesForInstallSource(new TokenRecipesForCountryGroup(recipes, ["south", "east"]), ["film", "friend"]);
        Assert.Equal(["film", "friend"], copies.Keys);
        // A copy that shared its recipe objects with a sibling country or another source would
        // show -1 there instead of -9.
        copies["film"]["south"]["well|broken"].Recipe!["wood"] = -1;
        Assert.Equal((-9, -9), (copies["film"]["east"]["well|broken"].Recipe!["wood"], copies["friend"]["south"]["well|broken"].Recipe!["wood"]));

        var turned = new TokenRecipesDictionary();
        foreach (var (name, recipe) in recipes.Reverse())
            turned.Add(name, recipe);
        Assert.True(turned == recipes);
        turned.Add("more", new TokenRecipeForPack());
        // With one recipe more, != sees a difference while recipes.Equals(turned) is still true,
        // so the two comparisons can't stand in for each other.
        Assert.True(turned != recipes && recipes.Equals(turned) && recipes != null);
    }

    [Fact]
    public void A_recipe_that_was_offered_gets_easier_but_never_harder()
    {
        // A player is poor from 50 energy on. A new one has 30, so the test begins with the recipe
        // of the rich.
        const string Segments = """{ "segments": [{ "segment": "poor", "difficulty": 1, "parameters": { "event": "HasResource", "item": "resources/energy", "value": 50 } }, { "segment": "rich", "difficulty": 2 }] }""";
        using var run = Start(("rules/segments/segment_balance", Segments), ("rules/balance/balance_test", """
            { "recipes": { "rich": { "well|broken": { "recipe": { "wood": -9, "match3/levels/12": 0, "well": 1 }, "time": 5 } },
                           "poor|default": { "well|broken": { "recipe": { "wood": -3 } }, "lamp": { "recipe": { "glass": -1 }, "discount": false } } } }
            """));
        var first = Balance.GetRecipeAndTrack("test", "well", "broken")!;
        // The record is taken apart by sign and name: wood -9 becomes a need of 9,
        // match3/levels/12 a need for level 12, and the positive well the result.
        Assert.Equal((9, "12", "well", 1, 5, "well", true), (first.Components[0].Value, first.Components[1].M3Level, first.Result, first.Value, first.Time, first.Self, first.isDiscountActive));

        // 30 + 20 reach the 50 of the poor, so the easier 3 replaces the tracked 9. Losing the
        // energy again leaves the offer at 3; once FinishRecipeAndTrack has ended it, the recipe
        // is back at 9.
        PortfolioManager.Instance.AddItem("resources/energy", 20, ItemTypeEnum.GRIND, isNeedDrop: false);
        Assert.Equal(3, Balance.GetRecipeAndTrack("test", "well", "broken")!.Components[0].Value);
        PortfolioManager.Instance.RemoveItemFromInventory("resources/energy", 50);
        Assert.Equal(3, Balance.GetRecipeAndTrack("test", "well", "broken")!.Components[0].Value);
        Balance.FinishRecipeAndTrack("test", "well", "broken");
        Assert.Equal(9, Balance.GetRecipeWithoutTracking("test", "well", "broken")!.Components[0].Value);

        // No key lists the segment none, so the one with default answers. Its lamp names no state
        // and is found as start, not as broken.
        Assert.NotNull(Balance.GetRecipeForSegment("none", "test", "lamp", "start"));
        Assert.Null(Balance.GetRecipeForSegment("none", "test", "lamp", "broken"));
        Assert.Null(Balance.LoadRecipesFor("rich", "nowhere"));
    }

    /// <summary>
    /// The first array holds the widths of the price steps, not their upper bounds: 12 cost 5 at 10
    /// and 7 at 8, so 106, and 20 cost 50 + 80 + 5 at 6, so 160.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(3, 30)]
    [InlineData(8, 74)]
    [InlineData(12, 106)]
    [InlineData(20, 160)]
    public void Many_at_once_are_cheaper(int count, float price) => Assert.Equal(price, new TokenDynamicPriceForPack([5, 10], [10, 8, 6]).Calculate(count));

    [Fact]
    public void Every_thing_of_the_world_has_a_way_to_get_it()
    {
        using var run = Start();
        var prices = Balance.LoadPricesForCurrentSegment()!;
        foreach (string questline in new[] { "grandfather", "ml_1_07_carl", "ml_1_08_dramatist", "greenhouse", BalanceManager.GLOBAL_RECIPES })
        {
            string[] found = [.. DropSetsConfig.Instance.GetAvailableItems("trash_" + questline) ?? []];
            var recipes = Balance.GetQuestLineRecipes(questline)!;
            // The window of a repair has three rows: what doesn't show there isn't asked for.
            Assert.All(recipes, static recipe => Assert.InRange(recipe.Value.Components.Count, 0, 3));
            var named = recipes.Values.SelectMany(static recipe => recipe.Components.Select(static needed => needed.Item).Append(recipe.Result));
            foreach (string? item in named.Where(static item => !string.IsNullOrEmpty(item)))
            {
                var record = ConfigManager.GetConfig<JConfigResource>(item!);
                Assert.NotEqual(record!.Title, Localization.String(record.Title));
                Assert.NotNull(Assets.Get<Sprite>(record.Lib!.Icon!.GetPath()));
                // Apart from the three currencies, an item must drop in this quest line or be made
                // by one of its own recipes. It is also the message, so that a failure names it.
                Assert.True(item is PortfolioManager.RESOURCES_COIN or PortfolioManager.RESOURCES_CRYSTAL or PortfolioManager.RESOURCES_ENERGY || found.Contains(item) || recipes.Values.Any(recipe => recipe.Result == item), item);
                if (record.CanBePurchased)
                    Assert.True(prices.DynamicPrices!.ContainsKey(item!) || Balance.ParseBundledPrices().ContainsKey(item!), item);
            }
        }
    }

    /// <summary>
    /// The roll is 0.5, so a chance of 0.4 fails and 0.6 succeeds, for a whole group as for its
    /// members. A chance of 0 doesn't prevent the drop, and a value of -2 gives 1. A time becomes
    /// the value in seconds. With an item_list, the value is the number of draws and the row sets
    /// the amount; the middle of the weights falls to b. An unknown list, or an item beside a list,
    /// drops nothing.
    /// </summary>
    [Theory]
    [InlineData("""{ "item": "a" }""", "a 1")]
    [InlineData("""{ "item": "a", "value": -2, "chance": 0 }""", "a 1")]
    [InlineData("""{ "item": "a", "time": "2h" }""", "a 7200")]
    [InlineData("""{ "item": "a", "value": 2, "chance": 0.4 }""", "")]
    [InlineData("""{ "chance": 0.4, "group": [{ "item": "a" }] }""", "")]
    [InlineData("""{ "group": [{ "item": "a" }, { "item": "b", "chance": 0.4 }, { "item": "c", "value": 3, "chance": 0.6 }] }""", "a 1, c 3")]
    [InlineData("""{ "item_list": "test", "value": 2 }""", "b 5, b 5")]
    [InlineData("""{ "item_list": "none", "value": 2 }""", "")]
    [InlineData("""{ "item": "a", "item_list": "test" }""", "")]
    public void Drops_are_rolled(string group, string dropped)
    {
        using var run = Start(("item_list/test", """{ "items": [{ "item": "a" }, { "item": "b", "value": 5, "weight": 3 }] }"""));
        Luck.Source = new Half();
        Assert.Equal(dropped, Tell(JsonConvert.DeserializeObject<TokenDropGroup>(group)!.GetDrop()));
    }

    [Fact]
    public void A_set_of_drops_stands_for_a_list()
    {
        using var run = Start(("rules/drop_sets", """
            { "rarity_ranges": { "x": 1 }, "chest": { "resources/coin (0.4)": "[10-20]", "a": 3, "b (0.6)": "[5,7,9]", "c": "[5]", "d": "[3-3]" } }
            """));
        Luck.Source = new Half();
        var groups = JsonConvert.DeserializeObject<Listed>("""{ "drop": "chest" }""")!.Drop!;
        // Amounts are drawn when the list is read, but chances only when rewards are: coins with
        // 0.4 are listed here and gone below. The one-value list of c yields no group.
        Assert.Equal(["resources/coin 15", "a 3", "b 7", "d 3"], groups.Select(static group => $"{group.Item} {group.Value}"));
        Assert.Equal("a 3, b 7, d 3", Tell(DropSetsConfig.Instance.GetComplexReward("chest")!));
        Assert.Equal("a 6, b 7, d 3", Tell(PortfolioManager.GetSortedDropItemsByChance([.. groups, new TokenDropGroup("a", 3, 1, null, null)])));
        // This entry sits beside the sets but isn't one, and gives null. An unknown set read
        // through the converter gives an empty list instead.
        Assert.Null(DropSetsConfig.Instance.GetComplexReward("rarity_ranges"));
        Assert.Empty(JsonConvert.DeserializeObject<Listed>("""{ "drop": "none" }""")!.Drop!);
        Assert.Equal("a 2", Tell(JsonConvert.DeserializeObject<Listed>("""{ "drop": [{ "item": "a", "value": 2 }] }""")!.Drop![0].GetDrop()));
    }

    private static string Tell(List<TokenReward> rewards) => string.Join(", ", rewards.Select(static reward => $"{reward.Item} {reward.Value}"));

    private sealed class Listed
    {
        [JsonProperty("drop"), JsonConverter(typeof(DropGroupsConverter))]
        public List<TokenDropGroup>? Drop { get; set; }
    }

    /// <summary>Always draws the middle.</summary>
    private sealed class Half : Random
    {
        public override float NextSingle() => 0.5f;

        public override int Next(int maxValue) => maxValue / 2;

        public override int Next(int minValue, int maxValue) => (minValue + maxValue) / 2;
    }
}
