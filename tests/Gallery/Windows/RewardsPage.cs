using Kernova.Localizations;
using Kernova.UI;
using Kernova.Utils;
using Mirel.App;
using Mirel.Economy;
using ServerMessages;
using UI.Setup;
using UI.Setup.Info;
using UI.Setup.Message;
using UI.Setup.Receive;
using UI.Setup.ServerMessage;

namespace Gallery;

/// <summary>
/// The counters of the main bar, and everything that fills and empties them. "Prizes" gives five kinds of rewards, which
/// fly out when the window closes; closing it at once, twice or by Escape must leave every counter right.
/// "--open Prizes" presses a button, "--language German" chooses a language.
/// </summary>
internal sealed class RewardsPage : Component
{
    private static readonly List<TokenReward> Prizes =
    [
        new("resources/real", 70), new("resources/energy", 12), new("resources/one_life", 1), new("craft_items/m3/bomb", 2), new("resources/endless_lives", 7200),
    ];

    private static readonly Dictionary<string, Action> Kinds = new()
    {
        ["Prizes"] = static () => Give(Prizes, PrizesWindow.Open),
        ["List"] = static () => Give(Prizes[..3], static prizes => Open(RewardItemList.Create(prizes, static () => { }))),
        ["Crystals fly"] = static () => Give(Prizes[..1], static prizes => Open(FlyingReward.Create(prizes, null))),
        ["Buy energy"] = static () => PortfolioManager.Instance.PurchaseForCrystals("resources/energy", 5, 10, showRewardWindow: true),
        ["Spend energy"] = static () => PortfolioManager.Instance.RemoveItemFromInventory("resources/energy", 3),
        ["Lose a life"] = static () => PortfolioManager.Instance.SpendLife(),
        ["A life is back"] = static () => PortfolioManager.Instance.LifeRestoreTime = SynchronousDateTime.UtcNowTimeStamp - 1,
        ["Level up"] = LevelUp,
        ["Message"] = static () => Open(RewardServerMessage.Create(new RewardServerMessageToken("mobile.window.reward.received.title", "changes.reskin.text", null, Prizes[..2]))),
        ["Offer with a coin"] = static () => InterfaceController.Instance.ShowUIButton(UI.Setup.MainUI.ItemOfferButton.Create(), isShow: true),
        ["Energy"] = static () => Open(EnergyGameLoopInfo.Create(null)),
        ["Coins"] = static () => Open(CoinsInfo.Create(null)),
    };

    public static void Fill(Game game)
    {
        PageFolder.Use("rewards");
        GameServices.Start();
        Localization.Instance.SetLanguage(Option("--language") ?? "English");
        Assets.Get<SceneObject>("gallery/world")!.Copy().Add<RewardsPage>();
        GameInterface.Start();
        WindowButtons.Show(Kinds);
    }

    protected override void OnStart()
    {
        if (Option("--open") is { } name)
            Kinds.Named(name)();
    }

    private static string? Option(string name) => CommandLine.Value(name);

    private static void Open(AbstractWindow? setup) => InterfaceController.Instance.ShowWindow(setup);

    private static void Give(List<TokenReward> prizes, Action<List<TokenReward>> show)
    {
        PortfolioManager.Instance.AddItemsWithoutDrop(prizes, "gallery", ItemTypeEnum.PRIZE);
        show(prizes);
    }

    private static void LevelUp()
    {
        var portfolio = PortfolioManager.Instance;
        portfolio.ExperienceAmount = PortfolioManager.LevelConfig!.Levels[portfolio.ExperienceLevel - 1].Exp;
        UIAutoShowWindowsController.Instance.ProcessAutoShowingWindows();
    }
}
