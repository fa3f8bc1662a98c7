using Gallery;
using NewUISystem.Items;
using ServerMessages;
using UI;
using UI.Drop;
using UI.Setup.Info;
using UI.Setup.ServerMessage;

namespace Mirel.Tests.Ui;

/// <summary>What is won is booked first and seen to arrive afterwards: however that ends, every counter must be right.</summary>
public sealed class RewardTests : IDisposable
{
    private static readonly List<TokenReward> Prizes = [new("resources/real", 70), new("resources/coin", 4), new("resources/one_life", 1), new("resources/energy", 5)];

    private readonly InterfaceUnderTest _interface = new();
    private readonly int _crystals = Portfolio.CrystalsCount;
    private readonly int _energy = Portfolio.ItemsCount("resources/energy");

    private static PortfolioManager Portfolio => PortfolioManager.Instance;

    private static InterfaceController Windows => InterfaceUnderTest.Windows;

    public void Dispose() => _interface.Dispose();

    [Theory]
    [InlineData(70, 8), InlineData(3, 2)]
    public void Crystals_count_up_as_they_land(int amount, int steps)
    {
        Portfolio.AddItemWithoutDrop("resources/real", amount, ItemTypeEnum.PRIZE);
        int landed = 0;
        var targets = new List<int>();
        DropHelper.DropReward(new TokenReward("resources/real", amount), View(), () => landed++);
        for (int i = 0; i < 40; i++)
        {
            Play(0.05f);
            if (!targets.Contains(Shown("Crystals")))
                targets.Add(Shown("Crystals"));
        }
        Assert.Equal((1, _crystals, _crystals + amount), (landed, targets[0], targets[^1]));
        Assert.Equal(targets.Order(), targets);
        Assert.True(targets.Count >= steps);
    }

    [Theory]
    [InlineData("waits"), InlineData("leaves all windows"), InlineData("presses Escape"), InlineData("travels on"), InlineData("spends")]
    public void However_a_window_of_rewards_ends_every_counter_is_right(string player)
    {
        Portfolio.SpendLife();
        int lives = Portfolio.LivesAmount;
        Portfolio.AddItemsWithoutDrop(Prizes, "test", ItemTypeEnum.PRIZE);
        PrizesWindow.Open(Prizes);
        Play(1);
        Assert.Equal((_crystals, _energy), (Shown("Crystals"), Shown("Energy")));
        _interface.Press("Take");
        // Not everything has set off yet.
        Play(0.15f);
        switch (player)
        {
            case "leaves all windows":
                Windows.CloseAllWindows();
                Windows.CloseAllWindows();
                break;
            case "presses Escape":
                Windows.BackButtonPressed();
                Windows.BackButtonPressed();
                break;
            case "travels on":
                _interface.Load(true);
                Play(1);
                _interface.Load(false);
                break;
            case "spends":
                Portfolio.Spend(ECurrency.Crystals, 20);
                Portfolio.RemoveItemFromInventory("resources/energy", 2);
                break;
        }
        Play(9);
        bool isSpending = player == "spends";
        Assert.Equal((_crystals + 70 - (isSpending ? 20 : 0), _energy + 5 - (isSpending ? 2 : 0)), (Portfolio.CrystalsCount, Portfolio.ItemsCount("resources/energy")));
        Assert.Equal((Portfolio.CrystalsCount, Portfolio.ItemsCount("resources/energy"), lives + 1), (Shown("Crystals"), Shown("Energy"), Shown("Lives")));
        Assert.Equal((false, true), (Windows.HasActiveWindows, Button("Energy").Find("Visual")!.Get<Button>()!.Enabled));
        Assert.Empty(_interface.Faults);
    }

    [Fact]
    public void What_never_flies_shows_after_a_while()
    {
        Portfolio.AddItemWithoutDrop("resources/energy", 4, ItemTypeEnum.PRIZE);
        Portfolio.AddItemWithoutDrop("resources/real", 4, ItemTypeEnum.PRIZE);
        Play(1);
        Assert.Equal((_crystals, _energy), (Shown("Crystals"), Shown("Energy")));
        Play(4);
        Assert.Equal((_crystals + 4, _energy + 4), (Shown("Crystals"), Shown("Energy")));
    }

    [Fact]
    public void Nothing_on_its_way_has_arrived_already()
    {
        int landed = 0;
        DropHelper.DropEnergy(View(), null, 0, () => landed++, null);
        var panel = new SceneObject("Panel").Add<WonResourcePanel>();
        panel.Initialize(5);
        Game.Current.Routines.Start(End(panel));
        Play(0.2f);
        Assert.Equal(2, landed);
        Assert.Contains("Type for WonResourcePanel is not selected", Assert.Single(_interface.Faults));

        IEnumerator<Wait> End(IWonResourcePanel won)
        {
            var steps = won.SubtractResource();
            while (steps.MoveNext())
                yield return steps.Current;
            landed++;
        }
    }

    [Theory]
    [InlineData("resources/endless_lives", 7200, "2h"), InlineData("resources/energy", 5000, "5 000"), InlineData("nothing/known", 3, null)]
    public void A_view_tells_what_it_shows(string item, int value, string? expected)
    {
        var view = Assets.Get<ItemRewardPrefabsCollection>("ui/rewards")!.GetPrefabForItem(item)!.Copy(Windows.WindowCanvas!.Owner).Get<RewardImageItem>()!;
        view.SetImageAndCount(new TokenReward("resources/real", 1), isNeedShowCount: true);
        view.SetImageAndCount(new TokenReward(item, value), isNeedShowCount: true);
        Assert.Equal(expected is not null, view.Owner.Active);
        if (expected is not null)
            Assert.Equal(expected, Assert.Single(view.Owner.GetAllInChildren<Text>(inactive: true), static text => text.Value.Length > 0).Value);
    }

    /// <param name="levels">Reached while the player has no time for them.</param>
    /// <param name="later">Reached while their window is open.</param>
    [Theory]
    [InlineData("3 7", "", "7: 70 40"), InlineData("2", "3", "2: 10 | 3: 10")]
    public void Levels_that_wait_together_share_a_window_with_all_that_they_bring(string levels, string later, string expected)
    {
        Reach(levels);
        UIAutoShowWindowsController.Instance.ProcessAutoShowingWindows();
        var shown = new List<string>();
        for (Play(1); Windows.HasActiveWindows; Play(1.5f))
        {
            var window = Game.Current.Scenes.Find("Levelup")!;
            var rewards = window.GetAllInChildren<LevelUpWindowRewardItem>().Select(static item => item.Owner.GetAllInChildren<Text>().Single().Value);
            shown.Add($"{window.Find("Whole/Level/Number")!.Get<Text>()!.Value}: {string.Join(' ', rewards)}");
            if (shown.Count == 1)
                Reach(later);
            _interface.Press("Take");
        }
        Play(5);
        Assert.Equal(expected, string.Join(" | ", shown));
        Assert.Equal((Portfolio.ExperienceLevel, Portfolio.CrystalsCount, Portfolio.ItemsCount("resources/energy")), (Shown("Level"), Shown("Crystals"), Shown("Energy")));
        Assert.Empty(_interface.Faults);

        void Reach(string reached)
        {
            foreach (string level in reached.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                Portfolio.ExperienceAmount = PortfolioManager.LevelConfig!.Levels[int.Parse(level) - 2].Exp;
                _interface.Step();
            }
        }
    }

    [Fact]
    public void The_energy_window_takes_its_time_and_then_calls_back()
    {
        int accepted = 0;
        Windows.ShowWindow(EnergyGameLoopInfo.Create(() => accepted++));
        Play(0.1f);
        Windows.BackButtonPressed();
        Play(1);
        Assert.Equal((0, true), (accepted, Windows.HasActiveWindows));
        Windows.BackButtonPressed();
        Windows.BackButtonPressed();
        Play(1);
        Assert.Equal((1, false), (accepted, Windows.HasActiveWindows));
    }

    [Fact]
    public void The_gifts_of_a_message_count_once()
    {
        Windows.ShowWindow(RewardServerMessage.Create(new RewardServerMessageToken("buy", "buy", null, Prizes[..1])));
        Play(0.5f);
        Assert.Equal(_crystals, Portfolio.CrystalsCount);
        _interface.Press("Ok");
        Play(0.1f);
        _interface.Load(true);
        Play(1);
        _interface.Load(false);
        Play(1);
        Assert.Equal((_crystals + 70, false), (Portfolio.CrystalsCount, Windows.HasActiveWindows));
    }

    private static SceneObject View() => Assets.Get<SceneObject>("ui/reward")!.Copy(Windows.WindowCanvas!.Owner);

    private static SceneObject Button(string name) => Game.Current.Scenes.Find("TopLeft")!.Find(name)!;

    private static int Shown(string name) =>
        int.Parse(Button(name).Find("Visual/Count")!.Get<Text>()!.Value.Replace(" ", ""), System.Globalization.CultureInfo.InvariantCulture);

    private void Play(float seconds) => _interface.Step(0.05f, times: (int)MathF.Ceiling(seconds / 0.05f));
}
