using Gallery;
using Mirel.Tests.Ui;
using Offers;
using UI;
using UI.Setup.Receive;

namespace Mirel.Tests.Shop;

public sealed class ShopWindowTests : IDisposable
{
    public void Dispose() => SavedGames.Delete();

    /// <summary>S is a set, any other letter a plain lot.</summary>
    [Theory]
    [InlineData("aSbcTUdefg", "S ab T U cd ef g", "S ab T c+")]
    [InlineData("abc", "ab c", "ab c")]
    [InlineData("abcd", "ab cd", "ab c+")]
    [InlineData("STUab", "S T U ab", "S T U ab")]
    [InlineData("", "", "")]
    public void Every_lot_of_the_bank_can_be_reached(string lots, string all, string first)
    {
        var columns = BankColumns.Arrange(lots.Select(static letter => new TokenBankItem
        {
            LotId = $"{letter}",
            Items = char.IsUpper(letter) ? [new TokenReward("resources/coin", 1)] : [],
        }));
        Assert.Equal(all, string.Join(' ', columns.Select(Name)));
        var (cut, more) = BankColumns.Cut(columns);
        Assert.Equal(first, string.Join(' ', cut.Select((column, i) => i == more ? column[0].LotId + "+" : Name(column))));

        static string Name(IReadOnlyList<TokenBankItem> column) => string.Concat(column.Select(static lot => lot.LotId));
    }

    [Fact]
    public void What_was_paid_for_in_an_earlier_game_arrives_at_the_next_start_and_is_seen()
    {
        string purchases = Path.Combine(Storage.DataFolder, "purchases.json");
        File.WriteAllText(purchases, """[{ "Id": "1", "Product": "mirel.crystals.three" }, { "Id": "2", "Product": "mirel.crystals.cart" }]""");
        using (var game = new GameUnderTest())
        {
            game.EnterPlace();
            Assert.Equal(100 + 500 + 15_000, PortfolioManager.Instance.CrystalsCount);
            game.Until(static () => InterfaceController.Instance.GetActiveWindow("Receive.PurchasedItemList") is not null, "The notice");
            Assert.NotNull(InterfaceController.Instance.GetActiveWindow("Receive.PurchasedItemList")!.Owner.GetInChildren<UIAbstractButton>());
            Assert.Empty(game.Faults);
        }
        Assert.Equal("[]", File.ReadAllText(purchases));
    }

    [Fact]
    public void An_offer_that_ends_under_another_window_is_gone_when_that_closes()
    {
        using var screen = new InterfaceUnderTest();
        var offer = (SaleOfferItem)OffersModel.Instance.GetFirst(OfferTypes.sale)!;
        offer.Start();
        InterfaceUnderTest.Windows.ShowWindow(ResourcePackOffer.Create(offer));
        screen.Wait();
        InterfaceUnderTest.Windows.ShowWindow(PurchaseFailed.Create());
        screen.Wait();
        offer.Finish();
        InterfaceUnderTest.Windows.CloseWindow<PurchaseFailed>();
        screen.Wait();
        Assert.False(InterfaceUnderTest.Windows.HasActiveWindows);
        Assert.Null(InterfaceController.Instance.GetActiveWindow("ResourcePackWithTimerButton"));
        Assert.Empty(screen.Faults);
    }

    [Theory]
    [InlineData("tool_crate", "ResourcePackWithTimerButton"), InlineData("welcome_back", "AbilityOfferButton"), InlineData("more_crystals", "BankOfferButton")]
    public void An_offer_that_the_player_has_looked_at_does_not_come_by_itself(string id, string button)
    {
        using var screen = new InterfaceUnderTest();
        var offer = OffersModel.Instance.GetOffer(id)!;
        offer.Start();
        if (offer.StateType == OfferStateTypes.WaitingStarted)
            offer.SetState(OfferStateTypes.Started);
        screen.Wait();
        screen.Press(button);
        screen.Wait();
        Assert.True(InterfaceUnderTest.Windows.HasActiveWindows);
        InterfaceUnderTest.Windows.CloseAllWindows();
        screen.Wait();
        OffersModel.Instance.ShowAllActiveOffersWindows();
        screen.Wait();
        Assert.False(InterfaceUnderTest.Windows.HasActiveWindows);
        Assert.Empty(screen.Faults);
    }

    [Fact]
    public void Who_never_ends_the_game_is_shown_an_offer_on_the_next_day_too()
    {
        using var screen = new InterfaceUnderTest();
        var noon = TimeSpan.FromHours(12);
        SynchronousDateTime.DebugTimeShift += (int)(noon - SynchronousDateTime.UtcNow.ToLocalTime().TimeOfDay).TotalSeconds;
        foreach (string id in (string[])["more_crystals", "welcome_back"])
            OffersModel.Instance.GetOffer(id)!.Start();
        foreach (var (hours, window) in ((int, string?)[])[(0, "Receive.Bank"), (1, null), (12, "Receive.AbilityOffer")])
        {
            SynchronousDateTime.DebugTimeShift += hours * 3600;
            screen.Step(60);
            UIAutoShowWindowsController.Instance.ProcessAutoShowingWindows();
            screen.Wait();
            Assert.Equal(window, screen.Opened.LastOrDefault());
            screen.Opened.Clear();
            InterfaceUnderTest.Windows.CloseAllWindows();
            screen.Wait();
        }
        SynchronousDateTime.DebugTimeShift = 0;
        Assert.Empty(screen.Faults);
    }

    [Fact]
    public void The_present_for_who_comes_back_waits_until_it_is_taken()
    {
        using var screen = new InterfaceUnderTest();
        var lives = AbilitiesManager.Instance;
        lives.StartNewAbilityOrProlongExisting(Abilities.endless_lives, 60);
        var present = (AbilityOfferItem)OffersModel.Instance.GetOffer("welcome_back")!;
        present.Start();
        lives.StartNewAbilityOrProlongExisting(Abilities.endless_lives, 60);
        Assert.Equal(OfferStateTypes.Started, present.StateType);
        InterfaceUnderTest.Windows.ShowWindow(AbilityOffer.Create(present));
        screen.Wait();
        ScreenButtons.All.First(static button => button.IsNamed("Buy")).Press();
        screen.Wait();
        Assert.Equal((OfferStateTypes.Idle, false), (present.StateType, InterfaceUnderTest.Windows.HasActiveWindows));
        Assert.InRange(lives.TimeLeft(Abilities.endless_lives), 121, int.MaxValue);
        Assert.Empty(screen.Faults);
    }

    /// <summary>Through the till, past the notice and back to the place.</summary>
    [Fact]
    public void A_purchase_with_a_calendar_tells_of_it_and_gives_the_player_back()
    {
        using var screen = new InterfaceUnderTest();
        OffersModel.Instance.GetOffer("calendar")!.Start();
        int before = PortfolioManager.Instance.CrystalsCount;
        new OpenBankWindowCommand(BankOpeningReason.Voluntarily).Execute();
        screen.Wait();
        var cell = Game.Current.Scenes.FindAll<BankCell>().First(static cell => cell.Token?.LotId == "pouch");
        int crystals = cell.Token!.Value;
        cell.BuyItem();
        screen.Step(0.1f, times: 10);
        screen.Press("Yes");
        screen.Step(0.1f, times: 10);
        Assert.True(InterfaceUnderTest.Windows.IsTopActiveWindow("DailyBonusFromOffer.DailyOfferReceived"));
        screen.Press("Ok");
        screen.Step(0.1f, times: 40);
        Assert.False(InterfaceUnderTest.Windows.HasActiveWindows);
        Assert.Equal((before + crystals, 4), (PortfolioManager.Instance.CrystalsCount, OffersModel.Instance.DailyProvider?.DaysLeft));
        Assert.Empty(screen.Faults);
    }

    /// <summary>Whatever takes the player away from the till, the purchase does not stay open: the next tap leads there again.</summary>
    [Theory]
    [InlineData("Escape"), InlineData("a scene"), InlineData("the end of all windows")]
    public void Whoever_leaves_the_till_can_come_back(string reason)
    {
        using var screen = new InterfaceUnderTest();
        new LoadBankCommand(silentMode: true).Execute();
        screen.Wait();
        AskForPouch();
        switch (reason)
        {
            case "Escape":
                InterfaceUnderTest.Windows.BackButtonPressed();
                break;
            case "a scene":
                screen.Load(true);
                screen.Wait();
                screen.Load(false);
                break;
            default:
                InterfaceUnderTest.Windows.DiscardAbsolutelyAllWindows();
                break;
        }
        screen.Wait();
        AskForPouch();
        Assert.Empty(screen.Faults);

        void AskForPouch()
        {
            BankPurchase.Start(BankConfig.Bank.Real["pouch"]);
            screen.Wait();
            Assert.True(InterfaceUnderTest.Windows.IsTopActiveWindow("Choice.LocalPayment"));
        }
    }

    [Fact]
    public void An_offer_can_have_a_bank_of_its_own()
    {
        using var screen = new InterfaceUnderTest();
        var offer = OffersModel.Instance.GetOffer("crystal_days")!;
        offer.Start();
        for (int click = 0; click < 2; click++)
            new OpenBankWindowCommand(BankOpeningReason.Voluntarily).Execute();
        screen.Wait();
        var shown = Game.Current.Scenes.FindAll<BankCell>().Select(static cell => cell.Token!).ToList();
        Assert.Equal(["cauldron", "three", "handful", "basket"], shown.Select(static lot => lot.LotId));
        Assert.Equal(shown[0].Items.Count, Game.Current.Scenes.FindAll<BankCell>().First().Owner.GetAllInChildren<NewUISystem.Items.RewardImageItem>().Count());
        Assert.All(shown, static lot => Assert.Equal(50, lot.GetVO().OfferPercent));
        offer.Finish();
        screen.Wait();
        Assert.False(InterfaceUnderTest.Windows.HasActiveWindows);
        Assert.Empty(screen.Faults);
    }
}
