using Match3.Infrastructure;
using Mirel.Location.Config;
using static Mirel.Tests.Crafting.CraftingPlace;

namespace Mirel.Tests.Crafting;

/// <summary>What is paid is repaired, once; what isn't, isn't.</summary>
public sealed class RepairTests : IDisposable
{
    private readonly CraftingPlace _place = new();

    public void Dispose() => _place.Dispose();

    [Theory]
    [InlineData("Go", true)]
    [InlineData("Go Go Go", true)]
    [InlineData("Go Close", true)]
    [InlineData("Close Go", false)]
    [InlineData("Close Close", false)]
    public void Two_logs_mend_the_workbench_once(string presses, bool isRepaired)
    {
        _place.Use("workbench");
        foreach (string name in presses.Split(' '))
            Press(name);
        _place.Step(1);
        Assert.Equal((isRepaired ? 2 : 4, isRepaired ? "repair" : "start"), (Count("wood"), Find("workbench").StateName));
        _place.Step(6);
        Assert.Equal((isRepaired ? 2 : 4, isRepaired ? "repaired" : "start"), (Count("wood"), Find("workbench").StateName));
        Assert.Empty(_place.Faults);
    }

    /// <summary>There is one window for all of them.</summary>
    [Fact]
    public void Two_things_that_ask_for_a_repair_at_once_come_one_after_the_other()
    {
        Find("boat").ChangeState("repair");
        Find("workbench").ChangeState("repair");
        _place.Step(1);
        Press("Close");
        _place.Step(2);
        Assert.Equal(("start", "repair"), (Find("boat").StateName, Find("workbench").StateName));
        Press("Go");
        _place.Step(6);
        Assert.Equal(("start", "repaired"), (Find("boat").StateName, Find("workbench").StateName));
        Assert.Empty(_place.Faults);
    }

    [Fact]
    public void What_a_repair_lacks_leads_to_where_it_lies()
    {
        Portfolio.RemoveItemFromInventory(Id("wood"), Count("wood"));
        _place.Use("workbench");
        Press("First/Icon");
        _place.Step(2);
        Assert.Equal((true, false, "start"), (PointingHand.IsPointing, InterfaceUnderTest.Windows.HasActiveWindows, Find("workbench").StateName));
        Assert.Empty(_place.Faults);
    }

    [Fact]
    public void A_repair_goes_on_and_ends_while_the_player_is_away()
    {
        var heard = Location.PlaceUnderTest.Listen(EventEnum.MachineRestored);
        _place.Use("workbench");
        Press("Go");
        _place.Step(0.5f);
        _place.Reopen();
        Assert.Equal("repair", Find("workbench").StateName);
        Assert.NotNull(Mirel.Location.LocationNeighbours.Crafting.GetCraftOrRepairEndTime(Find("workbench")));
        SynchronousDateTime.DebugTimeShift = 60;
        _place.Reopen();
        Assert.Equal(("repaired", 2), (Find("workbench").StateName, Count("wood")));
        Assert.Equal(["MachineRestored objects/grandfather/workbench 1"], heard);
        Assert.False(InterfaceUnderTest.Windows.HasActiveWindows);
    }

    /// <summary>As when a script lets something set at once.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_repair_whose_state_was_left_pays_for_no_other(bool isReopened)
    {
        _place.Use("workbench");
        Press("Go");
        _place.Step(0.5f);
        Find("workbench").ChangeState("start");
        if (isReopened)
            _place.Reopen();
        _place.Use("workbench");
        _place.Step(10);
        Assert.Equal(("repair", 2), (Find("workbench").StateName, Count("wood")));
        Press("Close");
        _place.Step(1);
        Assert.Equal("start", Find("workbench").StateName);
        Assert.Empty(_place.Faults);
    }

    [Fact]
    public void A_repair_takes_no_longer_after_the_clock_was_set_back()
    {
        _place.Use("workbench");
        Press("Go");
        _place.Step(0.5f);
        SynchronousDateTime.DebugTimeShift = -1_000_000;
        _place.Reopen();
        _place.Step(6);
        Assert.Equal("repaired", Find("workbench").StateName);
    }

    /// <summary>However often the player looks at it.</summary>
    [Fact]
    public void A_craft_takes_no_longer_after_the_clock_was_set_back()
    {
        long end = SynchronousDateTime.UtcNow.AddDays(1).Ticks;
        SaveFacade.Machines.SaveProgress("objects/grandfather/workbench", end, Id("plank"), TokenCachedMachine.NoTime);
        for (int i = 0; i < 3; i++)
        {
            Mirel.Location.LocationNeighbours.Crafting.TryOpenCraftWindow(Find("workbench"), new TokenStateScript());
            _place.Step(11);
            InterfaceUnderTest.Windows.CloseAllWindows();
        }
        Assert.Equal(1, Count("plank"));
    }

    [Fact]
    public void An_object_makes_one_thing_at_a_time()
    {
        var craft = new CraftProgress(new ObjectCraftProcessor(Find("workbench")), "objects/grandfather/workbench");
        var recipe = BalanceManager.Instance.GetQuestLineRecipe(Id("plank"), "grandfather")!;
        Assert.Equal((true, false, 2), (craft.StartCrafting(recipe), craft.StartCrafting(recipe), Count("wood")));
    }

    /// <summary>Also after the first of two planks. Who leaves without any wants to fetch what they are made of.</summary>
    [Theory]
    [InlineData(true), InlineData(false)]
    public void Whoever_crafts_for_a_repair_comes_back_to_it(bool isMade)
    {
        _place.Use("boat");
        Press("Make");
        _place.Step(1);
        Assert.True(InterfaceUnderTest.Windows.IsWindowSetuped<UI.Setup.Craft.CauldronCold>());
        Press("CauldronCold");
        _place.Step(1);
        M3Level.CompleteM3Level("3");
        Press("Make");
        _place.Step(5);
        if (isMade)
            SignalsContext.Dispatch(EventEnum.CraftingFinished, Id("plank"));
        Press("LocationCraft/Close");
        _place.Step(5);
        Assert.Equal((isMade ? "repair" : "start", isMade), (Find("boat").StateName, InterfaceUnderTest.Windows.IsWindowSetuped<UI.Setup.Repair.Repair>()));
        Assert.Empty(_place.Faults);
    }

    /// <summary>Levels come in their order, also for whoever wants to enchant something.</summary>
    [Fact]
    public void The_way_to_a_level_is_the_next_one()
    {
        string[] levels = [.. ConfigLevelsOrder.Instance.QuestLines["mainline"].Select(static level => level.LevelName)];
        Assert.Equal(levels[0], M3LevelController.GetNextOnWayTo(levels[2]));
        SaveFacade.Match3.IncrementLevelCounter("mainline");
        SaveFacade.Match3.IncrementLevelCounter("mainline");
        Assert.Equal((levels[2], levels[0], "practice"), (M3LevelController.GetNextOnWayTo(levels[2]), M3LevelController.GetNextOnWayTo(levels[0]), M3LevelController.GetNextOnWayTo("practice")));
    }

    [Fact]
    public void The_avatar_thinks_of_missing_wood_until_the_next_tap()
    {
        LocationNeighbours.Bubbles = new ObjectBubbles();
        Portfolio.RemoveItemFromInventory(Id("wood"), 4);
        _place.Use("fence-gap");
        Assert.Single(Game.Current.Scenes.FindAll<IngredientsLackBubble>());
        LocationController.Current!.Interactor.TryInteractWith(null, default);
        _place.Step(1);
        Assert.Empty(Game.Current.Scenes.FindAll<IngredientsLackBubble>());
    }

    [Fact]
    public void Older_saves_have_repairs_that_never_began()
    {
        SaveFacade.Machines.SaveProgress("objects/grandfather/workbench", 0, "", repairEnd: 0);
        _place.Use("workbench");
        Assert.Equal("repair", Find("workbench").StateName);
        Press("Close");
        _place.Step(1);
        Assert.Equal("start", Find("workbench").StateName);
    }

    /// <param name="paid">As many times the price of a plank. A rope costs as much; all together are less.</param>
    [Theory]
    [InlineData("BuyAllForLess Yes", 4 * 0.7f, true)]
    [InlineData("BuyAllForLess Yes Yes Yes", 4 * 0.7f, true)]
    [InlineData("BuyAllForLess BuyAllForLess Yes Yes", 4 * 0.7f, true)]
    [InlineData("BuyAllForLess Cancel", 0, false)]
    [InlineData("Second/Buy Yes", 3, false)]
    [InlineData("Second/Buy Yes Yes Second/Buy Third/Buy Yes", 4, false)]
    public void Missing_things_are_paid_once(string presses, float paid, bool isRepaired)
    {
        int price = BalanceManager.Instance.ParseBundledPrices()[Id("plank")][0].Value;
        Portfolio.AddItemWithoutDrop(PortfolioManager.RESOURCES_CRYSTAL, 10 * price, ItemTypeEnum.PRIZE);
        int before = Portfolio.CrystalsCount;
        _place.Use("roof-hole");
        foreach (string name in presses.Split(' '))
        {
            Press(name);
            // The second press of a pair comes before anything has moved.
            if (name != "Yes" || !presses.Contains("Yes Yes", StringComparison.Ordinal))
                _place.Step(0.6f);
        }
        _place.Step(1);
        Assert.Equal(((int)MathF.Round(paid * price), isRepaired ? 0 : 4), (before - Portfolio.CrystalsCount, Count("stone")));
        Assert.Equal(isRepaired, SaveFacade.Machines.GetRepairEnd("objects/grandfather/roof-hole") > 0);
        Assert.Empty(_place.Faults);
    }

    [Fact]
    public void In_a_sale_each_thing_is_told_with_its_share_of_the_price()
    {
        using var reports = new Services.ReportListener();
        Portfolio.AddItemWithoutDrop(PortfolioManager.RESOURCES_CRYSTAL, 1000, ItemTypeEnum.PRIZE);
        _place.Use("roof-hole");
        Press("BuyAllForLess");
        _place.Step(1);
        Press("Yes");
        _place.Step(1);
        Assert.Equal(
            [
                "receive inventory rare craft_items/grandfather/plank ×3: origin buy_crystals, source objects/grandfather/roof-hole, grind_value 0, prize_value 378, buy_value 0, real_value 0",
                "receive inventory rare craft_items/grandfather/rope ×1: origin buy_crystals, source objects/grandfather/roof-hole, grind_value 0, prize_value 126, buy_value 0, real_value 0",
            ],
            reports.Told.Where(static told => told.StartsWith("receive inventory", StringComparison.Ordinal)));
    }

    [Theory]
    [InlineData("Second/Buy", 3)]
    [InlineData("BuyAllForLess", 0)]
    public void A_question_outlives_its_window(string button, int paid)
    {
        int price = BalanceManager.Instance.ParseBundledPrices()[Id("plank")][0].Value;
        Portfolio.AddItemWithoutDrop(PortfolioManager.RESOURCES_CRYSTAL, 10 * price, ItemTypeEnum.PRIZE);
        int before = Portfolio.CrystalsCount;
        _place.Use("roof-hole");
        Press("Close");
        Press(button);
        _place.Step(1);
        Press("Yes");
        _place.Step(1);
        Assert.Equal((paid * price, paid), (before - Portfolio.CrystalsCount, Count("plank")));
        Assert.Empty(_place.Faults);
    }

    /// <summary>The fairy lights take crystals beside energy, and energy is bought with crystals, too.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    public void Nothing_is_bought_for_a_repair_that_stays_too_dear(int missing, bool isRepaired)
    {
        var needed = BalanceManager.Instance.GetQuestLineRecipe("objects/grandfather/garland|repair", "grandfather")!.Components.ToDictionary(static part => part.Item!, static part => part.Value);
        var pack = BalanceManager.Instance.ParseBundledPrices()[PortfolioManager.RESOURCES_ENERGY][0];
        Portfolio.RemoveItemFromInventory(PortfolioManager.RESOURCES_ENERGY, Portfolio.ItemsCount(PortfolioManager.RESOURCES_ENERGY));
        Portfolio.AddItemWithoutDrop(PortfolioManager.RESOURCES_ENERGY, needed[PortfolioManager.RESOURCES_ENERGY] - pack.Count, ItemTypeEnum.PRIZE);
        Portfolio.Spend(ECurrency.Crystals, Portfolio.CrystalsCount);
        int crystals = pack.Value + needed[PortfolioManager.RESOURCES_CRYSTAL] - missing;
        Portfolio.AddItemWithoutDrop(PortfolioManager.RESOURCES_CRYSTAL, crystals, ItemTypeEnum.PRIZE);
        _place.Use("garland");
        Assert.Contains(ScreenButtons.All.First(static button => button.IsNamed("BuyAll")).Owner.GetAllInChildren<Text>(), text => text.Value.EndsWith($" {crystals + missing}", StringComparison.Ordinal));
        Press("BuyAll");
        _place.Step(1);
        Press("Yes");
        _place.Step(1);
        Assert.Equal((isRepaired ? 0 : crystals, isRepaired), (Portfolio.CrystalsCount, SaveFacade.Machines.GetRepairEnd("objects/grandfather/garland") > 0));
        Assert.Empty(_place.Faults);
    }

    /// <summary>For one thing, for all, and for crystals alone, which the fairy lights take. The bank may not even open.</summary>
    [Theory]
    [InlineData("roof-hole", "Second/Buy", true), InlineData("roof-hole", "Second/Buy", false)]
    [InlineData("roof-hole", "BuyAllForLess", true), InlineData("garland", "BuyAll", true)]
    public void Whoever_goes_to_the_bank_comes_back_to_the_repair(string thing, string button, bool opens)
    {
        Portfolio.Spend(ECurrency.Crystals, Portfolio.CrystalsCount);
        Portfolio.AddItemWithoutDrop(PortfolioManager.RESOURCES_ENERGY, 100, ItemTypeEnum.PRIZE);
        InterfaceNeighbours.Bank = new Bank(opens);
        _place.Use(thing);
        Press(button);
        _place.Step(1);
        Press("Ok");
        _place.Step(1);
        Assert.Equal(opens, InterfaceUnderTest.Windows.IsTopActiveWindow("Choice.ConfirmExit"));
        InterfaceUnderTest.Windows.CloseWindow<UI.Setup.Choice.ConfirmExit>();
        _place.Step(1);
        Assert.True(InterfaceUnderTest.Windows.IsTopActiveWindow("Repair.Repair"));
        Press("Close");
        _place.Step(1);
        Assert.Equal("start", Find(thing).StateName);
        Assert.Empty(_place.Faults);
    }

    [Fact]
    public void Two_repairs_that_go_on_have_a_window_each()
    {
        Give("plank", 4);
        Give("rope", 4);
        foreach (string name in (string[])["workbench", "roof-hole"])
        {
            _place.Use(name);
            Press("Go");
            _place.Step(0.5f);
            InterfaceUnderTest.Windows.CloseAllWindows();
        }
        _place.Reopen();
        _place.Step(1);
        Assert.True(InterfaceUnderTest.Windows.IsTopActiveWindow("Repair.RepairProgress"));
        // The shorter one ends, and only its window goes.
        _place.Step(6);
        Assert.Equal("repaired", Find("workbench").StateName);
        Assert.True(InterfaceUnderTest.Windows.IsTopActiveWindow("Repair.RepairProgress"));
        InterfaceUnderTest.Windows.BackButtonPressed();
        _place.Step(1);
        Assert.False(InterfaceUnderTest.Windows.HasActiveWindows);
        Assert.Empty(_place.Faults);
    }

    [Fact]
    public void Bought_and_own_things_together_are_enough_only_with_the_level()
    {
        (string Item, int Count)[] all = [("plank", 2), ("rope", 1)];
        foreach (var (item, count) in all)
            Give(item, count);
        _place.Use("boat");
        Press("Go");
        _place.Step(0.5f);
        Assert.Equal(2, Count("plank"));
        SaveFacade.Match3.AddCompletedLevel("12");
        Press("Close");
        _place.Step(1);
        _place.Use("boat");
        Press("Go");
        _place.Step(0.5f);
        Assert.Equal((0, 0), (Count("plank"), Count("rope")));
    }

    /// <param name="paid">Of a hundred, for each earlier repair. The last two count.</param>
    [Theory]
    [InlineData("", 100, 0.3f, 28)]
    [InlineData("0 0", 100, 0.3f, 28)]
    [InlineData("30 30", 100, 0.2f, 32)]
    [InlineData("0 0 60 60", 100, 0.1f, 36)]
    [InlineData("60 60", 39, 0.3f, 28)]
    public void Who_has_paid_much_for_earlier_repairs_gets_less_off(string paid, int crystals, float discount, int cost)
    {
        foreach (string one in paid.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var earlier = new RepairDiscount("objects/grandfather/well", isRemembered: true, isAllowed: true);
            earlier.Apply(startCost: 100, missingCost: 100);
            earlier.AddPay(int.Parse(one));
            earlier.Complete();
        }
        Portfolio.Spend(ECurrency.Crystals, Portfolio.CrystalsCount - crystals);
        var offer = new RepairDiscount("objects/grandfather/roof-hole", isRemembered: true, isAllowed: true);
        Assert.Equal(cost, offer.Apply(startCost: 80, missingCost: 40));
        Assert.Equal(discount, offer.Data.Discount);
        // It lasts an hour, whatever the clock has said before.
        SynchronousDateTime.DebugTimeShift = -1_000_000;
        Assert.Equal(cost, offer.Apply(80, 40));
        SynchronousDateTime.DebugTimeShift += 4000;
        Assert.Equal(40, offer.Apply(80, 40));
    }

    /// <summary>Who has more crystals gets less off, but not in a sale that shows already.</summary>
    [Fact]
    public void A_sale_outlives_the_way_to_the_bank()
    {
        var earlier = new TokenMonetizationPointData { FullCost = 100, Payed = 60 };
        SaveFacade.UserInfo.MonetizationPointList.AddRange([earlier, earlier]);
        Portfolio.Spend(ECurrency.Crystals, Portfolio.CrystalsCount);
        var offer = new RepairDiscount("objects/grandfather/workbench", isRemembered: false, isAllowed: true);
        int cost = offer.Apply(startCost: 100, missingCost: 100);
        Portfolio.AddItemWithoutDrop(PortfolioManager.RESOURCES_CRYSTAL, 500, ItemTypeEnum.PRIZE);
        Assert.Equal((70, 70), (cost, offer.Apply(100, 100)));
    }

    /// <summary>The fence has a gap beside the mailbox.</summary>
    [Fact]
    public void A_tip_gives_way_while_a_price_needs_its_room()
    {
        var bubbles = new ObjectBubbles();
        LocationNeighbours.Bubbles = bubbles;
        PanelsVisiblityManager.Instance.ShowMainUI();
        _place.Step(1);
        var mailbox = Find("mailbox");
        mailbox.SetState("mail");
        var gap = LocationController.Current!.Objects.FindClosestByName("objects/grandfather/fence-gap", mailbox.Position)!;
        bubbles.ShowByState(gap);
        _place.Step(3);
        Assert.Equal(1, Tip().Owner.LocalScale.X);
        Assert.True(bubbles.TryExpandByTouch(gap));
        _place.Step(1);
        Assert.Equal(0, Tip().Owner.LocalScale.X);
        bubbles.ResetTouchFocus(null);
        _place.Step(3);
        Assert.Equal(1, Tip().Owner.LocalScale.X);

        // Who taps where the hand points must not tap the sign.
        Kernova.UI.InterfaceNeighbours.World = WorldInteraction.Instance;
        var sign = Tip().Place;
        PointingHand.PointAt(mailbox);
        _place.Step(1);
        Assert.Equal(1, Tip().Owner.LocalScale.X);
        PointingHand.PointAt(LocationController.Current.Objects.First(obj => obj != mailbox && obj.FindTouchZone() is { } zone && sign.Contains(zone.Center)));
        _place.Step(1);
        Assert.Equal(0, Tip().Owner.LocalScale.X);

        static TipBubble Tip() => Assert.Single(Game.Current.Scenes.FindAll<TipBubble>());
    }

    /// <summary>As where the edge of the view brings them together.</summary>
    [Fact]
    public void Of_two_tips_that_meet_the_later_one_goes_until_there_is_room_again()
    {
        LocationNeighbours.Bubbles = new ObjectBubbles();
        PanelsVisiblityManager.Instance.ShowMainUI();
        var (first, second) = (new SceneObject("First"), new SceneObject("Second"));
        foreach (var thing in new[] { first, second })
            InterfaceController.CreateBubble(UI.Setup.Bubbles.TipBubble.Create(default, new TokenLibObject("gift", ""), "buy", 0, 0, "common"))!.ShowOnObject(thing);
        Assert.Equal((1, 0), See(20));
        Assert.Equal((1, 1), See(500));
        Assert.Equal((1, 0), See(20));

        (float First, float Second) See(int apart)
        {
            second.LocalPosition = new(apart, 0, 0);
            _place.Step(3);
            return (Size(first), Size(second));
        }

        static float Size(SceneObject thing) => Game.Current.Scenes.FindAll<TipBubble>().First(tip => tip.Owner.Parent == thing).Owner.LocalScale.X;
    }

    /// <summary>A window stands for it.</summary>
    private sealed class Bank(bool opens) : IBank
    {
        public bool IsOpen => true;

        public void ExecuteShortage(PaymentSource? source, int shortage)
        {
            if (opens)
                InterfaceUnderTest.Windows.ShowWindow(UI.Setup.Choice.ConfirmExit.Create(null));
        }
    }
}
