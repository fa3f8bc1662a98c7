/*
 * Keeps the list of windows that testers can open, each with a group, a name and an action that
 * shows it. The static constructor fills the list with a basic set; other code, such as
 * GameTestWindows, adds to it or replaces entries through Add. SectionOpenWindowFromCheats reads
 * All, makes a button for each entry and calls its Show on a click. Setups are created only at
 * that click, so the registering methods touch no game state, while the factories may need a
 * running level or quest line.
 */
using Kernova.UI.Setup;
using Mirel.App;
using Mirel.Economy;
using Mirel.Quests;
using ServerMessages;
using UI.Setup.Changes;
using UI.Setup.Choice;
using UI.Setup.Craft;
using UI.Setup.Error;
using UI.Setup.Info;
using UI.Setup.Match3;
using UI.Setup.Message;
using UI.Setup.Questline;
using UI.Setup.Receive;
using UI.Setup.Repair;
using UI.Setup.ServerMessage;
using UI.Setup.Support;
using UI.Setup.Tweak;

namespace Mirel.Debuggers;

/// <param name="Show">Opens it with made-up content.</param>
/// <param name="IsInLevel">It shows only while a level runs.</param>
public sealed record TestWindow(string Group, string Name, Action Show, bool IsInLevel);

/// <summary>
/// Every window that testers can open by its name. A feature adds its own with one line where it registers the rest:
/// <c>TestWindows.Add("Shop", "Bank", static () =&gt; Bank.Create());</c>
/// </summary>
public static class TestWindows
{
    private const string Plank = "craft_items/grandfather/plank";

    /// <summary>
    /// Field initializers run before the body of the static constructor, so the list exists when
    /// the first Add below is called.
    /// </summary>
    private static readonly List<TestWindow> Known = [];

    /// <summary>
    /// Runs once, before the first use of any static member, so whoever calls Add or reads All from
    /// outside finds these entries in place. An exception in here would make the whole class
    /// unusable, which is one more reason to keep work that can fail inside the factories.
    /// </summary>
    static TestWindows()
    {
        AddLevelWindows();
        AddMessages();
        AddShop();
        AddQuestions();
        AddStory();
    }

    /// <summary>
    /// The list itself, not a copy: entries added later show up in it. Adding while somebody
    /// enumerates it makes the enumeration throw.
    /// </summary>
    public static IReadOnlyList<TestWindow> All => Known;

    /// <summary>Rewards of all kinds.</summary>
    public static List<TokenReward> Rewards =>
        [new("resources/real", 37500), new("craft_items/m3/frogs", 2), new("craft_items/m3/bomb_n_column_row", 3), new("craft_items/m3/rainbow", 3)];

    private static TokenPriceCurrency Price => new("resources/real", 15, TokenPriceCurrency.PriceType.resource);

    /// <summary>
    /// Needs an active quest line at the moment of opening: First throws InvalidOperationException
    /// when there is none.
    /// </summary>
    private static GlobalQuestLine Line => GlobalQuestManager.Instance.QuestLines.First(static questLine => questLine.IsActive);

    /// <param name="create">Makes the setup; with null nothing opens.</param>
    public static void Add(string group, string name, Func<AbstractSetup?> create, bool isInLevel = false) =>
        Add(new TestWindow(group, name, () => InterfaceController.Instance.ShowWindow(create()), isInLevel));

    /// <summary>For what is more than one setup. The same name again replaces the first.</summary>
    public static void Add(TestWindow window)
    {
        // Group and name must both match, so the same name may stand in two groups. FindIndex
        // gives −1 for a new pair, which is appended; a known one is overwritten at its index, so
        // its button keeps its place. For example, "Bought" in "Shop" from GameTestWindows takes
        // the position of the entry registered below.
        int known = Known.FindIndex(other => (other.Group, other.Name) == (window.Group, window.Name));
        if (known < 0)
            Known.Add(window);
        else
            Known[known] = window;
    }

    private static void AddLevelWindows()
    {
        const string Group = "In a level";
        Add(Group, "Pause", static () => Match3Pause.Create(), isInLevel: true);
        // Outside a level CurrentM3Level can be null, and the ?. then passes null on as the
        // config. The cheats section doesn't get that far, as it checks IsInLevel first.
        Add(Group, "Suggested booster", static () => BoostersSuggestion.Create(ObjectScene.CurrentM3Level?.Config, static _ => { }), isInLevel: true);
        // One entry per attempt, counted from 0. The loop variables are new in each round, so the
        // three lambdas keep 0, 1 and 2 apart.
        foreach (var (attempt, name) in new[] { (0, "Extra moves, 1st"), (1, "Extra moves, 2nd"), (2, "Extra moves, 3rd") })
            Add(Group, name, () => MovesFor(attempt), isInLevel: true);
        Add(Group, "Lives", static () => Lives.Create(null));
        Add(Group, "Last life lost", static () => Lives.CreateOnLoseOutOfLives("3"));
        Add(Group, "Not enough stars", static () => Info.Create(null, isNotEnoughStars: true));
        Add(Group, "Levels ended", static () => new LevelsEnded(new("levels_ended_header", "levels_ended_description", null)));
    }

    private static void AddMessages()
    {
        const string Group = "Messages";
        Add(Group, "From the team", static () => Message([]));
        // Rewards builds a new list at each call, so a window that changes its list can't affect
        // the next opening.
        Add(Group, "From the team, gifts", static () => Message(Rewards));
        Add(Group, "Level up", static () => Levelup.Create(3, ""));
        Add(Group, "Energy", static () => EnergyGameLoopInfo.Create(null));
        Add(Group, "Coins", static () => CoinsInfo.Create(null));
        Add(Group, "Rewards", static () => RewardItemList.Create(Rewards, static () => { }));
        Add(Group, "New look", static () => Reskin.Create());
        Add(Group, "Other names", static () => RemapDetails.Create());
        // Gives null when the config or its message is absent, which Add allows: the button then
        // opens nothing.
        Add(Group, "Other things", static () => ConfigManager.GetConfig<JConfigItemsMapping>(JConfigItemsMapping.CONFIG_NAME)?.Message is { } message ? RemapResources.Create(message) : null);
        Add(Group, "Settings", static () => UI.Setup.Tweak.Settings.Create());
        Add(Group, "Languages", static () => LanguageSelection.Create());
        // Starts another group, so the entries from here on stand under their own heading.
        const string Errors = "Errors";
        Add(Errors, "No internet", static () => NoInternet.Create(null, "error.no_connection_message", "error.no_connection_title"));
        Add(Errors, "Slow connection", static () => SlowConnection.Create(null));
        Add(Errors, "Wrong answer", static () => WrongServerResponse.Create(null, null));
        Add(Errors, "Download failed", static () => DownloadFailed.Create(null));
        Add(Errors, "Level broken", static () => LevelBroken.Create(null));
        Add(Errors, "Page not opened", static () => PageNotOpened.Create("https://example.com/"));
        Add(Errors, "Save not opened", static () => SaveNotOpened.Create(null));
        Add(Errors, "Save not written", static () => SaveNotWritten.Create(null));
        Add(Errors, "Disk full", static () => NotEnoughDiskSpace.Create(null));
        Add(Errors, "Little memory", static () => LowRamAlert.Create(null));
        Add(Errors, "Cut-off start", static () => SupportOnLoad.Create(null));
    }

    private static void AddShop()
    {
        const string Group = "Shop";
        Add(Group, "Confirm purchase", static () => BuyRequiredCraftObjects.Create(3, 99999, "Волшебная палочка", null));
        Add(Group, "Buy a thing", static () => ConfirmPurchase.Create(Plank, 2, 160, null));
        Add(Group, "Bought", static () => PurchasedItemList.Create([new("resources/real", 120), new("craft_items/m3/rainbow", 2)], static () => { }));
        Add(Group, "No coins", static () => NotEnoughCoins.Create(null));
        Add(Group, "No crystals", static () => NotEnoughCrystals.Create(null));
        Add(Group, "No crystals to buy", static () => NotEnoughCrystalsToBuy.Create(null));
        // Price is evaluated on opening, not on registration, and yields a new object each time.
        Add(Group, "Quicker craft", static () => CraftSpeedupConfirm.Create(Price, null));
        Add(Group, "Quicker repair", static () => RepairSpeedup.Create(Price, null));
        Add(Group, "Buy all for a repair", static () => BuyAllConfirm.Create(false, null));
    }

    private static void AddQuestions()
    {
        const string Group = "Questions";
        Add(Group, "Quit", static () => ConfirmExit.Create(null));
        Add(Group, "Update", static () => ConfirmUpdate.Create(null));
        Add(Group, "Update, forced", static () => HardUpdate.Create(null));
        Add(Group, "Start again", static () => NeedRestartSetup.Create(null));
        Add(Group, "Yes or no", static () => SimpleChoice.CreateYesNO("settings.title", "mobile.app.exit.alert", null));
        // A setup can also be built with its constructor; Add only asks for an AbstractSetup or
        // null.
        Add(Group, "Player's name", static () => new Match3EnterName());
    }

    private static void AddStory()
    {
        const string Group = "Quest lines";
        Add(Group, "Start", static () => Start.Create(Line));
        Add(Group, "Progress", static () => Progress.Create(Line));
        // Finish and Completed take the quest line's config, Line.QuestLine, while the other
        // windows of this group that show a line take the running quest line itself.
        Add(Group, "Finish", static () => Finish.Create(Line.QuestLine));
        Add(Group, "Completed", static () => Completed.Create(Line.QuestLine));
        Add(Group, "Expired", static () => ExpiredForever.Create(Line));
        Add(Group, "Main lines done", static () => MainQueslineCompleted.Create(null));
        Add(Group, "Side lines done", static () => AllSideQueslinesCompleted.Create(null));
        Add(Group, "Quest", static () => UI.Setup.Quests.Quest.Create(Line));
    }

    /// <summary>
    /// Reads the config on opening, so each of the three windows shows the count, price and rewards
    /// then set for its attempt. The empty callback ignores what the tester chooses.
    /// </summary>
    private static Match3AddMoves MovesFor(int attempt)
    {
        var rules = ConfigMatch3.Instance;
        return Match3AddMoves.Create(
            rules.GetAddMovesCountForAttempt(attempt), rules.GetAddMovesPriceForAttempt(attempt), static (_, _) => { }, rules.GetAdditionalRewardsForAttempt(attempt));
    }

    /// <summary>
    /// The result may be null, in which case no window opens. Only the rewards differ between the
    /// two callers.
    /// </summary>
    private static RewardServerMessage? Message(List<TokenReward> rewards) =>
        RewardServerMessage.Create(new RewardServerMessageToken("server_message_test_title", "server_message_test_description", "news/ilvie_question_new", rewards));
}
