using Match3;
using Match3.Infrastructure;
using Match3.Windows;
using UI.Setup.Match3;

namespace Mirel.Tests.Ui;

/// <summary>Whatever the player does to a window around a level, it answers once and goes.</summary>
public sealed class LevelWindowTests : IDisposable
{
    private const int Invitation = 5;

    private readonly InterfaceUnderTest _interface = new();
    private readonly M3Level _level = new("10", "10");
    private int _answers;

    public LevelWindowTests() => SaveFacade.Match3.SaveBoosterUnlockState(BOOSTER_TYPE.BEGIN_RAINBOW_BREAKER);

    private static InterfaceController Windows => InterfaceUnderTest.Windows;

    private static PortfolioManager Portfolio => PortfolioManager.Instance;

    public void Dispose()
    {
        _interface.Dispose();
        LevelNeighbours.Reset();
        // Time enough has passed to save.
        SavedGames.Delete();
    }

    [Theory]
    [InlineData(0), InlineData(1), InlineData(2), InlineData(3), InlineData(4), InlineData(5), InlineData(6)]
    public void However_impatient_the_player_is_each_window_answers_once_and_goes(int kind)
    {
        for (int seed = 0; seed < 12; seed++)
        {
            var random = new Random(seed);
            _answers = 0;
            Open(kind);
            for (int deeds = random.Next(8); deeds > 0; deeds--)
            {
                Play(random.Next(25));
                Do(random);
            }
            for (int i = 0; i < 400 && Windows.HasActiveWindows; i++)
            {
                Escape();
                Play(5);
            }
            Assert.False(Windows.HasActiveWindows, $"A window stays after seed {seed}");
            Play(30);
            // Only an invitation can be declined.
            Assert.InRange(_answers, kind == Invitation ? 0 : 1, 1);
        }
        Assert.Empty(_interface.Faults);
    }

    [Fact]
    public void All_lives_are_paid_once()
    {
        for (int i = 0; i < 5; i++)
            Portfolio.SpendLife();
        Portfolio.AddItemWithoutDrop(PortfolioManager.RESOURCES_CRYSTAL, ConfigMatch3.Instance.Lives.RestoreCost, ItemTypeEnum.GRIND);
        int crystals = Portfolio.CrystalsCount;
        Open(3);
        Play(40);
        Tap("Go");
        Tap("Go");
        Play(40);
        Assert.Equal((5, crystals - ConfigMatch3.Instance.Lives.RestoreCost, 1), (Portfolio.LivesAmount, Portfolio.CrystalsCount, _answers));
    }

    [Fact]
    public void A_booster_for_the_last_life_is_bought_once_and_then_taken()
    {
        int price = BalanceManager.Instance.ParseBundledPrices()[Boosters.GetBoosterConfigPath(BOOSTER_TYPE.BEGIN_RAINBOW_BREAKER)][0].Value;
        Portfolio.AddItemWithoutDrop(PortfolioManager.RESOURCES_CRYSTAL, price, ItemTypeEnum.GRIND);
        int crystals = Portfolio.CrystalsCount;
        Open(4);
        Play(40);
        Tap("Buy");
        // Another window lies over it for a moment.
        Windows.ShowWindow(Lives.Create(null));
        Play(40);
        Windows.BackButtonPressed();
        Play(40);
        Assert.Equal((1, 0), (Boosters.GetBoosterAmount(BOOSTER_TYPE.BEGIN_RAINBOW_BREAKER), _answers));
        Tap("Go");
        Play(40);
        Assert.Equal((1, crystals - price, 1), (Boosters.GetBoosterAmount(BOOSTER_TYPE.BEGIN_RAINBOW_BREAKER), Portfolio.CrystalsCount, _answers));
    }

    /// <summary>It would be used up with the level. The first click has hit a thing that asks for one.</summary>
    [Fact]
    public void A_double_click_that_opens_the_window_chooses_no_booster()
    {
        Portfolio.AddItemWithoutDrop(Boosters.GetBoosterConfigPath(BOOSTER_TYPE.BEGIN_RAINBOW_BREAKER), 1, ItemTypeEnum.GRIND);
        Open();
        Play(40);
        var rainbow = ScreenButtons.All.First(static button => button.IsNamed("Available")).ScreenPlace;
        Windows.CloseAllWindows();
        Play(60);
        Click();
        Open();
        Click();
        Assert.False(IsChosen());
        Play(60);
        Click();
        Assert.True(IsChosen());

        void Open() => Windows.ShowWindow(Match3Start.Create(_level, static (_, _) => { }, null, isLoseWindow: false));

        void Click()
        {
            Input.Press(rainbow);
            Input.Release(rainbow);
            Play(12);
        }

        static bool IsChosen() => Game.Current.Scenes.Find<SectionMatch3StartLocal>()!.GetActiveBoosters().Length > 0;
    }

    [Fact]
    public void What_has_come_meanwhile_can_be_chosen_and_outlives_a_window_on_top_and_a_won_level_lets_time_run()
    {
        BOOSTER_TYPE[]? chosen = null;
        Windows.ShowWindow(Match3Start.Create(_level, (_, boosters) => chosen = boosters, null, isLoseWindow: false));
        Play(40);
        // As a gift from the bean tree beside it.
        Portfolio.AddItem(Boosters.GetBoosterConfigPath(BOOSTER_TYPE.BEGIN_RAINBOW_BREAKER), 2, ItemTypeEnum.GRIND, isNeedDrop: false);
        Tap("Available");
        Windows.ShowWindow(Lives.Create(null));
        Play(40);
        Assert.Equal(0, Time.Scale);
        Windows.BackButtonPressed();
        Play(40);
        Tap("Go");
        Assert.Equal([BOOSTER_TYPE.BEGIN_RAINBOW_BREAKER], chosen);
        Play(40);

        Open(1);
        Play(2);
        Assert.Equal(1, Time.Scale);
    }

    [Fact]
    public void A_window_that_is_covered_or_shown_again_as_it_opens_is_whole_afterwards()
    {
        Open(2);
        Windows.ShowWindow(Lives.Create(null));
        Play(40);
        Windows.BackButtonPressed();
        Play(40);
        Assert.NotEmpty(Windows.WindowCanvas!.Owner.GetAllInChildren<NewUISystem.Items.RewardImageItem>());
        Windows.CloseAllWindows();

        for (int times = 0; times < 2; times++)
        {
            Windows.ShowWindow(UI.Setup.Info.EnergyGameLoopInfo.Create(() => _answers++));
            Play(100);
        }
        Windows.BackButtonPressed();
        Play(100);
        Assert.Equal((false, 3), (Windows.HasActiveWindows, _answers));

        // However few frames there are, the button ends in full size.
        Open(5);
        _interface.Step(0.5f, 3);
        Assert.Equal(1, Buttons().Last().Owner.LocalScale.X);
    }

    [Fact]
    public void Sounds_and_music_are_switched_off_in_a_pause()
    {
        Windows.ShowWindow(Match3Pause.Create());
        Play(20);
        Tap("Sound");
        Tap("Music");
        Assert.Equal((false, false), (AudioManager.Instance.SoundEnabled, AudioManager.Instance.MusicEnabled));
        Assert.All(Buttons().Where(static button => button.Owner.Name is "Sound" or "Music"), static button => Assert.True(button.Owner.Find("Off")!.Active));
    }

    /// <summary>The window before the level goes while the wallpaper has hardly begun to roll, and a lesson may end at the same time.</summary>
    [Fact]
    public void Wallpaper_that_closes_over_the_way_to_a_level_cannot_be_taken_away()
    {
        var wallpapers = Assets.Get<SceneObject>("match3/loading/wallpapers")!.Copy().Get<WallpapersLoadingScreenController>()!;
        var answers = new List<string>();
        wallpapers.Prepare();
        Play(10);
        wallpapers.Unprepare(() => answers.Add("free"));
        wallpapers.Prepare();
        Play(200);
        Assert.True(wallpapers.IsPrepared);
        wallpapers.Unprepare(() => answers.Add("free again"));
        Play(200);

        wallpapers.Show(() => answers.Add("closed"));
        Play(5);
        wallpapers.Unprepare(null);
        wallpapers.Prepare();
        Assert.False(wallpapers.IsPrepared);
        Play(200);
        wallpapers.Hide(() => answers.Add("open"));
        Play(300);
        Assert.Equal(["free", "free again", "closed", "open"], answers);
        Assert.False(wallpapers.Owner.Active);
    }

    [Fact]
    public void An_empty_piggy_bank_stays_away_when_another_window_has_lain_over_it()
    {
        var pig = Assets.Get<SceneObject>("ui/pig")!.Copy();
        var (bank, badge) = (pig.Get<PanelPiggyBank>()!, pig.Find("Badge")!.Get<AlphaGroup>()!);
        bank.Initialize(12);
        bank.SetPanelVisibleAnimated(true);
        Play(20);
        Assert.Equal(1, badge.Alpha);
        Game.Current.Routines.Start(bank.SubtractResource());
        Play(100);
        Assert.Equal(0, badge.Alpha);
        bank.SetActive(false);
        Play(5);
        bank.SetActive(true);
        Play(5);
        Assert.Equal(0, badge.Alpha);
    }

    /// <summary>Coins that were still in the air when the window opened count, too.</summary>
    [Fact]
    public void Coins_in_the_piggy_bank_are_given_up_only_after_a_warning()
    {
        var pig = UIPiggyBankPanelController.Instance;
        LevelNeighbours.Bonuses = new LevelBonuses();
        pig.OnUnlocked(withAnimation: false);
        pig.AddCoins(12, default, showPig: true);
        Open(2);
        Play(40);
        // A double click is only one press.
        var close = Buttons().First(static button => button.Owner.Name == "Close").ScreenPlace;
        for (int click = 0; click < 2; click++)
        {
            Input.Press(close);
            Input.Release(close);
            Play(5);
        }
        Play(40);
        // A window on top takes the warning away, so it comes again.
        Windows.ShowWindow(Lives.Create(null));
        Play(40);
        Windows.BackButtonPressed();
        Play(40);
        Windows.BackButtonPressed();
        Play(40);
        Assert.Equal((12, 0), (pig.CoinsAmount, _answers));
        Windows.BackButtonPressed();
        Play(40);
        Assert.Equal((0, 1), (pig.CoinsAmount, _answers));

        // What flies while the player leaves the board never comes.
        pig.AddCoins(5, default, showPig: true);
        LevelNeighbours.Bonuses.End();
        Play(100);
        Assert.Equal(0, pig.CoinsAmount);
        pig.OnLocked();
    }

    private void Open(int kind) => Windows.ShowWindow(kind switch
    {
        0 => Match3Start.Create(_level, (_, _) => _answers++, null, isLoseWindow: false),
        1 => Match3Win.Create(10, 5, () => _answers++, showStageUpAnimation: true),
        2 => Match3AddMoves.Create(5, 10, (_, _) => _answers++, [new("craft_items/m3/ingame_bomb", 1)]),
        3 => Lives.Create(() => _answers++),
        4 => BoostersSuggestion.Create(null, _ => _answers++),
        Invitation => ButtonTutorial.Create(() => _answers++),
        _ => Match3Start.Create(_level, (_, _) => _answers++, [BOOSTER_TYPE.BEGIN_RAINBOW_BREAKER], isLoseWindow: true),
    });

    private void Play(int frames) => _interface.Step(0.04f, frames);

    /// <summary>Clicks on something, mostly twice, or presses Escape.</summary>
    private static void Do(Random random)
    {
        var buttons = Buttons().ToList();
        if (buttons.Count == 0 || random.Next(5) == 0)
        {
            Escape();
            return;
        }
        var button = buttons[random.Next(buttons.Count)];
        for (int clicks = random.Next(1, 3); clicks > 0 && button.IsAlive() && button.Owner.ActiveInTree && button.IsInteractable; clicks--)
            button.Press();
    }

    /// <summary>Without a window it would ask whether to quit.</summary>
    private static void Escape()
    {
        if (Windows.HasActiveWindows)
            Windows.BackButtonPressed();
    }

    private static void Tap(string name)
    {
        var button = Buttons().FirstOrDefault(button => button.Owner.Name == name);
        if (button is { IsInteractable: true })
            button.Press();
    }

    private static IEnumerable<Button> Buttons() => Windows.WindowCanvas!.Owner.GetAllInChildren<Button>().Where(static button => button.IsInteractable);
}
