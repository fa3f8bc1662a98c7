using Kernova.Analytics;
using Match3.Infrastructure;
using Microsoft.Extensions.DependencyInjection;

namespace Mirel.Tests.App;

/// <summary>
/// What the makers of the game hear of a player's first quest. After a wanted change, copy what the test has written into
/// <c>ReportedPlay.txt</c>, and read it: a report that has gone is missed by nobody else.
/// </summary>
public sealed class ReportedPlayTests : IDisposable
{
    private const string Told = "ReportedPlay.txt";

    /// <summary>Nobody listens there: the reports stay in their queue.</summary>
    private const string Nowhere = "127.0.0.1:9";

    private static readonly string[] OfDevice = ["apa", "mcpu", "temp saveentry", "temp fps"];
    private static readonly string[] Varying =
        ["time", "pause_time", "replay", "currency", "reg_time", "last_buy_time", "last_act_time", "last_session_finish_time", "unique_active_days"];

    /// <summary>The comics runs beside the start, and the last three come once in a program, whichever test is first.</summary>
    private static readonly string[] NotInOrder = ["start content comics", "finish content comics", "temp first_execute", "temp gameloading", "receive personal_info device_token"];

    private readonly Random _luck = Luck.Source;

    public ReportedPlayTests()
    {
        Clean();
        (BuildSettings.AnalyticsServer, Luck.Source) = (Nowhere, new Random(1));
    }

    public void Dispose()
    {
        (BuildSettings.AnalyticsServer, AnalyticFacade.SkipAnalytics, Luck.Source) = ("", true, _luck);
        AndroidLocalNotification.Opening = null;
        Clean();
    }

    [Fact]
    public void A_first_quest_two_levels_a_purchase_and_a_crash_are_told_once_and_in_order()
    {
        MessageQueue reports;
        using (var game = Start())
        {
            game.EnterPlace();
            PlayFirstQuest(game);
            PlayLevel(game, isWin: true);
            PlayLevel(game, isWin: false);
            Buy(game);
            Assert.Empty(game.Faults);
        }
        // As if it had been killed.
        File.WriteAllBytes(Path.Combine(Storage.DataFolder, "game_running.marker"), []);
        AndroidLocalNotification.Opening = "reminder All your lives are back!";
        using (var game = Start())
        {
            game.EnterPlace();
            reports = GameServices.Provider.GetRequiredService<MessageQueue>();
            Assert.Empty(game.Faults);
        }
        string[] lines = [.. reports.Unconfirmed.Where(static report => report.Type != "pgr").Select(static report => Simplify(ReportWords.Tell(report.Type, report.Params)))];
        Assert.Equal(["start content comics 0", "finish content comics 0"], lines.Where(static line => line.Contains("content comics")));
        string told = string.Concat(lines.Where(static line => !NotInOrder.Any(line.StartsWith)).Select(static line => line + "\n"));
        string known = File.ReadAllText(SourceTree.Path("tests/Game.Tests/" + Told)).ReplaceLineEndings("\n");
        if (told != known)
            File.WriteAllText(Path.Combine(AppContext.BaseDirectory, Path.GetFileName(Told)), told);
        Assert.Equal(known, told);
    }

    /// <summary>A report that could not be sent goes to the end of the queue, so on a slow machine the order would change.</summary>
    private static GameUnderTest Start()
    {
        var game = new GameUnderTest();
        GameServices.Provider.GetRequiredService<AnalyticsSettings>().RetryTimeout = int.MaxValue;
        return game;
    }

    private static void PlayFirstQuest(GameUnderTest game)
    {
        var quest = GlobalQuestManager.Instance.GetActiveQuest()!;
        while (quest.IsActive)
        {
            var task = quest.TaskList!.First(static task => !task.IsComplete);
            var target = GlobalQuestManager.GetTargetLocationObject(task.Config)!;
            var state = target.State;
            state.StartInteraction(null);
            game.Until(() => target.IsDestroyed || target.State != state, "The end of " + target.Name);
        }
        game.Until(
            () =>
            {
                GameUnderTest.Find("Skip")?.Press();
                GameUnderTest.Find("Rewards/Collect")?.Press();
                GameUnderTest.Find("Info/Whole/Close")?.Press();
                return SaveFacade.Quests.GetQuest(quest.Name)!.IsRewardShown && !ObjectScene.IsTellingStory;
            },
            "The end of the scene");
        game.Step(60);
        InterfaceController.Instance.CloseAllWindows();
    }

    private static void PlayLevel(GameUnderTest game, bool isWin)
    {
        M3LevelController.StartCurrentM3Level();
        game.PlayOfferedLevel();
        GameUnderTest.EndLevel(isWin);
        if (isWin)
        {
            game.AwaitWin();
            game.Step(60);
            game.Tap("LevelWin/Tap");
            game.Tap("LevelWin/Tap");
        }
        else
        {
            game.AwaitLevelStart();
            game.Step(60);
            game.Tap("LevelStart/Whole/Close");
        }
        game.AwaitWayBack();
    }

    private static void Buy(GameUnderTest game)
    {
        int crystals = PortfolioManager.Instance.CrystalsCount;
        InterfaceNeighbours.Bank.OpenVoluntarily();
        game.Until(static () => Game.Current.Scenes.FindAll<UI.BankCell>().Exists(static cell => cell.Token is not null && cell.Owner.ActiveInTree), "The bank");
        Game.Current.Scenes.FindAll<UI.BankCell>().First(static cell => cell.Token is not null && cell.Owner.ActiveInTree).BuyItem();
        game.Until(static () => GameUnderTest.Find("LocalPayment/Whole/Panel/Buttons/Yes") is not null, "The store");
        game.Step(60);
        game.Tap("LocalPayment/Whole/Panel/Buttons/Yes");
        game.Until(() => PortfolioManager.Instance.CrystalsCount > crystals, "The crystals");
        game.Step(60);
    }

    /// <summary>Without times, ids, devices and how fast they are.</summary>
    private static string Simplify(string report)
    {
        string[] parts = report.Split(": ", 2);
        if (OfDevice.Any(parts[0].StartsWith))
            return parts[0].Split(" ×")[0];
        string facts = string.Join(", ", parts[^1].Split(", ").Where(static fact => !Varying.Contains(fact.Split(' ')[0])));
        return parts.Length == 1 ? report : facts.Length == 0 ? parts[0] : $"{parts[0]}: {facts}";
    }

    private static void Clean()
    {
        if (Directory.Exists(Storage.DataFolder))
            Directory.GetFiles(Storage.DataFolder).ToList().ForEach(File.Delete);
        SavedGames.Delete();
    }
}
