using Kernova.Localizations;
using Mirel.Tests.Ui;
using UI;
using UI.Setup.Info;
using UI.Setup.Match3;

namespace Mirel.Tests.LiveOps;

/// <summary>Trees, teapots and scrolls in the window of a won level. Whatever interrupts them, gifts come once and no window stays.</summary>
public sealed class LiveWindowTests : IDisposable
{
    private const int Day = 24 * 60 * 60;

    private InterfaceUnderTest _interface;

    public LiveWindowTests()
    {
        SavedGames.Delete();
        _interface = new InterfaceUnderTest();
    }

    private static UIBeanTreeController Tree => UIBeanTreeController.Instance;

    private static UIMagicScrollController Scroll => UIMagicScrollController.Instance;

    private static InterfaceController Windows => InterfaceUnderTest.Windows;

    public void Dispose()
    {
        _interface.Dispose();
        SynchronousDateTime.DebugTimeShift = 0;
        SavedGames.Delete();
    }

    [Fact]
    public void Nine_levels_in_a_row_open_all_gifts_and_a_lost_one_rolls_up_the_scroll()
    {
        Begin("bean_tree", "magic_scroll");
        for (int level = 1; level <= 5; level++)
        {
            Win();
            TapUntilClosed();
            Assert.Equal((level, level), (Tree.ShowedProgress, Scroll.ShowedProgress));
        }
        Assert.Equal([3], Tree.TakenGifts);
        for (int level = 6; level <= 9; level++)
        {
            Win();
            TapUntilClosed();
        }
        Assert.False(Tree.IsEventActive);
        Assert.Equal((1, 5), (SaveFacade.MiniEvents.GetCompletionInfo("bean_tree")!.SucceedCount, Scroll.Progress));
        SignalsContext.Dispatch(EventEnum.Accumulate, "win_level", -1);
        Assert.Equal((0, 0, false), (Scroll.Progress, Scroll.ShowedProgress, Scroll.HasActiveBuff));
        Assert.Empty(_interface.Faults);
    }

    /// <summary>What was reached is the player's, even if nobody has opened it.</summary>
    [Fact]
    public void Gifts_that_no_window_has_shown_come_with_a_loss_and_with_the_end()
    {
        Begin("bean_tree");
        int frogs = Count("bomb_n_column_row"), rainbows = Count("rainbow");
        for (int level = 1; level <= 7; level++)
            Tell(1);
        Assert.Empty(Tree.TakenGifts!);
        Tell(-1);
        Assert.Equal((0, frogs + 1, rainbows + 1), (Tree.Progress, Count("bomb_n_column_row"), Count("rainbow")));
        Assert.Equal([3, 6], Tree.TakenGifts);
        for (int level = 1; level <= 9; level++)
            Tell(1);
        int wands = Count("wand");
        SynchronousDateTime.DebugTimeShift += 3 * Day;
        _interface.Step(0.1f, times: 3);
        SynchronousDateTime.DebugTimeShift = 0;
        Assert.Equal((wands + 1, 1), (Count("wand"), SaveFacade.MiniEvents.GetCompletionInfo("bean_tree")!.SucceedCount));
        Assert.NotEqual("bean_tree", Tree.ActiveEventName);
    }

    /// <summary>An update has moved the gifts since the player took two of them.</summary>
    [Fact]
    public void Gifts_of_former_milestones_stand_for_none_of_the_present_ones()
    {
        Begin("bean_tree");
        SaveFacade.MiniEvents.SaveReceivedReward("bean_tree", 1);
        SaveFacade.MiniEvents.SaveReceivedReward("bean_tree", 2);
        for (int level = 1; level <= 3; level++)
        {
            Win();
            TapUntilClosed();
        }
        Assert.Equal([1, 2, 3], Tree.TakenGifts);
        Assert.Equal(6, Tree.NextMileStone);
    }

    /// <summary>The tree grows past the star where the first gift has hung, and neither stops there nor takes the next one early.</summary>
    [Fact]
    public void A_tree_that_grows_again_after_a_loss_gives_each_gift_at_its_own_height()
    {
        Begin("bean_tree");
        for (int level = 1; level <= 3; level++)
        {
            Win();
            TapUntilClosed();
        }
        Tell(-1);
        for (int level = 1; level <= 6; level++)
        {
            Assert.Equal([3], Tree.TakenGifts);
            Win();
            TapUntilClosed();
            Assert.Equal(level, Tree.ShowedProgress);
        }
        Assert.Equal([3, 6], Tree.TakenGifts);
        Assert.Empty(_interface.Faults);
    }

    /// <summary>The next event begins in the same moment. Who was away hears of that first, and of the end in a quiet minute.</summary>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void The_end_of_a_tree_is_told_as_such_while_the_tea_is_made(bool wasAway)
    {
        Begin("bean_tree");
        _interface.Step(0.1f, times: 4);
        SynchronousDateTime.DebugTimeShift += 3 * Day;
        while (SynchronousDateTime.UtcNow.DayOfWeek != DayOfWeek.Saturday)
            SynchronousDateTime.DebugTimeShift += Day;
        if (!wasAway)
            Input.Press(Screen.Size / 2);
        _interface.Step(0.1f, times: 3);
        _interface.Wait();
        if (wasAway)
        {
            Windows.CloseAllWindows();
            _interface.Step(0.1f, times: 15);
            Assert.False(Windows.HasActiveWindows);
            _interface.Step(60);
            UIAutoShowWindowsController.Instance.ProcessAutoShowingWindows();
            _interface.Wait();
        }
        Assert.Equal((true, true), (Tree.IsTeapot, Windows.IsTopActiveWindow("Info.BeanTreeInfo")));
        var texts = Game.Current.Scenes.FindAll<Text>().ConvertAll(static text => text.Value);
        Assert.Contains(Localization.String("minievents.tree"), texts);
        Assert.DoesNotContain(Localization.String("minievents.teapot"), texts);
        Assert.Empty(Game.Current.Scenes.FindAll<minievents.TeapotProgressView>());
        Assert.Empty(_interface.Faults);
    }

    [Fact]
    public void The_page_of_an_event_closes_with_it_and_never_opens_again()
    {
        Begin("bean_tree");
        var announcement = BeanTreeInfo.Create(Tree.ActiveEvent!.GetWindow(TokenMiniEventWindow.WindowType.Start)!);
        Tree.ShowInfo();
        _interface.Wait();
        Assert.True(Game.Current.Scenes.Find<SectionBeanTreeInfo>() is { IsAvailable: true });
        MiniEvents.Instance.FinishEvent(Tree.ActiveEvent!, isSucceed: false);
        _interface.Wait();
        Assert.False(Windows.HasActiveWindows);
        Windows.ShowWindow(announcement);
        _interface.Wait();
        Assert.False(Windows.HasActiveWindows);
        Assert.Empty(_interface.Faults);
    }

    /// <summary>Their signs lead to pages, which are gone with them.</summary>
    [Fact]
    public void A_window_before_a_level_shows_the_events_that_still_run()
    {
        Begin("bean_tree", "magic_scroll");
        ShowLevelStart();
        _interface.Wait();
        Assert.Equal((2, 1), (CountOf<minievents.MiniEventIcon>(), CountOf<minievents.BeanTreeProgressView>()));
        MiniEvents.Instance.FinishEvent(Tree.ActiveEvent!, isSucceed: false);
        _interface.Wait();
        Assert.Equal((1, 0), (CountOf<minievents.MiniEventIcon>(), CountOf<minievents.BeanTreeProgressView>()));
        Assert.Empty(_interface.Faults);

        static int CountOf<T>() where T : Component => Game.Current.Scenes.FindAll<T>().Count(static found => found.Owner.ActiveInTree);
    }

    /// <summary>It ends the event, and the tree stands there until they have set off.</summary>
    [Fact]
    public void What_the_last_gift_brings_flies_off_beside_a_window_too()
    {
        Begin("bean_tree");
        for (int level = 1; level <= 9; level++)
            Tell(1);
        ShowLevelStart();
        for (int i = 0; i < 1000 && SaveFacade.MiniEvents.GetCompletionInfo("bean_tree") is null; i++)
            _interface.Step(0.05f);
        _interface.Step(0.05f, times: 3);
        // Crystals come as icons of their own.
        Assert.Equal(2, Game.Current.Scenes.FindAll<NewUISystem.Items.RewardImageItem>().Count(static gift => gift.Owner.ActiveInTree));
        Assert.Empty(_interface.Faults);
    }

    /// <summary>The growth of that step launches none by itself.</summary>
    [Fact]
    public void A_gift_may_hang_at_any_height()
    {
        Begin("bean_tree");
        var gift = Tree.Gifts[0];
        int usual = gift.MileStone;
        gift.MileStone = 2;
        for (int level = 1; level <= 2; level++)
        {
            Win();
            TapUntilClosed();
        }
        Assert.Equal([2], Tree.TakenGifts);
        gift.MileStone = usual;
        Assert.Empty(_interface.Faults);
    }

    [Theory]
    [InlineData(40), InlineData(90), InlineData(110), InlineData(130), InlineData(150), InlineData(170), InlineData(200)]
    public void A_gift_that_was_left_in_the_middle_waits_for_the_next_window(int steps)
    {
        Begin("bean_tree");
        int boosters = Count("bomb_n_column_row");
        WinThird(steps);
        Windows.CloseAllWindows();
        Win();
        TapUntilClosed();
        Assert.Equal((boosters + 1, 4), (Count("bomb_n_column_row"), Tree.ShowedProgress));
        Assert.Empty(_interface.Faults);
    }

    /// <summary>Its view stands in an open window just then.</summary>
    [Theory]
    [InlineData(40), InlineData(90), InlineData(110), InlineData(130), InlineData(150), InlineData(170), InlineData(200)]
    public void An_event_that_ends_in_the_middle_of_a_gift_lets_the_window_go_on(int steps)
    {
        Begin("bean_tree", "magic_scroll");
        int boosters = Count("bomb_n_column_row");
        WinThird(steps);
        SynchronousDateTime.DebugTimeShift += 3 * Day;
        TapUntilClosed();
        SynchronousDateTime.DebugTimeShift = 0;
        Assert.Equal((boosters + 1, 1), (Count("bomb_n_column_row"), SaveFacade.MiniEvents.GetCompletionInfo("bean_tree")!.ExpiresCount));
        Assert.Empty(_interface.Faults);
    }

    [Fact]
    public void A_window_that_waits_for_a_tap_still_does_when_its_event_ends()
    {
        Begin("bean_tree");
        Win();
        _interface.Step(0.05f, times: 200);
        SynchronousDateTime.DebugTimeShift += 3 * Day;
        _interface.Step(0.05f, times: 3);
        SynchronousDateTime.DebugTimeShift = 0;
        Assert.NotEqual("bean_tree", Tree.ActiveEventName);
        TapUntilClosed();
        Assert.Empty(_interface.Faults);
    }

    /// <summary>The next of several levels is offered while the feast is still fading.</summary>
    [Fact]
    public void A_gift_that_another_window_hands_out_asks_for_no_tap_in_this_one()
    {
        Begin("bean_tree");
        WinThird(30);
        ShowLevelStart();
        _interface.Step(0.05f, times: 200);
        Assert.Equal([3], Tree.TakenGifts);
        Windows.CloseWindow<Match3Start>();
        TapUntilClosed();
        Assert.Empty(_interface.Faults);
    }

    [Fact]
    public void A_month_of_events_leaves_nothing_behind()
    {
        var random = new Random(1);
        SaveFacade.Match3.AddCompletedLevel("11");
        SaveFacade.Match3.AddCompletedLevel("12");
        Begin();
        for (int day = 0; day < 31; day++)
        {
            for (int level = random.Next(6); level > 0; level--)
            {
                if (random.Next(4) == 0)
                    Tell(-1);
                else
                    Win();
                TapUntilClosed();
                SynchronousDateTime.DebugTimeShift += random.Next(2 * 60 * 60);
            }
            SaveFacade.Instance.Save();
            Assert.Empty(_interface.Faults);
            _interface.Dispose();
            SynchronousDateTime.DebugTimeShift += random.Next(Day);
            _interface = new InterfaceUnderTest();
            _interface.Load(isLoading: false);
        }
        Assert.All(["bean_tree", "magic_scroll", "teapot"], static name => Assert.NotNull(SaveFacade.MiniEvents.GetCompletionInfo(name)));
        Assert.All(SaveFacade.MiniEvents.GetAllCachedEvents, static run => Assert.NotNull(MiniEvents.Instance.ActiveEvents.Find(active => active.Name == run.Key)));
        Assert.All(SaveFacade.MiniEvents.GetAllCachedEvents.Keys, static name => Assert.True(MiniEvents.Instance.TimeLeftInTimer(name) > 0));
    }

    [Theory]
    [InlineData("bean_tree", 1), InlineData("bean_tree", 2), InlineData("bean_tree", 3), InlineData("bean_tree", 4), InlineData("teapot", 5), InlineData("teapot", 6)]
    public void Gifts_come_once_whatever_interrupts_them(string name, int seed)
    {
        var random = new Random(seed);
        Begin(name, "magic_scroll");
        var gifts = Tree.Gifts.SelectMany(Tree.GetRewards).Where(static reward => reward.Item!.StartsWith("craft_items", StringComparison.Ordinal)).Select(static reward => reward.Item!).ToList();
        var before = gifts.Distinct().ToDictionary(static item => item, PortfolioManager.Instance.ItemsCount);
        int steps = Tree.MaxProgress;
        for (int level = 1; level <= steps; level++)
        {
            Win();
            SaveFacade.Instance.Save();
            for (int i = random.Next(250); i > 0 && Windows.HasActiveWindows; i--)
            {
                _interface.Step(0.05f);
                if (random.Next(5) == 0)
                    Windows.BackButtonPressed();
            }
            switch (random.Next(4))
            {
                case 0:
                    Windows.CloseAllWindows();
                    break;
                case 1:
                    Assert.Empty(_interface.Faults);
                    _interface.Dispose();
                    _interface = new InterfaceUnderTest();
                    _interface.Load(isLoading: false);
                    break;
                default:
                    TapUntilClosed();
                    break;
            }
        }
        Windows.CloseAllWindows();
        _interface.Dispose();
        _interface = new InterfaceUnderTest();
        _interface.Load(isLoading: false);
        Assert.All(before, item => Assert.Equal(item.Value + gifts.Count(gift => gift == item.Key), PortfolioManager.Instance.ItemsCount(item.Key)));
        Assert.Equal(1, SaveFacade.MiniEvents.GetCompletionInfo(name)?.SucceedCount);
        Assert.Empty(_interface.Faults);
    }

    private static int Count(string booster) => PortfolioManager.Instance.ItemsCount("craft_items/m3/" + booster);

    private static void Tell(int value)
    {
        if (value > 0)
            SignalsContext.Dispatch(EventEnum.Match3LevelCompleted, "20");
        SignalsContext.Dispatch(EventEnum.Accumulate, "win_level", value);
    }

    private static void ShowLevelStart() =>
        Windows.ShowWindow(Match3Start.Create(new Match3.Infrastructure.M3Level("10", "10"), static (_, _) => { }, null, isLoseWindow: false));

    private static void Win()
    {
        Tell(1);
        Windows.ShowWindow(Match3Win.Create(10, 0, null, showStageUpAnimation: false));
    }

    /// <summary>The level that brings the first gift, with a tap now and then.</summary>
    private void WinThird(int steps)
    {
        Tell(1);
        Tell(1);
        Win();
        for (int i = 0; i < steps; i++)
        {
            _interface.Step(0.05f);
            if (i % 30 == 29)
                Windows.BackButtonPressed();
        }
    }

    /// <summary>The events run since the game before.</summary>
    private void Begin(params string[] names)
    {
        foreach (string level in new[] { "6", "10" })
        {
            SaveFacade.Match3.AddCompletedLevel(level);
            SignalsContext.Dispatch(EventEnum.Match3LevelCompleted, level);
        }
        foreach (var evt in BalanceManager.Instance.GetMiniEventsForSegment(null)!.Events.Where(evt => names.Contains(evt.Name)))
            SaveFacade.MiniEvents.WriteStartedEvent(evt, "default");
        _interface.Load(isLoading: false);
    }

    private void TapUntilClosed()
    {
        for (int i = 0; i < 600 && Windows.HasActiveWindows; i++)
        {
            _interface.Step(0.05f);
            if (i % 4 == 0)
                Windows.BackButtonPressed();
        }
        Assert.False(Windows.HasActiveWindows);
    }
}
