using System.Numerics;
using Gallery;
using Mirel.Quests.Ui;
using UI.Setup.Match3;
using UI.Setup.Questline;
using UI.Setup.Quests;

namespace Mirel.Tests.Ui;

/// <summary>Windows of quests can be covered, closed early and pressed twice: whoever waits hears once, and rewards come once.</summary>
public sealed class QuestWindowTests : IDisposable
{
    private readonly InterfaceUnderTest _interface = new();
    private int _answers;

    private static GlobalQuestManager Manager => GlobalQuestManager.Instance;

    private static InterfaceController Windows => InterfaceUnderTest.Windows;

    public void Dispose() => _interface.Dispose();

    [Theory]
    [InlineData("Collect", "Collect"), InlineData("Close"), InlineData("Collect", "leave"), InlineData("cover", "Collect")]
    public void A_completed_quest_shows_its_reward_once(params string[] deeds)
    {
        var first = Manager.GetActiveQuests()[0];
        first.Finish();
        int energy = PortfolioManager.Instance.ItemsCount(PortfolioManager.RESOURCES_ENERGY);
        Open();
        Assert.Equal(first.Config!.TaskList.Count, CountTasks());
        foreach (string deed in deeds)
            Do(deed);
        _interface.Step(0.1f, times: 60);
        Assert.Equal((1, false, energy), (_answers, Windows.HasActiveWindows, PortfolioManager.Instance.ItemsCount(PortfolioManager.RESOURCES_ENERGY)));
        Assert.True(SaveFacade.Quests.GetQuest(first.Name)!.IsRewardShown);
        Assert.Empty(_interface.Faults);
        // Asked again, it shows what comes next.
        Open();
        Assert.Equal(Manager.GetActiveQuests()[0].Config!.TaskList.Count, CountTasks());

        void Open()
        {
            Windows.ShowWindow(Quest.Create(Manager.GetActiveQuests()[0], () => _answers++, new QuestWindowParams(ShowNextQuest: true, ShowReward: true)));
            _interface.Step(0.1f, times: 15);
        }
    }

    [Theory]
    [InlineData("quests/grandfather/quest_1", "quests/grandfather/quest_2", false)]
    [InlineData("quests/grandfather/quest_1", "quests/grandfather/quest_2", true)]
    [InlineData("quests/grandfather/quest_8", "quests/daily/quest_2", false)]
    [InlineData("quests/grandfather/quest_8", "quests/daily/quest_2", true)]
    public void A_reward_that_nobody_has_seen_shows_after_a_restart_and_after_a_daily_quest(string completed, string next, bool isDailyDoneSince)
    {
        GlobalQuestLine story = Manager.GetQuestLines(QuestLineTypeEnum.MainQuestLine)[0], daily = Manager.GetQuestLines(QuestLineTypeEnum.DailyQuestLine)[0];
        SaveFacade.Quests.ChangeQuest(story.Name, completed, completed: true);
        if (JConfigQuest.Find(completed)!.FinishesQuestline)
            story.Finish();
        if (isDailyDoneSince)
        {
            daily.StartQuest("quests/daily/quest_1");
            Manager.FindQuest("quests/daily/quest_1")!.Finish();
        }
        var given = new ObjectQuest(new TokenQuest { Item = next }, (next.Contains("daily") ? daily : story).QuestLine);
        given.Run();
        Windows.ShowWindow(Quest.Create(given, () => _answers++, new QuestWindowParams(ShowNextQuest: true, ShowReward: true)));
        _interface.Step(0.1f, times: 15);
        Assert.Equal(JConfigQuest.Find(completed)!.TaskList.Count, CountTasks());
        Do("Collect");
        _interface.Step(0.1f, times: 60);
        Assert.Equal((1, 0, true), (_answers, CountTasks(), SaveFacade.Quests.GetQuest(completed)!.IsRewardShown));
        Assert.Empty(_interface.Faults);
    }

    [Fact]
    public void A_long_list_of_tasks_begins_at_the_one_to_do()
    {
        var line = Manager.GetQuestLines(QuestLineTypeEnum.MainQuestLine)[0];
        var quest = new ObjectQuest(new TokenQuest { Item = "quests/ml_1_07_carl/quest_2" }, line.QuestLine);
        quest.Run();
        foreach (var task in quest.TaskList!.Take(3))
            task.Finish(complete: true);
        Windows.ShowWindow(Quest.Create(quest, null, null));
        _interface.Step(0.1f, times: 15);
        var list = Game.Current.Scenes.Find<QuestSection>()!.Owner.GetInChildren<ListView>()!;
        Assert.Equal(3, list.Cells[^1].DataIndex);
        // A finger on any row moves the list.
        var row = list.Cells[^1].Owner.GetInChildren<Image>()!;
        Assert.True(row.CatchesTouches);
    }

    [Theory]
    [InlineData("Go", "leave"), InlineData("leave", "Go")]
    public void A_completed_main_questline_pays_once_however_often_it_is_closed(params string[] deeds)
    {
        var line = Manager.GetQuestLines(QuestLineTypeEnum.MainQuestLine)[0];
        int crystals = PortfolioManager.Instance.CrystalsCount;
        Windows.ShowWindow(QuestlineEnd.Create(line.QuestLine, () => _answers++));
        _interface.Wait();
        foreach (string deed in deeds)
            Do(deed);
        _interface.Step(0.1f, times: 100);
        Assert.Equal(
            (1, crystals + 50, true, false),
            (_answers, PortfolioManager.Instance.CrystalsCount, SaveFacade.UserInfo.IsHouseEnded(line.Name), Windows.HasActiveWindows));
    }

    /// <summary>Away from its place nothing else would lead the player there.</summary>
    [Fact]
    public void Who_takes_on_a_questline_that_came_up_by_itself_sees_its_first_quest()
    {
        var line = new GallerySideLine(QuestLineTypeEnum.SpecialQuestLine);
        ((List<GlobalQuestLine>)Manager.QuestLines).Add(line);
        line.SetAvailable();
        new QuestWindows().ShowAutostart(line);
        _interface.Wait();
        Do("Go");
        Assert.True(Windows.IsTopActiveWindow("Quests.Quest"));
    }

    [Theory]
    [InlineData(100, true), InlineData(3, false)]
    public void An_expired_questline_gets_more_time_for_crystals(int crystals, bool isProlonged)
    {
        var line = ExpireSideLine();
        var portfolio = PortfolioManager.Instance;
        portfolio.Spend(ECurrency.Crystals, portfolio.CrystalsCount - crystals);
        var answers = new List<bool>();
        Windows.ShowWindow(ExpiredCanProlong.Create(line, answers.Add));
        _interface.Wait();
        Do("Go");
        if (isProlonged)
            Do("Yes");
        Windows.CloseAllWindows();
        Assert.Equal([isProlonged], answers);
        Assert.Equal((isProlonged, isProlonged ? crystals - 15 : crystals), (line.IsActive, portfolio.CrystalsCount));
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void The_end_of_a_questline_is_told_to_a_free_player_unless_there_is_more_time_by_then(bool isProlonged)
    {
        Input.Press(Screen.Size / 2);
        _interface.Step();
        var line = ExpireSideLine();
        Windows.ShowWindow(new LimitReached());
        _interface.Wait();
        new QuestWindows().ShowExpiredCanProlong(line, static _ => { });
        _interface.Wait();
        Assert.False(Windows.IsWindowSetuped<ExpiredCanProlong>());
        if (isProlonged)
            line.Prolong();
        _interface.Press("Ok");
        _interface.Step(0.1f, times: 15);
        Assert.Equal(!isProlonged, Windows.IsWindowSetuped<ExpiredCanProlong>());
    }

    /// <summary>The game was left before it could be told. The list of all stories tells it, too.</summary>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void Who_was_away_hears_once_and_in_a_quiet_minute_that_time_is_up(bool hasLookedInList)
    {
        var line = ExpireSideLine();
        SaveFacade.Quests.SetEndUnseen(line.Name, true);
        QuestNews.Register();
        _interface.Step(0.1f, times: 15);
        Assert.False(Windows.HasActiveWindows);
        if (hasLookedInList)
        {
            Windows.ShowWindow(ExpiredCanProlong.Create(line));
            _interface.Wait();
            Windows.CloseAllWindows();
        }
        for (int shown = hasLookedInList ? 0 : 1; shown >= 0; shown--)
        {
            _interface.Step(60);
            UIAutoShowWindowsController.Instance.ProcessAutoShowingWindows();
            _interface.Step(0.1f, times: 15);
            Assert.Equal(shown > 0, Windows.IsWindowSetuped<ExpiredCanProlong>());
            Windows.CloseAllWindows();
        }
    }

    [Fact]
    public void The_story_owes_a_scene_between_two_quests_and_between_two_places()
    {
        var line = Manager.GetQuestLines(QuestLineTypeEnum.MainQuestLine)[0];
        line.Accept();
        Assert.False(Manager.IsSceneOwed);
        var done = line.GetActiveQuest();
        done.Finish();
        Assert.True(Manager.IsSceneOwed);
        SaveFacade.Quests.SetQuestRewardShown(line.Name, done.Name, true);
        Assert.False(Manager.IsSceneOwed);
        line.Finish();
        Assert.True(Manager.IsSceneOwed);
    }

    [Fact]
    public void The_end_of_the_day_is_told_once_however_many_have_gone_by()
    {
        var windows = new QuestWindows();
        Windows.ShowWindow(new LimitReached());
        _interface.Wait();
        for (int day = 0; day < 3; day++)
            windows.ShowDailyQuestExpired();
        for (int shown = 1; shown >= 0; shown--)
        {
            _interface.Press("Ok");
            _interface.Step(0.1f, times: 15);
            Assert.Equal(shown > 0, Windows.IsWindowSetuped<UI.Setup.Message.DailyQuestExpired>());
        }
        windows.ShowDailyQuestExpired();
        _interface.Step(0.1f, times: 15);
        Assert.True(Windows.IsWindowSetuped<UI.Setup.Message.DailyQuestExpired>());
    }

    [Fact]
    public void The_end_of_a_chapter_is_paid_first_and_whatever_else_has_waited_comes_after_it_one_by_one()
    {
        var line = Manager.GetQuestLines(QuestLineTypeEnum.MainQuestLine)[0];
        _interface.Opened.Clear();
        new QuestWindows().ShowFinish(Manager.GetQuestLines(QuestLineTypeEnum.SideQuestLine)[0]);
        PortfolioManager.Instance.ExperienceAmount = PortfolioManager.LevelConfig!.Levels[1].Exp;
        line.Finish();
        for (int shown = 1; shown <= 3; shown++)
        {
            _interface.Step(0.1f, times: 60);
            Assert.Equal(shown, _interface.Opened.Count);
            Windows.CloseAllWindows();
        }
        Assert.Equal(["Match3.QuestlineEnd", "Message.Levelup", "Questline.Finish"], _interface.Opened);
    }

    [Theory]
    [InlineData(false), InlineData(true)]
    public void After_the_main_story_the_player_is_paid_and_then_led_to_all_others(bool isRewardOpen)
    {
        Manager.GetQuestLines(QuestLineTypeEnum.MainQuestLine)[0].Finish();
        if (isRewardOpen)
            Manager.ShowQuestlineRewardWindowIfNeed(endAction: null);
        _interface.Wait();
        new MainLineCompleteSpecialEventStrategy().HandleEvent(null);
        _interface.Wait();
        Assert.False(Windows.IsWindowSetuped<Finish>());
        _interface.Press("QuestlineEnd");
        _interface.Step(0.1f, times: 60);
        _interface.Press("Finish");
        _interface.Step(0.1f, times: 25);
        _interface.Press("MainQueslineCompleted");
        _interface.Step(0.1f, times: 25);
        Assert.True(Windows.IsWindowSetuped<Navigation>());
    }

    [Fact]
    public void Conditions_that_were_met_stay_met_and_the_config_keeps_them()
    {
        var conditions = new List<TokenEvent> { new TokenActivationEvent { Event = nameof(EventEnum.HasResource), Item = PortfolioManager.RESOURCES_ENERGY, OriginalValue = 5 } };
        Assert.True(PendingConditions.AreMet(conditions));
        PortfolioManager.Instance.RemoveItemFromInventory(PortfolioManager.RESOURCES_ENERGY, PortfolioManager.Instance.ItemsCount(PortfolioManager.RESOURCES_ENERGY));
        Assert.True(PendingConditions.AreMet(conditions));
        Assert.Single(conditions);
    }

    [Theory]
    [InlineData(10, 30, 40, 50, QuestPointerType.BOTTOM_ICON), InlineData(955, 300, 920, 300, QuestPointerType.RIGHT_ICON)]
    [InlineData(-900, 300, 40, 300, QuestPointerType.LEFT_ICON), InlineData(500, 600, 500, 520, QuestPointerType.UP_ICON)]
    [InlineData(500, 300, 500, 300, QuestPointerType.DEFAULT_ICON)]
    public void A_pointer_stays_on_the_screen(float x, float y, float shownX, float shownY, QuestPointerType icon) =>
        Assert.Equal((new Vector2(shownX, shownY), icon), UIMainQuestPointer.Keep(new Vector2(x, y), new Vector2(960, 640)));

    [Theory]
    [InlineData("quests/grandfather/quest_12", "12"), InlineData("quests/test/one", ""), InlineData("7", "7")]
    public void A_quest_is_numbered_by_its_name(string name, string number) => Assert.Equal(number, QuestSection.GetIndex(name));

    [Fact]
    public void Buttons_of_a_template_can_lead_back_from_a_questline()
    {
        Windows.ShowWindow(Start.Create(new GallerySideLine()));
        _interface.Wait();
        var window = Game.Current.Scenes.Find<SectionQuestLineStart>()!;
        var button = window.Owner.GetInChildren<Button>()!;
        var crystal = Assets.Get<Sprite>("icons/crystal")!;
        window.SetSpriteToButton(button, crystal);
        Assert.Equal(crystal, button.Get<Image>()!.Sprite);
        window.BackToProgressWindow();
        Assert.False(Windows.HasActiveWindows);
    }

    private static int CountTasks() => Windows.InterfaceCamera!.Owner.Parent!.GetAllInChildren<QuestsItem>().Count;

    private static GallerySideLine ExpireSideLine()
    {
        var line = new GallerySideLine();
        ((List<GlobalQuestLine>)Manager.QuestLines).Add(line);
        line.Accept();
        SaveFacade.Quests.GetQuestLine(line.Name)!.TimeStarted -= 10 * TokenQuestLine.SecondsOfDay;
        SaveFacade.Quests.GetQuestLine(line.Name)!.EndTime = SynchronousDateTime.UtcNowTimeStamp - 1;
        line.TryExpireQuestline();
        return line;
    }

    private void Do(string deed)
    {
        switch (deed)
        {
            case "cover":
                Windows.ShowWindow(new LimitReached());
                _interface.Wait();
                _interface.Press("Ok");
                break;
            case "leave":
                Windows.CloseAllWindows();
                break;
            default:
                _interface.Press(deed);
                break;
        }
        _interface.Wait();
    }
}
