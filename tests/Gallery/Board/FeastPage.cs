/*
 * Opens the windows around a level on their own, with made-up targets, goods and rewards behind
 * them. Fill starts the services, the language, the world and the interface in this order, shows a
 * button for each entry of Kinds, and has Prepare fill in the state the windows read. OnStart then
 * applies the options from the command line. What the windows report back is only printed, so the
 * console shows whether an answer came once or twice.
 */
using Kernova.Localizations;
using Kernova.UI;
using Match3;
using Match3.ECS.Extensions;
using Match3.Hud;
using Match3.Infrastructure;
using Match3.Windows;
using Mirel.App;
using Mirel.Audio;
using Mirel.Config;
using Mirel.Economy;
using Mirel.Location;
using Mirel.Persistence;
using UI.Setup.Match3;

namespace Gallery;

/// <summary>
/// The windows around a level, with a button for each. Open them twice in a row, leave them by Escape and in the middle of
/// their animations, click everything twice: no reward may come twice, and no window may stay.
/// "--open Win" presses a button, "--language German" chooses a language, "--pig" has a piggy bank, "--lives 1" so many lives.
/// </summary>
internal sealed class FeastPage : Component
{
    /// <summary>
    /// The entries are functions, so a window is created when its button is pressed and finds the
    /// services running. The keys are also the names that "--open" looks for.
    /// </summary>
    internal static readonly Dictionary<string, Action> Kinds = new()
    {
        ["Start"] = static () => Open(Match3Start.Create(Level, Tell, [BOOSTER_TYPE.BEGIN_RAINBOW_BREAKER], isLoseWindow: false)),
        ["Lost"] = static () => Open(Match3Start.Create(Level, Tell, null, isLoseWindow: true)),
        ["Win"] = static () => Win(10, 0),
        ["Great win"] = static () => Win(87, 5),
        ["Second of three"] = static () =>
        {
            // Has to be in place before the window is created. The page doesn't take it back, so a
            // later "Win" can meet it too.
            LevelNeighbours.Stages = new StandIn();
            Win(10, 5);
        },
        ["More moves"] = static () => Open(Match3AddMoves.Create(5, 100, Tell, null)),
        ["With boosters"] = static () => Open(
            Match3AddMoves.Create(5, 1150, Tell, [new("craft_items/m3/ingame_bomb", 1), new("craft_items/m3/ingame_frog", 2)])),
        ["Pause"] = static () => Open(Match3Pause.Create()),
        ["Lives"] = static () => Open(Lives.Create(static () => Console.WriteLine("Lives: closed"))),
        ["Suggestion"] = static () => Open(BoostersSuggestion.Create(Level.Config, static booster => Console.WriteLine($"Suggestion: {booster}"))),
        ["Info"] = static () => Open(Info.Create(null, isNotEnoughStars: false)),
        ["Button"] = static () => Open(ButtonTutorial.Create(static () => Console.WriteLine("Button: pressed"))),
        ["Darkness"] = static () => Game.Current.Scenes.Find<HelpFaderInterface>()!.BlackScreen(),
    };

    /// <summary>
    /// Made at the first use and then kept, so all windows are given the same level object.
    /// </summary>
    private static M3Level Level => field ??= new M3Level("10", "27");

    public static void Fill(Game game)
    {
        PageFolder.Use("feast");
        GameServices.Start();
        Localization.Instance.SetLanguage(Option("--language") ?? "English");
        Assets.Get<SceneObject>("gallery/world")!.Copy().Add<FeastPage>();
        GameInterface.Start();
        WindowButtons.Show(Kinds);
        Prepare();
    }

    protected override void OnStart()
    {
        // Lives come first, so that a window opened by the next option already finds the chosen
        // number.
        if (Option("--lives") is { } lives)
            PortfolioManager.Instance.SetLives(int.Parse(lives));
        if (Option("--open") is { } name)
            Kinds.Named(name)();
    }

    internal static void Prepare()
    {
        // Two targets are still short of their amount, 21 of 24 and 7 of 8, and the third is
        // complete with 20 of 20, so a window meets both cases.
        Collect(Target.GEM, 21, 24, ElementColor.Nature);
        Collect(Target.BOX, 7, 8, null);
        Collect(Target.GEM, 20, 20, ElementColor.Love);
        PortfolioManager.Instance.AddItem("resources/real", 240, ItemTypeEnum.GRIND, isNeedDrop: false);
        PortfolioManager.Instance.AddItem("craft_items/m3/rainbow", 3, ItemTypeEnum.GRIND, isNeedDrop: false);
        // The second booster unlocks when the window opens for the first time.
        ConfigMatch3.Instance.BoosterUnlockActivationEvents = new() { [BOOSTER_TYPE.BEGIN_BOMB_ROCKET_BREAKER] = [] };
        Boosters.UpdateUnlock(isDebug: false);
        // Only these two are stored as unlocked. BEGIN_BOMB_ROCKET_BREAKER is left out, so that
        // its unlocking is still to come.
        SaveFacade.Match3.SaveBoosterUnlockState(BOOSTER_TYPE.BEGIN_RAINBOW_BREAKER);
        SaveFacade.Match3.SaveBoosterUnlockState(BOOSTER_TYPE.BEGIN_2FROGS_BREAKER);
        LevelNeighbours.Bonuses = new LevelBonuses();
        // What follows is for the piggy bank alone. Preparations that every window needs belong
        // above this line.
        if (!CommandLine.Has("--pig"))
            return;
        UIPiggyBankPanelController.Instance.OnUnlocked(withAnimation: false);
        UIPiggyBankPanelController.Instance.AddCoins(12, default, showPig: true);
    }

    private static void Collect(Target type, int collected, int amount, ElementColor? color)
    {
        var state = Contexts.sharedInstance.state;
        // The order is the number of targets that exist so far, so each new one goes behind the
        // others: 0, 1, 2 when the state starts empty.
        var target = state.CreateTarget(type, 0, Match3.ECS.Components.ItemLayer.Middle, amount, order: state.GetTargetsSortedByPriority().Length);
        target.ReplaceCounter(collected);
        // A target without a color, such as the boxes, gets no color component at all, rather than
        // an empty one.
        if (color is { } gem)
            target.AddColor(gem);
    }

    private static string? Option(string name) => CommandLine.Value(name);

    private static void Open(UI.Setup.AbstractWindow setup) => InterfaceController.Instance.ShowWindow(setup);

    /// <summary>As a level does it: the rewards are the player's before anything shows.</summary>
    private static void Win(int crystals, int energy)
    {
        PortfolioManager.Instance.AddItemWithoutDrop("resources/real", crystals, ItemTypeEnum.PRIZE);
        // A plain "Win" comes here with 0, so this call is also made when there is no energy to
        // give.
        PortfolioManager.Instance.AddItemWithoutDrop("resources/energy", energy, ItemTypeEnum.PRIZE);
        AudioManager.PlaySound(SoundEnum.Win);
        Open(Match3Win.Create(crystals, energy, static () => Console.WriteLine("Win: the player goes on"), showStageUpAnimation: true));
    }

    /// <summary>
    /// Two methods share this name, and the type of the callback picks the right one: the start
    /// window passes boosters, the window for more moves a bool. No boosters may arrive as null,
    /// which prints as nothing.
    /// </summary>
    private static void Tell(bool isYes, BOOSTER_TYPE[]? boosters) => Console.WriteLine($"Start: {isYes}, {string.Join(" ", boosters ?? [])}");

    private static void Tell(bool isYes, bool hadBonuses) => Console.WriteLine($"More moves: {isYes}, bonuses at stake: {hadBonuses}");

    /// <summary>An object of which one level out of three is won, and the task that asks for it.</summary>
    private sealed class StandIn : ILevelStages, IStageTask
    {
        /// <summary>
        /// Listeners are dropped, because this task never completes and so has nobody to tell.
        /// </summary>
        public event Action Completed { add { } remove { } }

        public MultitaskSession CurrentSession
        {
            get
            {
                // Each read makes a new session at stage 1 of 3. Progress made on one is not seen
                // in the next, and two reads don't give the same object.
                var session = new MultitaskSession(new TokenCachedMultitaskSession { Stage = 1, TotalStages = 3 });
                session.SetTask(this);
                return session;
            }
        }

        public int? Id => 1;

        public string Title => "Mend the old well";

        public TokenLibObject Icon { get; } = new("place/well", "");

        public LocationObject? Target => null;
    }
}
