/*
 * Checks that the player's holdings stay right when items are won, bought, spent or crafted. Each
 * test drives PortfolioManager inside a run from Start and compares counts, cost shares or the
 * order of events. Two tests open a second run after the first has closed: it reads the same data
 * folder, and so shows what was really saved. The cost shares of crystals are tested on
 * TokenCachedCrystals alone, without a run.
 */
namespace Mirel.Tests.Economy;

/// <summary>What the player has, wins and pays.</summary>
public sealed class HoldingsTests : Purse
{
    private const string Bomb = "craft_items/m3/bomb";
    private const string Wood = "craft_items/grandfather/wood";

    private static PortfolioManager Portfolio => PortfolioManager.Instance;

    [Fact]
    public void A_second_book_agrees_after_any_play_and_any_kill()
    {
        var (_, kills, fault) = SecondBook.Run(100_000, seed: 27);
        Assert.Null(fault);
        // Guards the test itself: with hardly any kills, an agreement of the two books would prove
        // little.
        Assert.InRange(kills, 100, 1000);
    }

    [Fact]
    public void A_new_player_gets_the_start_items_once()
    {
        using (Start())
            Assert.Equal((100, 30, 5), (Portfolio.CrystalsCount, Portfolio.ItemsCount(PortfolioManager.RESOURCES_ENERGY), Portfolio.LivesAmount));
        // The second run finds the save of the first. Start items given again would make it 200
        // crystals and 60 energy.
        using (Start())
            Assert.Equal((100, 30), (Portfolio.CrystalsCount, Portfolio.ItemsCount(PortfolioManager.RESOURCES_ENERGY)));
    }

    [Fact]
    public void What_is_won_is_told_in_order_and_seen_to_arrive()
    {
        using var run = Start();
        var told = new List<string>();
        var place = new Place(told);
        (EconomyNeighbours.Drops, EconomyNeighbours.Place) = (place, place);
        // Signals, the crystal counter and the drops of Place write to one list, so their order
        // across all three can be compared.
        SignalsContext.GetEventSignalByEvent("ResourceGained").AddListener((evt, item, _, value) => told.Add($"{evt} {item} {value}"));
        SignalsContext.GetEventSignalByEvent("HasResource_" + Bomb).AddListener((evt, item, _, value) => told.Add($"{evt} {item} {value}"));
        Portfolio.Crystals.OnChanged += (count, isImmediate) => told.Add($"crystals {count} {isImmediate}");

        Portfolio.AddItem(Bomb, 2, ItemTypeEnum.PRIZE, isNeedDrop: false);
        Portfolio.AddItem(Bomb, 1, ItemTypeEnum.GRIND, isNeedDrop: true);
        Portfolio.AddItem(PortfolioManager.RESOURCES_CRYSTAL, 50, ItemTypeEnum.PRIZE, isNeedDrop: true);
        // ResourceGained tells the gain and HasResource the total held, hence 1 and 3 for the
        // second bomb. Crystals raise no ResourceGained here; their counter changes before the
        // drop is shown, so a drop never runs ahead of the balance.
        Assert.Equal(
            [$"ResourceGained {Bomb} 2", $"HasResource {Bomb} 2", $"ResourceGained {Bomb} 1", $"HasResource {Bomb} 3", $"drop {Bomb} 1", "crystals 150 False", "drop resources/real 50"],
            told);

        told.Clear();
        Portfolio.AddItem(PortfolioManager.RESOURCES_MONEY, 5, ItemTypeEnum.PRIZE, isNeedDrop: true);
        place.IsInsideM3Level = true;
        Portfolio.AddItem(PortfolioManager.RESOURCES_COIN, 5, ItemTypeEnum.PRIZE, isNeedDrop: true);
        Portfolio.AddItem("", 5, ItemTypeEnum.PRIZE, isNeedDrop: true);
        Portfolio.AddItems(null, "nowhere", ItemTypeEnum.PRIZE, isNeedDrop: true);
        // Money is told but not dropped, although a drop was asked for. Coins won inside a level
        // are counted without a drop, and an empty item or a null list changes nothing.
        Assert.Equal(["ResourceGained resources/money 5"], told);
        Assert.Equal(5, Portfolio.Coins.Count);
    }

    [Fact]
    public void What_was_bought_is_spent_last_and_takes_its_share_of_the_money_along()
    {
        // The newer pack is listed first on purpose: the timestamp must decide, not the position.
        // 65 take 5 grind, 10 prize and 50 of the 100 in the older pack, and with them half of its
        // cost of 10. That leaves 5 + 30 = 35 on the remaining 150.
        var crystals = new TokenCachedCrystals(grind: 5, prize: 10, packs: [new(30, 100, timestamp: 2), new(10, 100, timestamp: 1)]);
        var spent = crystals.Substract(ECurrency.Crystals, 65)!;
        Assert.Equal((5, 10, 50, 5), (spent.Grind, spent.Prize, spent.BuyCount, spent.RealCost));
        Assert.Equal((0, 0, 150, 35), (crystals.Grind, crystals.Prize, crystals.BuyCount, crystals.RealCost));
        Assert.Null(crystals.Substract(ECurrency.Crystals, 151));
    }

    [Fact]
    public void Nothing_is_bought_without_its_price()
    {
        using var run = Start();
        Assert.Null(Portfolio.PurchaseForCrystals(Bomb, 3, 101, showRewardWindow: true));
        Assert.Equal((100, 0), (Portfolio.CrystalsCount, Portfolio.ItemsCount(Bomb)));
        // The start crystals count as prize, so the whole price is booked as prize value, and the
        // bombs carry it on in the save.
        Assert.Equal(100, Portfolio.PurchaseForCrystals(Bomb, 3, 100, showRewardWindow: true)!.Prize);
        Assert.Equal((0, 3), (Portfolio.CrystalsCount, Portfolio.ItemsCount(Bomb)));
        Assert.Equal(100, SaveFacade.Inventory.GetItem(Bomb)!.PrizeValue);

        Portfolio.AddItem(PortfolioManager.RESOURCES_COIN, 7, ItemTypeEnum.PRIZE, isNeedDrop: false);
        Assert.False(Portfolio.TrySpend(new TokenPriceCurrency("resources/coin", 8, TokenPriceCurrency.PriceType.resource), new PaymentSource("test"), out _));
        Assert.False(Portfolio.TrySpend(new TokenPriceCurrency("resources/coin", 1, TokenPriceCurrency.PriceType.inapp), new PaymentSource("test"), out _));
        // Paying exactly all 7 coins also proves that the two refusals above took nothing.
        Assert.True(Portfolio.TrySpend(new TokenPriceCurrency("resources/coin", 7, TokenPriceCurrency.PriceType.resource), new PaymentSource("test"), out _));
        Assert.Equal(0, Portfolio.Coins.Count);
    }

    [Theory]
    [InlineData(PortfolioManager.RESOURCES_CRYSTAL), InlineData(PortfolioManager.RESOURCES_COIN), InlineData(PortfolioManager.RESOURCES_ENDLESS_LIVES), InlineData(Bomb)]
    public void A_gift_of_any_number_neither_takes_anything_nor_overflows(string item)
    {
        using var run = Start();
        Give(50);
        int before = Held();
        Give(-100);
        Assert.Equal(before, Held());
        Give(int.MaxValue - 20);
        Give(int.MaxValue);
        // A sum that wrapped around would be negative or small. The wide range leaves open where
        // each kind of item is capped.
        Assert.InRange(Held(), 200_000_000, int.MaxValue);
        Assert.Equal(int.MaxValue, PortfolioManager.Unite([new(item, int.MaxValue), new(item, 5)])[0].Value);
        Assert.Null(Portfolio.Spend(ECurrency.Crystals, -5));

        void Give(int count) => Portfolio.AddItems([new TokenReward(item, count)], "server", ItemTypeEnum.PRIZE, isNeedDrop: false);

        // Endless lives are held as running time in seconds, not as a count in the inventory.
        int Held() => item == PortfolioManager.RESOURCES_ENDLESS_LIVES ? AbilitiesManager.Instance.TimeLeft(Abilities.endless_lives) : Portfolio.ItemsCount(item);
    }

    [Fact]
    public void A_listener_that_fails_or_saves_in_between_parts_no_price_from_its_goods()
    {
        using (Start())
        {
            // This listener saves in the middle of the purchase, when the crystals have just
            // changed. It is added before the one that throws, so that the failure can't keep it
            // from running. The next run must find both the 40 crystals and the 3 bombs, and the
            // exception must not reach the caller.
            Portfolio.Crystals.OnChanged += (_, _) => SaveFacade.Instance.Save();
            Portfolio.Crystals.OnChanged += (_, _) => throw new InvalidOperationException("A counter is broken.");
            Portfolio.PurchaseForCrystals(Bomb, 3, 60, showRewardWindow: false);
        }
        using (Start())
            Assert.Equal((40, 3), (Portfolio.CrystalsCount, Portfolio.ItemsCount(Bomb)));
    }

    [Theory]
    [InlineData("coins and wood", 10, 2, true)]
    [InlineData("coins and wood", 9, 2, false)]
    [InlineData("wood twice", 0, 3, true)]
    [InlineData("wood twice", 0, 2, false)]
    [InlineData("a level", 0, 1, true)]
    public void A_recipe_takes_all_it_needs_or_nothing(string name, int coins, int wood, bool isMade)
    {
        using var run = Start();
        // Wood twice needs 1 + 2 = 3: with 2, each need alone is covered but not their sum. A need
        // for a level has an empty item, takes nothing and doesn't stop the craft; it is reported
        // by GetLockingM3Level.
        var recipe = new JConfigRecipe(0, Bomb, 2, name switch
        {
            "coins and wood" => [Need("resources/coin", 10), Need(Wood, 2)],
            "wood twice" => [Need(Wood, 1), Need(Wood, 2)],
            _ => [Need(Wood, 1), new TokenStateItemNeeded { Item = "", M3Level = "7" }],
        }, null, null, false, name);
        Portfolio.AddItem("resources/coin", coins, ItemTypeEnum.GRIND, isNeedDrop: false);
        Portfolio.AddItem(Wood, wood, ItemTypeEnum.GRIND, isNeedDrop: false);

        Assert.Equal(isMade, recipe.IsEnoughIngredients());
        Assert.Equal(isMade, Portfolio.StartCraftRecipe(recipe, "cauldron"));
        Assert.Equal(isMade ? (0, 0) : (coins, wood), (Portfolio.Coins.Count, Portfolio.ItemsCount(Wood)));
        if (!isMade)
            return;
        Portfolio.FinishCraftRecipe(recipe, "cauldron");
        Assert.Equal(2, Portfolio.ItemsCount(Bomb));
        Assert.Equal(name == "a level" ? "7" : null, recipe.GetLockingM3Level());
    }

    /// <summary>
    /// The count is positive here, while the records write a need as a negative number.
    /// </summary>
    private static TokenStateItemNeeded Need(string item, int count) => new() { Item = item, Value = count };

    private sealed class Place(List<string> told) : IWorldDrops, ICurrentPlace
    {
        public bool IsInsideM3Level { get; set; }

        public void Show(string item, int value) => told.Add($"drop {item} {value}");
    }
}
