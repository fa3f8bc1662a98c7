/*
 * Registers the game's own windows with TestWindows, so that testers can open them from the
 * cheats. Add is the entry point and runs one method per theme; each hands over a group, a name
 * and a factory. The factories run only when a tester opens the window, so registering needs no
 * level, quest line or config. A pair of group and name that TestWindows already holds is
 * replaced, which is how many entries here take over from the ones it registers itself. Most
 * callbacks are null or empty, but some quest line questions run real commands.
 */
using ServerMessages;
using UI.Setup.Changes;
using UI.Setup.Choice;
using UI.Setup.Craft;
using UI.Setup.Error;
using UI.Setup.Info;
using UI.Setup.Match3;
using UI.Setup.Message;
using UI.Setup.Migration;
using UI.Setup.Questline;
using UI.Setup.Receive;
using UI.Setup.Repair;
using UI.Setup.ServerMessage;
using UI.Setup.Support;
using UI.Setup.Tweak;

namespace Mirel.Debuggers;

/// <summary>The windows of the game's heart, for testers.</summary>
public static class GameTestWindows
{
    private const string Plank = "craft_items/grandfather/plank";

    private static TokenPriceCurrency Price => new("resources/real", 15, TokenPriceCurrency.PriceType.resource);

    /// <summary>One that the player is in, as long as there is any.</summary>
    private static GlobalQuestLine Line => GlobalQuestManager.Instance.QuestLines.MinBy(static questLine => !questLine.IsActive)!;

    /// <summary>The same of those that can run out of time.</summary>
    private static GlobalQuestLine Timed => GlobalQuestManager.Instance.QuestLines
        .Where(static questLine => questLine.QuestLine.Messages?.Expire is not null).MinBy(static questLine => !questLine.IsActive)!;

    /// <summary>Not all have a last word.</summary>
    private static JConfigGlobalQuestLine Praised => GlobalQuestManager.Instance.QuestLines
        .Where(static questLine => questLine.QuestLine.Messages?.Complete is not null).MinBy(static questLine => !questLine.IsActive)!.QuestLine;

    /// <summary>
    /// The first TestWindows.Add call makes that class's static constructor run first, so its own
    /// entries exist before these replace them. Calling this twice leaves one entry for each name.
    /// The order of the five calls affects only where new names are appended, as all the groups
    /// used here are known by then.
    /// </summary>
    public static void Add()
    {
        AddLevelWindows();
        AddMessages();
        AddShop();
        AddQuestions();
        AddStory();
    }

    private static void AddLevelWindows()
    {
        const string Group = "In a level";
        // With isInLevel the cheats section shows an error text instead of opening the window
        // outside a match-3 level.
        TestWindows.Add(Group, "Pause", static () => Match3Pause.Create(), isInLevel: true);
        TestWindows.Add(
            Group, "Suggested booster", static () => BoostersSuggestion.Create(ObjectScene.CurrentM3Level?.Config, static _ => { }), isInLevel: true);
        // Attempts count from 0, so "1st" is attempt 0. Each lambda captures the attempt of its
        // own round, which is why it can't be static.
        foreach (var (attempt, name) in new[] { (0, "Extra moves, 1st"), (1, "Extra moves, 2nd"), (2, "Extra moves, 3rd") })
            TestWindows.Add(Group, name, () => MovesFor(attempt), isInLevel: true);
        TestWindows.Add(Group, "Lives", static () => Lives.Create(null));
        TestWindows.Add(Group, "Last life lost", static () => Lives.CreateOnLoseOutOfLives("3"));
        TestWindows.Add(Group, "Not enough stars", static () => Info.Create(null, isNotEnoughStars: true));
        // Has the same group and name as an entry in TestWindows, so this reward message is shown
        // instead of the LevelsEnded setup there.
        TestWindows.Add(Group, "Levels ended", static () => RewardServerMessage.Create(new("levels_ended_header", "levels_ended_description", "person/ilvie", null)));
        // The answer is only logged; no level is won or lost by it.
        TestWindows.Add(Group, "A level, won?", static () => M3FakeChoise.Create(static isWon => Log.Info(isWon ? "Won" : "Lost")));
    }

    private static void AddMessages()
    {
        const string Group = "Messages";
        TestWindows.Add(Group, "From the team", static () => Message([]));
        TestWindows.Add(Group, "From the team, gifts", static () => Message(TestWindows.Rewards));
        TestWindows.Add(Group, "Level up", static () => Levelup.Create(3, "3"));
        TestWindows.Add(Group, "Energy", static () => EnergyGameLoopInfo.Create(null));
        TestWindows.Add(Group, "Coins", static () => CoinsInfo.Create(null));
        TestWindows.Add(Group, "Rewards", static () => RewardItemList.Create(TestWindows.Rewards, static () => { }));
        TestWindows.Add(Group, "New look", static () => Reskin.Create());
        TestWindows.Add(Group, "Other names", static () => RemapDetails.Create());
        // Without the mapping config, or without a message in it, the factory returns null and no
        // window opens.
        TestWindows.Add(Group, "Other things", static () =>
            ConfigManager.GetConfig<JConfigItemsMapping>(JConfigItemsMapping.CONFIG_NAME)?.Message is { } message
                ? RemapResources.Create(message)
                : null);
        TestWindows.Add(Group, "Moved here", static () => Migration.Create(
            new() { Title = "adv_campaign_test_title", Text = "adv_campaign_test_text", Btn = "adv_campaign_test_button", Reward = 50 }, null));
        TestWindows.Add(Group, "Renewed save", static () => UpgradeSave.Create(null));
        TestWindows.Add(Group, "Settings", static () => UI.Setup.Tweak.Settings.Create());
        TestWindows.Add(Group, "Languages", static () => LanguageSelection.Create());
        // A second group within this method: it gets a heading of its own in the cheats window.
        const string Errors = "Errors";
        TestWindows.Add(Errors, "No internet", static () => NoInternet.Create(null, "error.no_connection_message", "error.no_connection_title"));
        TestWindows.Add(Errors, "Slow connection", static () => SlowConnection.Create(null));
        TestWindows.Add(Errors, "Wrong answer", static () => WrongServerResponse.Create(null, null));
        TestWindows.Add(Errors, "Page not opened", static () => PageNotOpened.Create("https://example.com/"));
        TestWindows.Add(Errors, "Download failed", static () => DownloadFailed.Create(null));
        TestWindows.Add(Errors, "Too heavy", static () => ObjectClickErrorMessage.Create(new("objects.boulders", "objects.boulders.heavy"), null));
        TestWindows.Add(Errors, "Level broken", static () => LevelBroken.Create(null));
        TestWindows.Add(Errors, "Save damaged", static () => SaveDamaged.Create("data/save.db", null));
        TestWindows.Add(Errors, "Save not opened", static () => SaveNotOpened.Create(null));
        TestWindows.Add(Errors, "Save not written", static () => SaveNotWritten.Create(null));
        TestWindows.Add(Errors, "Disk full", static () => NotEnoughDiskSpace.Create(null));
        TestWindows.Add(Errors, "Little memory", static () => LowRamAlert.Create(null));
        TestWindows.Add(Errors, "Cut-off start", static () => SupportOnLoad.Create(null));
    }

    private static void AddShop()
    {
        const string Group = "Shop";
        TestWindows.Add(Group, "Confirm purchase", static () => BuyRequiredCraftObjects.Create(3, 99999, "Волшебная палочка", null));
        TestWindows.Add(Group, "Buy a thing", static () => ConfirmPurchase.Create(Plank, 2, 160, null));
        TestWindows.Add(
            Group, "Bought", static () => PurchasedItemList.Create([new("resources/real", 120), new("craft_items/m3/rainbow", 2)], static () => { }));
        TestWindows.Add(Group, "No coins", static () => NotEnoughCoins.Create(null));
        TestWindows.Add(Group, "No crystals", static () => NotEnoughCrystals.Create(null));
        TestWindows.Add(Group, "No crystals to buy", static () => NotEnoughCrystalsToBuy.Create(null));
        // Price is a property, so each opening makes a new price of 15.
        TestWindows.Add(Group, "Quicker craft", static () => CraftSpeedupConfirm.Create(Price, null));
        TestWindows.Add(Group, "Quicker repair", static () => RepairSpeedup.Create(Price, null));
        TestWindows.Add(Group, "Buy all for a repair", static () => BuyAllConfirm.Create(false, null));
    }

    private static void AddQuestions()
    {
        const string Group = "Questions";
        TestWindows.Add(Group, "Quit", static () => ConfirmExit.Create(null));
        TestWindows.Add(Group, "Update", static () => ConfirmUpdate.Create(null));
        TestWindows.Add(Group, "Update, forced", static () => HardUpdate.Create(null));
        TestWindows.Add(Group, "Start again", static () => NeedRestartSetup.Create(null));
        TestWindows.Add(Group, "Yes or no", static () => SimpleChoice.CreateYesNO("settings.title", "mobile.app.exit.alert", null));
        TestWindows.Add(Group, "Player's name", static () => new Match3EnterName());
    }

    private static void AddStory()
    {
        const string Group = "Quest lines";
        // Line sorts by !IsActive, and false comes before true: the first active quest line wins,
        // and without an active one the first of all is taken. So this opens even when the player
        // is in no quest line, as long as the game has any.
        TestWindows.Add(Group, "Start", static () => Start.Create(Line));
        TestWindows.Add(Group, "Progress", static () => Progress.Create(Line));
        // Finish and Completed need a closing message, hence Praised, which passes over the lines
        // without one. At least one line must have a Complete message, because the result is
        // dereferenced right away.
        TestWindows.Add(Group, "Finish", static () => Finish.Create(Praised));
        TestWindows.Add(Group, "Completed", static () => Completed.Create(Praised));
        TestWindows.Add(Group, "Expired", static () => ExpiredForever.Create(Line));
        // Timed may fall back to a line that isn't active, so a yes prolongs it, by one day, only
        // if it is active at that moment. Timed is looked up again for each use: for the window,
        // for the check and for the command's name.
        TestWindows.Add(Group, "A day more?", static () => ExpiredChoice.Create(Timed, static isSure => Do(isSure && Timed.IsActive, static () => new ForceProlongQuestlineCommand(Timed.Name, daysCount: 1).Execute())));
        // A yes really completes the quest line. The question's text comes from the line found on
        // opening, the command's name from a new lookup after the answer.
        TestWindows.Add(Group, "End it now?", static () => Ask(Line, static () => new ForceCompleteQuestlineCommand(Line.Name).Execute()));
        // A daily quest line must exist when this is opened, since Ask reads its title at once. A
        // yes sets its duration to 0.
        TestWindows.Add(Group, "Daily quest over?", static () => Ask(DailyQuestLine.Instance!, static () => DailyQuestLine.Instance!.SetQuestDuration(0)));
        TestWindows.Add(Group, "Main lines done", static () => MainQueslineCompleted.Create(null));
        TestWindows.Add(Group, "Side lines done", static () => AllSideQueslinesCompleted.Create(null));
        TestWindows.Add(Group, "Quest", static () => UI.Setup.Quests.Quest.Create(Line));
    }

    /// <summary>
    /// Asks with the quest line's own title and description, an absent description becoming an
    /// empty text. Only the answer YES runs onYes; with any other the window closes without effect
    /// on the quest line.
    /// </summary>
    private static SimpleChoice Ask(GlobalQuestLine questLine, Action onYes) => SimpleChoice.CreateYesNO(
        questLine.QuestLine.Title, questLine.QuestLine.Description ?? "", answer => Do(answer == SimpleChoice.YES, onYes));

    /// <summary>
    /// Lets the lambdas above run an action on a condition and still be single expressions.
    /// </summary>
    private static void Do(bool isSure, Action action)
    {
        if (isSure)
            action();
    }

    /// <summary>
    /// Count, price and extra rewards are read from the match-3 config for the same attempt, when
    /// the window is opened, so they show the values in force then. The callback is empty: nothing
    /// here reacts to the choice.
    /// </summary>
    private static Match3AddMoves MovesFor(int attempt)
    {
        var rules = ConfigMatch3.Instance;
        return Match3AddMoves.Create(
            rules.GetAddMovesCountForAttempt(attempt), rules.GetAddMovesPriceForAttempt(attempt),
            static (_, _) => { }, rules.GetAdditionalRewardsForAttempt(attempt));
    }

    /// <summary>
    /// Shared by the message with gifts and the one without, which passes an empty list. It may
    /// return null, and then no window opens.
    /// </summary>
    private static RewardServerMessage? Message(List<TokenReward> rewards) =>
        RewardServerMessage.Create(
            new RewardServerMessageToken("server_message_test_title", "server_message_test_description", "icons/gift", rewards));
}
