using Kernova.UI;
using Match3;
using Match3.Infrastructure;
using Mirel.Config;
using Mirel.Crafting;
using Mirel.Debuggers;
using Mirel.Economy;
using Mirel.Location;
using Mirel.Location.Config;
using Mirel.Quests;
using Mirel.Travel;

namespace Common;

/// <summary>Something that can be begun in a place, again and again.</summary>
/// <param name="Begin">False when it can't be begun now.</param>
internal sealed record Beginning(string Kind, string Name, Func<HalfwayPlayer, bool> Begin)
{
    private const int Plenty = 1000;

    /// <summary>Levels have buttons for these.</summary>
    public static readonly BOOSTER_TYPE[] Boosters =
        [BOOSTER_TYPE.SINGLE_BREAKER, BOOSTER_TYPE.BEGIN_RAINBOW_BREAKER, BOOSTER_TYPE.BEGIN_BOMB_ROCKET_BREAKER, BOOSTER_TYPE.BEGIN_2FROGS_BREAKER];

    /// <summary>Windows that are filled at random or by the player, or give something when they close.</summary>
    private static readonly string[] Made = ["Ask for lives", "Send lives", "Letters", "Gifts", "End it now?", "Player's name"];

    /// <summary>It opens one each time.</summary>
    public bool HasWindow { get; init; }

    /// <summary>A quest goes on as it is begun: the second time is another one.</summary>
    public bool IsAlwaysTheSame { get; init; } = true;

    /// <summary>Things in each of their states, windows, buttons of the main bar, the cauldron, the story, levels and journeys.</summary>
    public static Beginning[] FindAll() =>
    [
        .. from thing in ObjectScene.CurrentLocation!.Objects
           where thing is { IsAvatar: false, Config.HasStates: true }
           from state in thing.Config!.States
           where state.Value.Click is not null || state.Value.Script is not null
           group (thing.Identifier, state.Key) by (Kind: KindOf(state.Value, thing.Config!), Name: $"{thing.ShortName}, {state.Key}", State: state.Key) into alike
           // Encores are other levels each time.
           select new Beginning(alike.Key.Kind, alike.Key.Name, _ => Use(alike.First())) { IsAlwaysTheSame = alike.Key.State != "encore" },
        .. TestWindows.All.Where(static window => !window.IsInLevel).Select(static window => new Beginning("window", $"window {window.Name}", _ => Open(window))
           {
               HasWindow = true, IsAlwaysTheSame = !Made.Contains(window.Name),
           }),
        .. ScreenButtons.All.Where(static button => button.IsNamed("MainBar") && button.IsInReach).Select(static button => button.Owner.Path)
            // News have gifts only once.
            .Select(static path => new Beginning("button", $"button {path}", _ => Press(path)) { IsAlwaysTheSame = !path.Contains("/News/") }),
        new("cauldron", "cauldron", static _ => Do(static () => LocationCraftAnimationProcessor.Instance.ShowAnimated(null))) { HasWindow = true },
        new("story", "next quest", static _ => FinishQuest()) { IsAlwaysTheSame = false },
        new("level", "next level", static _ => Do(static () => M3LevelController.StartCurrentM3Level())) { IsAlwaysTheSame = false },
        new("journey", "journey", static player => Do(() => LoadLocationCommand.CreateAndExecute(player.FindOtherPlace()))) { IsAlwaysTheSame = false },
    ];

    /// <summary>Whatever a place asks for is there.</summary>
    public static void FillBag()
    {
        Keep(PortfolioManager.RESOURCES_ENERGY);
        Keep(PortfolioManager.RESOURCES_CRYSTAL);
        Keep(PortfolioManager.RESOURCES_COIN);
        string place = ObjectScene.GetCurrentQuestlineName()!.Replace(ObjectScene.QuestlineFolder, "");
        foreach (var part in BalanceManager.Instance.GetQuestLineRecipes(place)?.Values.SelectMany(static recipe => recipe.Components) ?? [])
            Keep(part.Item);
        var states = ObjectScene.CurrentLocation!.Objects.SelectMany(static thing => (IEnumerable<TokenState>?)thing.Config?.States.Values ?? []);
        foreach (var price in states.SelectMany(static state => state.Click?.ItemNeededList ?? []))
            Keep(price.Item);
        foreach (var booster in Boosters)
            Keep(Match3.Infrastructure.Boosters.GetBoosterConfigPath(booster));

        static void Keep(string? item)
        {
            if (!string.IsNullOrEmpty(item) && PortfolioManager.Instance.ItemsCount(item) is var count and < Plenty)
                PortfolioManager.Instance.AddItemWithoutDrop(item, Plenty - count, ItemTypeEnum.GRIND);
        }
    }

    /// <summary>Whether it opens a window, asks for a level, or has neither.</summary>
    private static string KindOf(TokenState state, JConfigLocationObject kind) =>
        $"thing {(state.Script ?? (state.Click?.State is { } next ? kind.GetStateToken(next).Script : null))?.Type}";

    private static bool Use((string Id, string State) wanted)
    {
        if (ObjectScene.CurrentLocation!.Objects.FindById(wanted.Id) is not { IsDestroyed: false } thing)
            return false;
        if (thing.StateName != wanted.State)
            thing.ChangeState(wanted.State);
        if (thing.IsInteractive)
            thing.StartInteraction(null);
        return true;
    }

    /// <summary>Much has been done before: there may be nothing left to show.</summary>
    private static bool Open(TestWindow window)
    {
        try
        {
            window.Show();
            return true;
        }
        catch (Exception e) when (e is ArgumentException or InvalidOperationException or NullReferenceException)
        {
            return false;
        }
    }

    private static bool Press(string path)
    {
        var button = ScreenButtons.All.FirstOrDefault(button => button.Owner.Path == path && button.IsInReach);
        button?.Press();
        return button is not null;
    }

    private static bool FinishQuest()
    {
        if (GlobalQuestManager.Instance.GetActiveQuest() is not { } quest)
            return false;
        quest.Finish();
        return true;
    }

    private static bool Do(Action begin)
    {
        begin();
        return true;
    }
}
