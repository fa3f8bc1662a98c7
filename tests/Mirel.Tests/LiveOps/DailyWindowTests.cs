using Mirel.Tests.Ui;
using Newtonsoft.Json;
using UI;
using UI.Drop;
using UI.Setup.DailyBonusForRetention;
using UI.Setup.Error;
using UI.Setup.Info;
using UI.Setup.Match3;

namespace Mirel.Tests.LiveOps;

/// <summary>Whatever is tapped, and whenever: gifts come once, and no window stays.</summary>
public sealed class DailyWindowTests : IDisposable
{
    private readonly InterfaceUnderTest _interface;

    private static InterfaceController Windows => InterfaceUnderTest.Windows;

    private static DailyBonusForRetentionManager Gifts => DailyBonusForRetentionManager.Instance;

    /// <summary>Other tests leave saves of later times: a clock that has been set back breaks no row of gifts.</summary>
    public DailyWindowTests()
    {
        SavedGames.Delete();
        _interface = new();
    }

    public void Dispose() => _interface.Dispose();

    [Theory]
    [InlineData("Take", "Take", "wait", "Take"), InlineData("Close", "Close"), InlineData("Take", "Close"), InlineData("leave")]
    public void Todays_gift_is_taken_once_however_the_player_leaves(params string[] deeds)
    {
        SetDay(claimed: 2);
        string gift = Gifts.Days[2].RewardList[0].Item!;
        int count = PortfolioManager.Instance.ItemsCount(gift);
        Windows.ShowWindow(DailyBonus.Create());
        _interface.Wait();
        foreach (string deed in deeds)
            Do(deed);
        _interface.Step(0.1f, times: 60);
        bool isTaken = deeds[0] != "leave";
        Assert.Equal((count + (isTaken ? 1 : 0), !isTaken), (PortfolioManager.Instance.ItemsCount(gift), Gifts.IsClaimReady));
        Assert.False(Windows.HasActiveWindows);
        Assert.Empty(_interface.Faults);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Windows_that_come_while_the_gifts_close_do_not_keep_them_open(bool isOpen)
    {
        SetDay(claimed: 2);
        Windows.ShowWindow(DailyBonus.Create());
        if (isOpen)
            _interface.Wait();
        _interface.Press("Close");
        for (int i = 0; i < 2; i++)
        {
            _interface.Step();
            _interface.CoverWindow(tenthsOfSecond: 30);
        }
        _interface.Step(0.1f, times: 60);
        Assert.Equal((false, false), (Windows.HasActiveWindows, Gifts.IsClaimReady));
        Assert.Empty(_interface.Faults);
    }

    /// <summary>The bank, say.</summary>
    [Fact]
    public void The_gifts_look_the_same_after_another_window_has_covered_them()
    {
        SetDay(claimed: 2);
        Windows.ShowWindow(DailyBonus.Create());
        _interface.Wait();
        Windows.ShowWindow(WheelOfFortuneSetup.Create());
        _interface.Wait();
        Windows.CloseWindow<WheelOfFortuneSetup>();
        _interface.Wait();
        Assert.Equal((1, 2), (Count("Sticker"), Count("Done")));

        static int Count(string sign) => Game.Current.Scenes.FindAll<Image>().Count(image => image.Owner.Name == sign && image.Owner.ActiveInTree);
    }

    [Fact]
    public void Several_gifts_of_a_day_show_in_a_window_of_their_own()
    {
        SetDay(claimed: 6);
        Windows.ShowWindow(DailyBonus.Create());
        _interface.Wait();
        _interface.Press("Take");
        _interface.Step(0.1f, times: 20);
        _interface.Press("Take");
        _interface.Wait();
        Assert.True(Windows.IsTopActiveWindow("Message.RewardItemList"));
        _interface.Press("Take");
        _interface.Step(0.1f, times: 60);
        Assert.False(Windows.HasActiveWindows);
        Assert.Empty(_interface.Faults);
    }

    /// <summary>The same thing twice, and one drawn by lot, which no card can show.</summary>
    [Theory]
    [InlineData("""[{ "item": "resources/real", "value": 5 }, { "item": "resources/real", "value": 10 }]""", false)]
    [InlineData("""[{ "group": [{ "item": "resources/real", "value": 15 }] }]""", true)]
    public void Whatever_a_day_brings_is_seen_to_arrive(string reward, bool hasOwnWindow)
    {
        SetDay(claimed: 2);
        var (day, usual) = (Gifts.Days[2], Gifts.Days[2].RewardList);
        day.RewardList = JsonConvert.DeserializeObject<List<TokenDropGroup>>(reward)!;
        Windows.ShowWindow(DailyBonus.Create());
        _interface.Wait();
        _interface.Press("Take");
        _interface.Step(0.1f, times: 20);
        _interface.Press("Take");
        day.RewardList = usual;
        _interface.Step(0.1f, times: 6);
        Assert.Equal(!hasOwnWindow, Game.Current.Scenes.FindAll<FlyingItem>().Exists(static item => item.Owner.ActiveInTree));
        Assert.Equal(hasOwnWindow, Windows.IsTopActiveWindow("Message.RewardItemList"));
        Assert.Empty(_interface.Faults);
    }

    [Fact]
    public void A_missed_day_can_be_won_back_in_the_window()
    {
        SetDay(claimed: 3, daysAgo: 3);
        PortfolioManager.Instance.AddItemWithoutDrop("resources/real", 500, ItemTypeEnum.PRIZE);
        Windows.ShowWindow(DailyBonus.Create());
        _interface.Wait();
        // Whoever only closes it has decided nothing.
        _interface.Press("Close");
        _interface.Step(0.1f, times: 20);
        Assert.Equal((Gifts.Days[3], false), (Gifts.MissedDay, Windows.HasActiveWindows));
        Windows.ShowWindow(DailyBonus.Create());
        _interface.Wait();
        int crystals = PortfolioManager.Instance.CrystalsCount;
        _interface.Press("Restore");
        _interface.Wait();
        Assert.Equal((crystals - Gifts.Days[3].RestorePrice, Gifts.Days[3]), (PortfolioManager.Instance.CrystalsCount, Gifts.NextReward));
        _interface.Press("Close");
        _interface.Step(0.1f, times: 60);
        Assert.Equal((4, false), (DailyBonusForRetentionManager.LastClaimedDay, Windows.HasActiveWindows));
        Assert.Empty(_interface.Faults);
    }

    [Fact]
    public void A_wheel_that_turns_keeps_its_window_open_and_shows_what_was_won()
    {
        SaveFacade.LuckyWheel.FreeSpinCountdown = 0;
        int spins = SaveFacade.LuckyWheel.SpinsCounter;
        Windows.ShowWindow(WheelOfFortuneSetup.Create());
        _interface.Wait();
        _interface.Press("Free");
        _interface.Press("Free");
        _interface.Step(0.1f, times: 10);
        Windows.BackButtonPressed();
        Windows.ShowWindow(NotEnoughCrystals.Create(null));
        _interface.Step(0.1f, times: 5);
        Assert.False(AudioManager.Instance.CommonSource.IsPlaying);
        Windows.CloseWindow<NotEnoughCrystals>();
        _interface.Step(0.1f, times: 10);
        Assert.Equal((true, true), (Windows.IsTopActiveWindow("Match3.WheelOfFortuneSetup"), AudioManager.Instance.CommonSource.IsPlaying));
        Assert.DoesNotContain(Game.Current.Scenes.FindAll<Button>(), static button => button.IsNamed("Wheel/Close") && button.Owner.ActiveInTree);
        _interface.Step(0.1f, times: 45);
        Assert.True(Windows.IsTopActiveWindow("Message.RewardItemList"));
        _interface.Press("Take");
        _interface.Step(0.1f, times: 40);
        Assert.Equal((false, spins + 1), (Windows.HasActiveWindows, SaveFacade.LuckyWheel.SpinsCounter));
        Assert.Empty(_interface.Faults);
    }

    /// <summary>The counters beside the wheel open the bank at any time.</summary>
    [Theory]
    [InlineData(10)]
    [InlineData(36)]
    [InlineData(42)]
    [InlineData(46)]
    [InlineData(50)]
    public void A_wheel_that_is_covered_meanwhile_shows_its_prize_later(int tenthsOfSecond)
    {
        SaveFacade.LuckyWheel.FreeSpinCountdown = 0;
        Windows.ShowWindow(WheelOfFortuneSetup.Create());
        _interface.Wait();
        _interface.Press("Free");
        _interface.Step(0.1f, tenthsOfSecond);
        _interface.CoverWindow(20);
        _interface.Step(0.1f, times: 70);
        _interface.Press("Take");
        _interface.Step(0.1f, times: 40);
        Assert.False(Windows.HasActiveWindows);
        Assert.Empty(_interface.Faults);
    }

    [Fact]
    public void News_bring_their_gift_the_first_time_and_retire_older_ones()
    {
        var news = JConfigNews.Instance.NewsList!;
        Complete("5");
        int crystals = PortfolioManager.Instance.CrystalsCount;
        UINewsController.Instance.ShowPopupNews();
        _interface.Wait();
        Assert.True(Windows.IsTopActiveWindow("Info.News"));
        _interface.Press("Ok");
        _interface.Step(0.1f, times: 60);
        Assert.Equal((false, crystals + 25, 1), (Windows.HasActiveWindows, PortfolioManager.Instance.CrystalsCount, SaveFacade.UserInfo.GetNewsShowCount("wheel")));
        // One thing in a session.
        Complete("9");
        SaveFacade.Quests.ChangeQuest("quest_lines/ml_1_07_carl", "quests/ml_1_07_carl/quest_1", completed: true);
        UINewsController.Instance.ShowPopupNews();
        Assert.False(Windows.HasActiveWindows);
        Assert.Equal((news[1], news[0].SessionLimit + 1), (JConfigNews.Instance.GetActualNewsAndMarkOldAsShowed(), SaveFacade.UserInfo.GetNewsShowCount("wheel")));
        Assert.Empty(_interface.Faults);
    }

    [Fact]
    public void News_that_end_while_they_are_read_leave_the_next_ones_their_gift()
    {
        var news = JConfigNews.Instance.NewsList!;
        Complete("5");
        news.Insert(0, JsonConvert.DeserializeObject<NewsToken>($$"""
            { "id": "season", "header": "news.wheel.header", "description": "news.wheel.description", "show_end_time": {{SynchronousDateTime.UtcNowTimeStamp + 60}} }
            """)!);
        UINewsController.Instance.ShowPopupNews();
        _interface.Wait();
        _interface.Step(100);
        _interface.Press("Ok");
        _interface.Wait();
        news.RemoveAt(0);
        Assert.Equal((1, 0), (SaveFacade.UserInfo.GetNewsShowCount("season"), SaveFacade.UserInfo.GetNewsShowCount("wheel")));
    }

    [Fact]
    public void A_newspaper_that_was_read_has_no_mark_any_more()
    {
        Complete("5");
        UINewsController.Instance.InitPanel();
        UINewsController.Instance.SetActiveInInterface(true, default);
        _interface.Wait();
        var mark = Engine.Game.Current.Scenes.FindAll<NewsUIButton>()[^1].Owner.Find("Badge")!;
        Assert.True(mark.Active);
        int crystals = PortfolioManager.Instance.CrystalsCount;
        _interface.Press("News");
        _interface.Wait();
        Assert.Equal((true, false), (Windows.IsTopActiveWindow("Info.News"), mark.Active));
        Windows.CloseAllWindows();
        _interface.Wait();
        Assert.False(mark.Active);
        // It has brought its gift, and doesn't come up once more.
        UINewsController.Instance.ShowPopupNews();
        Assert.Equal((false, crystals + 25), (Windows.HasActiveWindows, PortfolioManager.Instance.CrystalsCount));
    }

    [Fact]
    public void Nobody_has_to_turn_a_page_of_the_news_in_the_middle_of_a_sentence()
    {
        Windows.ShowWindow(News.Create(JConfigNews.Instance.NewsList![1], needGiveReward: false, endAction: null));
        _interface.Wait();
        var page = Windows.InterfaceCamera!.Owner.Parent!.GetAllInChildren<NewsPage>()[0];
        string text = string.Join(' ', Enumerable.Range(0, 8).Select(static number => $"This is sentence {number}, and it has an end{"!?…."[number % 4]}"));
        var pages = page.Spread(text);
        Assert.InRange(pages.Count, 2, 5);
        Assert.Equal(text, string.Join(' ', pages));
        Assert.All(pages, static shown => Assert.Contains(shown[^1], "!?…."));
        Assert.Equal(["Come in!\n« Oh ! » Sit down."], page.Spread("Come in!\n« Oh ! » Sit down.\n"));
    }

    private static void Complete(string level) => SaveFacade.Match3.AddCompletedLevel(level);

    private static void SetDay(int claimed, int daysAgo = 0)
    {
        SaveFacade.DailyBonus.SetTotalDayData(claimed, Gifts.Days[claimed].ID, SynchronousDateTime.UtcNowTimeStamp - 60 - daysAgo * 24 * 60 * 60);
        Gifts.SetupVars();
    }

    private void Do(string deed)
    {
        if (deed == "wait")
            _interface.Step(0.1f, times: 20);
        else if (deed == "leave")
            Windows.CloseAllWindows();
        else
            _interface.Press(deed);
    }
}
