/*
 * Opens one of the daily windows over a place, in a situation prepared for it. Fill loads the
 * place, sets the language and runs the entry of Kinds that --tell names, or "daily" without it.
 * The entries for the daily bonus and the wheel first write the wanted situation into SaveFacade,
 * and then, like the others, hand their setup to Show.
 */
using Events;
using Kernova.Localizations;
using Kernova.UI;
using Kernova.Utils;
using Mirel.Economy;
using Mirel.LiveOps;
using Mirel.Persistence;
using UI.Setup.Ads;
using UI.Setup.DailyBonusForRetention;
using UI.Setup.Match3;

namespace Gallery;

/// <summary>
/// What waits for the player every day, over a place: `daily grandfather --tell wheel`. Others are listed below. `--language Russian`
/// chooses a language.
/// </summary>
internal static class DailyPage
{
    private const int Day = 24 * 60 * 60;

    internal static readonly Dictionary<string, Action> Kinds = new()
    {
        ["daily"] = static () => ShowDay(claimed: 3, daysAgo: 0),
        ["daily-missed"] = static () => ShowDay(claimed: 3, daysAgo: 2),
        ["daily-last"] = static () => ShowDay(claimed: 6, daysAgo: 0),
        ["wheel"] = static () => Wheel(nextFree: 0),
        ["wheel-paid"] = static () => Wheel(nextFree: 5 * 3600),
        ["film"] = static () => Show(AdsStart.Create(isFirstOpen: true)),
        ["film-one"] = static () => Show(AdsShow.Create()),
        ["film-show"] = static () => Show(LanternShow.Create(static isSeen => Console.WriteLine($"Film: seen to its end {isSeen}"))),
        ["film-chests"] = static () => Show(AdsReward.Create(new TokenReward("resources/real", 50))),
        ["news"] = static () => News("theatre", needGiveReward: false),
        ["news-gift"] = static () => News("wheel", needGiveReward: true),
    };

    public static void Fill(Game game)
    {
        LocationPage.Fill(game);
        Localization.Instance.SetLanguage(PlayPage.Option("--language") ?? "English");
        Kinds.Named(PlayPage.Option("--tell") ?? "daily")();
    }

    private static void Show(Kernova.UI.Setup.AbstractSetup? setup) => InterfaceController.Instance.ShowWindow(setup);

    /// <summary>
    /// The number claimed is both the saved total and the index into manager.Days, so it must be
    /// less than the number of days there. With daysAgo 2 the saved stamp lies 2 * 86400 + 60 =
    /// 172860 seconds back, two days and a minute.
    /// </summary>
    private static void ShowDay(int claimed, int daysAgo)
    {
        var manager = DailyBonusForRetentionManager.Instance;
        SaveFacade.DailyBonus.SetTotalDayData(claimed, manager.Days[claimed].ID, SynchronousDateTime.UtcNowTimeStamp - 60 - daysAgo * Day);
        // Follows the write, so that what it takes from the save is the situation just set.
        manager.SetupVars();
        Show(DailyBonus.Create());
    }

    private static void Wheel(int nextFree)
    {
        // The player has come far enough for it.
        SaveFacade.Match3.AddCompletedLevel("5");
        // Sent after the level is saved, so that a listener that looks into the save finds it
        // completed.
        SignalsContext.Dispatch(EventEnum.Match3LevelCompleted, "5");
        // Seconds from now: 0 makes the free spin due at once, 5 * 3600 puts it five hours ahead.
        SaveFacade.LuckyWheel.FreeSpinCountdown = SynchronousDateTime.UtcNowTimeStamp + nextFree;
        Show(WheelOfFortuneSetup.Create());
    }

    private static void News(string id, bool needGiveReward) =>
        Show(UI.Setup.Info.News.Create(JConfigNews.Instance.NewsList!.Find(news => news.Id == id), needGiveReward, endAction: null));
}
