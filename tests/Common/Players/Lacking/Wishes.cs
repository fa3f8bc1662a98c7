using Kernova.UI;
using Kernova.UI.Setup;
using Kernova.Utils;
using Match3;
using Match3.ECS.Listeners;
using Match3.Infrastructure;
using Match3.Windows;
using Mirel.Economy;
using Mirel.LiveOps;
using Mirel.Persistence;
using Mirel.Travel;
using UI.Setup.DailyBonusForRetention;
using UI.Setup.Match3;

namespace Common;

/// <summary>The places of the game where crystals run out.</summary>
internal static class Wishes
{
    private const int Full = 5;
    private const int Day = 24 * 60 * 60;
    private const string Wand = "craft_items/m3/wand";

    public static readonly Wish[] All = [.. OfLevels, .. OfShops, .. OfPlace];

    private static int _before;

    private static IEnumerable<Wish> OfLevels =>
    [
        new("lives", "Match3.Lives", static _ =>
        {
            SetLives(0);
            M3LevelController.StartCurrentM3Level();
        }, static () => LackingPlayer.Find("LevelLives/Whole/Go"), static () => HasLives),
        new("lives from the main bar", "Match3.Lives", static player =>
        {
            SetLives(0);
            player.Press("Lives/Visual");
        }, static () => LackingPlayer.Find("LevelLives/Whole/Go"), static () => HasLives),
        new("more moves", "Match3.Match3AddMoves", static player =>
        {
            Play(player);
            _before = Moves;
            ((IMovesListener)UIBorder.Instance!).OnNoMovesLeft();
            player.Until(static () => LackingPlayer.Find("AddMoves/Whole/Go") is not null);
        }, static () => LackingPlayer.Find("AddMoves/Whole/Go"), static () => Moves > _before),
        Booster("a rainbow", "Rainbow", BOOSTER_TYPE.BEGIN_RAINBOW_BREAKER, card: 0),
        Booster("several rainbows", "Rainbow", BOOSTER_TYPE.BEGIN_RAINBOW_BREAKER, card: 1),
        Booster("frogs", "Frogs", BOOSTER_TYPE.BEGIN_2FROGS_BREAKER, card: 0),
        new("a booster after a loss", "Match3.BoostersSuggestion", static player =>
        {
            SaveFacade.Match3.SaveBoosterUnlockState(BOOSTER_TYPE.BEGIN_RAINBOW_BREAKER);
            SetLives(2);
            Play(player);
            ((IGameCompleteListener)UIBorder.Instance!).OnGameComplete(isWin: false);
        }, static () => LackingPlayer.Find("BoostersSuggestion/Whole/Above/Buy"), static () => Boosters.GetBoosterAmount(BOOSTER_TYPE.BEGIN_RAINBOW_BREAKER) > 0),
        new("a wand", "Receive.BuyingBoosterPack", static player =>
        {
            WinUpTo(13);
            Boosters.UpdateUnlock(false);
            Play(player);
            // Scenes that were due may have given one.
            Lose(Wand);
            player.Press("Wand/Unlocked");
        }, static () => LackingPlayer.Find("Card/Buy/PriceButton"), static () => Count(Wand) > 0),
    ];

    private static IEnumerable<Wish> OfShops =>
    [
        new("a chest", "Chest.Chests", static _ => OpenChests(), static () => LackingPlayer.Find("Chest/Get/PriceButton", 2), static () => IsOpen("Chest.ChestReward")),
        new("the best chest", "Chest.Chests", static _ => OpenChests(), static () => LackingPlayer.Find("Chest/Get/PriceButton", 3), static () => IsOpen("Chest.ChestReward")),
        new("another turn of the wheel", "Match3.WheelOfFortuneSetup", static player =>
        {
            WinUpTo(5);
            LuckyWheel.SpinForFree();
            _before = SaveFacade.LuckyWheel.SpinsCounter;
            player.Step(60);
            Open(WheelOfFortuneSetup.Create());
        }, static () => LackingPlayer.Find("Wheel/Whole/Paid"), static () => SaveFacade.LuckyWheel.SpinsCounter > _before),
        new("a missed gift", "DailyBonusForRetention.DailyBonus", static _ =>
        {
            SaveFacade.DailyBonus.SetTotalDayData(3, "4", SynchronousDateTime.UtcNowTimeStamp - 3 * Day);
            DailyBonusForRetentionManager.Instance.UpdateStates();
            Open(DailyBonus.Create());
        }, static () => LackingPlayer.Find("PriceButton"), static () => DailyBonusForRetentionManager.Instance is { MissedDay: null, NextReward: { ID: "4", IsClaimReady: true } }),
    ];

    private static IEnumerable<Wish> OfPlace =>
    [
        Repair("wood for the workbench", "workbench", "First/BuyAlone/PriceButton", static () => Count("craft_items/grandfather/wood") >= 2),
        Repair("the workbench", "workbench", "BuyAll/PriceButton", static () => IsOpen("Repair.RepairProgress")),
        Repair("planks for the roof", "roof-hole", "Second/Buy/PriceButton", static () => Count("craft_items/grandfather/plank") >= 3),
        Repair("the roof", "roof-hole", "BuyAll/PriceButton", static () => IsOpen("Repair.RepairProgress")),
        new("the garland", "Repair.Repair", static _ =>
        {
            Lose(PortfolioManager.RESOURCES_ENERGY);
            BeginRepair("garland");
        }, static () => LackingPlayer.Find("BuyAll/PriceButton") ?? LackingPlayer.Find("RepairWindow/Whole/Go"), static () => IsOpen("Repair.RepairProgress")),
        new("energy for the garland", "Receive.BuyingPack", static player =>
        {
            Lose(PortfolioManager.RESOURCES_ENERGY);
            BeginRepair("garland");
            player.Press("Needs/Second/BuyAlone/PriceButton");
        }, static () => LackingPlayer.Find("Card/Buy/PriceButton", 1), static () => Count(PortfolioManager.RESOURCES_ENERGY) >= 30),
    ];

    private static int Moves => Contexts.sharedInstance.state.moves.Count;

    private static bool HasLives => PortfolioManager.Instance.LivesAmount == Full || AbilitiesManager.Instance.IsEndlessLives;

    private static bool IsOpen(string window) => InterfaceController.Instance.IsTopActiveWindow(window);

    private static int Count(string item) => PortfolioManager.Instance.ItemsCount(item);

    private static Wish Booster(string name, string place, BOOSTER_TYPE type, int card) => new(
        name,
        "Receive.BuyingBoosterPack",
        player =>
        {
            SaveFacade.Match3.SaveBoosterUnlockState(type);
            StartMatch3Command.Execute(new M3Level("2", "2"));
            player.Press(place + "/None");
        },
        () => LackingPlayer.Find("Card/Buy/PriceButton", card),
        () => Game.Current.Scenes.Find<SectionMatch3StartLocal>()?.GetActiveBoosters().Contains(type) == true);

    private static Wish Repair(string name, string thing, string button, Func<bool> isFulfilled) =>
        new(name, "Repair.Repair", _ => BeginRepair(thing), () => LackingPlayer.Find(button), isFulfilled);

    private static void BeginRepair(string name)
    {
        var thing = ObjectScene.CurrentLocation!.Objects.FindByName("objects/grandfather/" + name)!;
        thing.ChangeState("start");
        thing.ChangeState("repair");
    }

    private static void Open(AbstractSetup window) => InterfaceController.Instance.ShowWindow(window);

    private static void OpenChests() => Open(UI.Setup.Chest.Chests.Create());

    private static void Play(LackingPlayer player)
    {
        StartMatch3Command.Execute(new M3Level("2", "2").SetShouldSkipLevelDescription(true));
        player.Until(static () => UIBorder.IsGameStarted && !ObjectScene.IsSceneLoading);
    }

    private static void WinUpTo(int level)
    {
        for (int number = 1; number <= level; number++)
            M3Level.CompleteM3Level($"{number}");
    }

    private static void Lose(string item) => PortfolioManager.Instance.RemoveItemFromInventory(item, Count(item));

    private static void SetLives(int count)
    {
        PortfolioManager.Instance.SetLives(count);
        PortfolioManager.Instance.LifeRestoreTime = SynchronousDateTime.UtcNowTimeStamp + 1000;
    }
}
