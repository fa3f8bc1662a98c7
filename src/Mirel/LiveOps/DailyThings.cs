using Mirel.Debuggers;
using UI;
using UI.Setup.Ads;
using UI.Setup.DailyBonusForRetention;
using UI.Setup.Info;
using UI.Setup.Match3;

namespace Mirel.LiveOps;

/// <summary>What waits for the player every day, each with its button on the main bar.</summary>
public static class DailyThings
{
    public static void RegisterPanels(PanelsVisiblityManager panels)
    {
        panels.RegisterPanel(DailyBonusForRetentionManager.Instance);
        panels.RegisterPanel(UIWheelOfFortuneController.Instance);
        panels.RegisterPanel(UIAdvertisementController.Instance);
        panels.RegisterPanel(UINewsController.Instance);
    }

    public static void RegisterSteps()
    {
        var windows = UIAutoShowWindowsController.Instance;
        windows.SetStep(AutoShowStep.News, UINewsController.Instance.ShowPopupNews);
        windows.SetStep(AutoShowStep.DailyBonus, DailyBonusForRetentionManager.Instance.CheckDailyBonus);
        DailyBonusForRetentionManager.Instance.OnUpdate += windows.ProcessAutoShowingWindows;
        InterfaceNeighbours.Course.Ready += AdsVideoManager.Instance.RewardForCrashedVideo;
        if (JConfigNews.Instance.ReskinActivationEventsList is { Count: > 0 } conditions)
            windows.ShowReskinWhen(conditions);
        AddTestWindows();
    }

    private static void AddTestWindows()
    {
        const string Group = "Every day";
        TestWindows.Add(Group, "Gifts", static () => DailyBonus.Create());
        TestWindows.Add(Group, "Wheel", static () => WheelOfFortuneSetup.Create());
        TestWindows.Add(Group, "Film, three chests", static () => AdsStart.Create(isFirstOpen: true));
        TestWindows.Add(Group, "Film, one chest", static () => AdsShow.Create());
        TestWindows.Add(Group, "Chests", static () => AdsReward.Create(new TokenReward(PortfolioManager.RESOURCES_CRYSTAL, 50)));
        TestWindows.Add(Group, "Lantern show", static () => LanternShow.Create(static _ => { }));
        TestWindows.Add(Group, "News", static () => SomeNews(withGift: false));
        TestWindows.Add(Group, "News, gifts", static () => SomeNews(withGift: true));
    }

    private static News? SomeNews(bool withGift) =>
        News.Create(JConfigNews.Instance.NewsList?.Find(news => news.Rewards.Filled() == withGift), withGift, endAction: null);
}
