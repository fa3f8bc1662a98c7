using System.Text.RegularExpressions;
using Kernova.UI;
using Kernova.Utils;
using Mirel.Economy;
using Mirel.Persistence;
using Mirel.Shop;
using Mirel.Travel;
using Mirel.Tutorial;
using Offers;
using UI;

namespace Common;

/// <summary>
/// Wants something, has too few crystals for it, and gets them in one way. Then the window that asked for them must be there again, and
/// give what it promises for what it says.
/// </summary>
public sealed partial class LackingPlayer : IDisposable
{
    private const int Patience = 6000;

    /// <summary>In frames. By then the next window has come.</summary>
    private const int TimeForWindow = 200;

    private const int MostPurchases = 12;

    /// <summary>How the player goes on from the windows between.</summary>
    private static readonly (string Window, string Button)[] Steps =
    [
        ("Error.NotEnoughCrystals", "TextButton"), ("Error.NotEnoughCrystalsToBuy", "TextButton"),
        ("Choice.LocalPayment", "Yes"), ("Choice.ConfirmPurchase", "Yes"), ("Chest.ConfirmPurchase", "Yes"),
        ("Craft.BuyRequiredCraftObjects", "Yes"), ("Repair.BuyAllConfirm", "Yes"), ("Questline.ProlongExpiredChoice", "Yes"),
        ("Message.RewardItemList", "Take"), ("Receive.PurchasedItemList", "Take"), ("Ability.AbilityAlertSetup", "Ok"),
        ("DailyBonusFromOffer.DailyOfferReceived", "Ok"),
    ];

    private static readonly string[] Banks = ["Receive.Bank", "Receive.BankWithBonus"];

    private readonly FastGame _game = new();
    private readonly List<string> _faults = [];
    private readonly List<string> _trail = [];
    private readonly PressWatch _watch;

    public LackingPlayer()
    {
        _game.Failed += _faults.Add;
        _watch = new PressWatch(() => Step());
    }

    public static IEnumerable<string> WishNames => Wishes.All.Select(static wish => wish.Name);

    public static IEnumerable<string> WayNames => Way.All.Select(static way => way.Name);

    private static int Crystals => PortfolioManager.Instance.CrystalsCount;

    /// <summary>The windows and buttons on the way.</summary>
    public string Trail => string.Join(", ", _trail);

    public void Dispose() => _game.Dispose();

    /// <returns>What has gone wrong; null when all went well.</returns>
    public string? Play(string wishName, string wayName)
    {
        var (wish, way) = (Array.Find(Wishes.All, wish => wish.Name == wishName)!, Array.Find(Way.All, way => way.Name == wayName)!);
        EnterPlace();
        SetCrystals(0);
        if (way.Offer is { } offer)
            OffersModel.Instance.GetOffer(offer)!.Start();
        wish.Begin(this);
        Step(TimeForWindow);
        if (!IsOpen(wish.Window) || wish.Button() is not { } button)
            return Tell("It can't be wished for");
        int price = PriceOn(button);
        SetCrystals(way.Purse(price));
        Step(TimeForWindow);
        string? fault = Fulfil(wish, way, price);
        return fault ?? _faults.FirstOrDefault();
    }

    internal void Step(int frames = 1) => _game.Step(frames);

    internal void Until(Func<bool> condition)
    {
        for (int frame = 0; frame < Patience && !condition(); frame++)
            Step();
    }

    internal static Button? Find(string name, int number = 0) =>
        Game.Current.Scenes.FindAll<Button>().Where(button => button.IsNamed(name) && button.Owner.ActiveInTree && button.IsInReach).ElementAtOrDefault(number);

    internal void Press(string name, int number = 0)
    {
        Until(() => Find(name, number) is not null);
        Press(Find(name, number));
    }

    internal static void SetCrystals(int count)
    {
        PortfolioManager.Instance.SpendResource(PortfolioManager.RESOURCES_CRYSTAL, Crystals);
        if (count > 0)
            PortfolioManager.Instance.AddItemWithoutDrop(PortfolioManager.RESOURCES_CRYSTAL, count, ItemTypeEnum.GRIND);
    }

    private static bool IsOpen(string window) => InterfaceController.Instance.IsTopActiveWindow(window);

    private static int PriceOn(Button button) => button.Owner.GetAllInChildren<Text>()
        .Select(static text => Number().Match(Markup().Replace(text.Value, "")).Value)
        .Where(static number => number.Length > 0)
        .Select(static number => int.Parse(string.Concat(number.Where(char.IsDigit))))
        .LastOrDefault();

    private string? Fulfil(Wish wish, Way way, int price)
    {
        if (way.IsGift)
        {
            PortfolioManager.Instance.AddItemWithDrop(PortfolioManager.RESOURCES_CRYSTAL, price, ItemTypeEnum.GRIND);
            Step(TimeForWindow);
        }
        else if (way.IsByCounter)
        {
            Press("Crystals/Visual");
            GoOn(way);
        }
        bool isFirst = true;
        for (int purchases = 0; purchases < MostPurchases; purchases++)
        {
            // Some lots have it in them. Whoever is still asked to pay for it could do so.
            if (wish.IsFulfilled())
                return IsOpen(wish.Window) && wish.Button() is { } left && !_watch.DoesSomething(left) ? Tell($"{left.Owner.Path} does nothing") : null;
            if (!IsOpen(wish.Window))
                return Tell("The window that asked for crystals is gone");
            if (wish.Button() is not { } button)
                return Tell("Its button is gone");
            int before = Crystals;
            if (before >= price && PriceOn(button) is var now and > 0 && now != price)
                return Tell($"It costs {now} now, not {price}");
            Press(button);
            GoOn(way, isFirst);
            isFirst = false;
            if (before < price)
                continue;
            return !wish.IsFulfilled() ? Tell("It was paid for, or not, and isn't there")
                // The wheel may give some back.
                : before - Crystals > price ? Tell($"{before - Crystals} crystals were taken for {price}")
                : null;
        }
        return Tell("There are never enough crystals");
    }

    /// <summary>Through all windows between, up to one where the player has a choice.</summary>
    private void GoOn(Way way, bool isFirst = false)
    {
        (bool saysNo, bool leaves) = (isFirst && way.SaysNoFirst, isFirst && way.LeavesBankFirst);
        for (int calm = 0; calm < 2; calm++)
        {
            Step(TimeForWindow / 2);
            if (Array.Exists(Banks, IsOpen))
            {
                if (leaves)
                    Press("Close");
                else
                    BankPurchase.Start(BankConfig.Bank.Real[way.Lot]);
                leaves = false;
            }
            else if (Array.Find(Steps, static step => IsOpen(step.Window)) is { Window: not null } step)
            {
                bool isRefused = saysNo && step.Window.StartsWith("Error.");
                Press(isRefused ? "Close" : step.Button);
                saysNo &= !isRefused;
            }
            else
            {
                continue;
            }
            calm = -1;
        }
    }

    private void Press(Button? button)
    {
        if (button is null)
            return;
        _trail.Add(button.Owner.Path.Replace("Interface/Canvas/", ""));
        _game.Drag(button.ScreenPlace, button.ScreenPlace);
        Step();
    }

    private string Tell(string fault) =>
        $"{fault}. Crystals: {Crystals}; buttons: {string.Join(", ", ScreenButtons.All.Where(static button => button.IsInReach).Select(static button => button.Owner.Path))}";

    /// <summary>As somebody who has been here before.</summary>
    private void EnterPlace()
    {
        SceneEvent.StartLoad.AddListener(static place => SaveFacade.Locations.GetOrCreateLocation(place).VarsMap["intro"] = 1);
        Until(static () =>
        {
            (Find("Skip") ?? Find("Start"))?.Press();
            return GameState.IsReady && !ObjectScene.IsSceneLoading;
        });
        foreach (string tutorial in TutorialsManager.Instance.TutorialsConfig!.Tutorials)
            SaveFacade.Tutorials.SetTutorialPassed("tutorials/" + tutorial);
        SaveFacade.Tutorials.SetTutorialPassed("1");
        TutorialsManager.Instance.BreakCurrent();
        Step(TimeForWindow);
    }

    [GeneratedRegex(@"\d([\s.,]?\d)*")]
    private static partial Regex Number();

    [GeneratedRegex("<[^>]*>")]
    private static partial Regex Markup();
}
