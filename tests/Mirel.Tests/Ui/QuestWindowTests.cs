using Engine;
using Events;
using Gallery;
using Kernova.UI;
using Kernova.Utils;
using Mirel.Economy;
using Mirel.Persistence;
using Mirel.Quests;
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

    [Fact]
    public void A_reward_that_nobody_saw_before_a_restart_still_shows()
    {
        var first = Manager.GetActiveQuests()[0];
        SaveFacade.Quests.ChangeQuest(first.QuestLine.Self!, first.Name, completed: true);
        var next = new ObjectQuest(new TokenQuest { Item = first.Config!.BornList![0] }, first.QuestLine);
        next.Run();
        Windows.ShowWindow(Quest.Create(next, () => _answers++, new QuestWindowParams(ShowReward: true)));
        _interface.Step(0.1f, times: 15);
        Assert.Equal(first.Config.TaskList.Count, CountTasks());
        Do("Collect");
        _interface.Step(0.1f, times: 60);
        Assert.Equal((1, false, true), (_answers, Windows.HasActiveWindows, SaveFacade.Quests.GetQuest(first.Name)!.IsRewardShown));
        Assert.Empty(_interface.Faults);
    }

    [Fact]
    public void A_completed_main_questline_pays_once_however_often_it_is_closed()
    {
        var line = Manager.GetQuestLines(QuestLineTypeEnum.MainQuestLine)[0];
        int crystals = PortfolioManager.Instance.CrystalsCount;
        Windows.ShowWindow(QuestlineEnd.Create(line.QuestLine, () => _answers++));
        _interface.Wait();
        Do("Go");
        Do("leave");
        _interface.Step(0.1f, times: 60);
        Assert.Equal((1, crystals + 50, true), (_answers, PortfolioManager.Instance.CrystalsCount, SaveFacade.UserInfo.IsHouseEnded(line.Name)));
    }

    [Theory]
    [InlineData(100, true), InlineData(3, false)]
    public void An_expired_questline_gets_more_time_for_crystals(int crystals, bool isProlonged)
    {
        var line = new GallerySideLine();
        ((List<GlobalQuestLine>)Manager.QuestLines).Add(line);
        line.Accept();
        SaveFacade.Quests.GetQuestLine(line.Name)!.TimeStarted -= 10 * TokenQuestLine.SecondsOfDay;
        SaveFacade.Quests.GetQuestLine(line.Name)!.EndTime = SynchronousDateTime.UtcNowTimeStamp - 1;
        var portfolio = PortfolioManager.Instance;
        portfolio.Spend(ECurrency.Crystals, portfolio.CrystalsCount - crystals);
        var answers = new List<bool>();
        line.TryExpireQuestline();
        Windows.ShowWindow(ExpiredCanProlong.Create(line, answers.Add));
        _interface.Wait();
        Do("Go");
        if (isProlonged)
            Do("Yes");
        Windows.CloseAllWindows();
        Assert.Equal([isProlonged], answers);
        Assert.Equal((isProlonged, isProlonged ? crystals - 15 : crystals), (line.IsActive, portfolio.CrystalsCount));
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

    private static int CountTasks() => Windows.InterfaceCamera!.Owner.Parent!.GetAllInChildren<QuestsItem>().Count;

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
