using GameCommands.KontagentCustomEvents;
using Match3;
using Match3.ECS.Extensions;
using Match3.ECS.Listeners;
using Match3.Hud;
using Match3.Infrastructure;
using Mirel.Location.Config;
using Newtonsoft.Json;
using UI;

namespace Mirel.Tests.App;

/// <summary>From a place into a level and back, with a game that can be killed at any moment.</summary>
public sealed class LevelRoadTests : IDisposable
{
    private static (int Level, int Crystals, int Lives) Holdings =>
        (M3LevelController.CurrentLevelId, PortfolioManager.Instance.CrystalsCount, PortfolioManager.Instance.LivesAmount);

    public void Dispose() => SavedGames.Delete();

    [Fact]
    public void A_win_is_booked_once_even_when_the_game_is_killed_at_its_window()
    {
        (int Level, int Crystals, int Lives) before;
        byte[] killed;
        using (var game = new GameUnderTest())
        {
            game.EnterPlace();
            before = Holdings;
            Play(game);
            GameUnderTest.EndLevel(isWin: true);
            game.AwaitWin();
            killed = ReadSave();
            game.Tap("LevelWin/Tap");
            game.Tap("LevelWin/Tap");
            game.AwaitWayBack();
            Assert.True(ObjectScene.CurrentLocation!.Owner.Active);
            Assert.Equal(TypeScene.location, ObjectScene.CurrentSceneType);
            Assert.Equal((before.Level + 1, before.Crystals + 50, before.Lives), Holdings);
            Assert.Empty(game.Faults);
        }
        WriteSave(killed);
        using (var game = new GameUnderTest())
        {
            game.EnterPlace();
            Assert.Equal((before.Level + 1, before.Crystals + 50, before.Lives), Holdings);
        }
    }

    [Fact]
    public void A_win_is_not_lost_when_the_game_is_killed_before_its_window()
    {
        (int Level, int Crystals, int Lives) before;
        using (var game = new GameUnderTest())
        {
            game.EnterPlace();
            before = Holdings;
            Play(game);
            ObjectScene.CurrentM3Level!.CollectedCoins = 7;
            GameUnderTest.EndLevel(isWin: true);
        }
        for (int start = 0; start < 2; start++)
        {
            using var game = new GameUnderTest();
            game.EnterPlace();
            if (start == 0)
                game.AwaitWin();
            game.Step(60);
            Assert.Equal((before.Level + 1, before.Crystals + 57, before.Lives), Holdings);
            Assert.Equal(start == 0, GameUnderTest.Find("LevelWin/Tap") is not null);
            Assert.Empty(game.Faults);
        }
    }

    /// <summary>Whoever has asked for the level.</summary>
    [Theory]
    [InlineData(Match3LevelSource.GlobalPlay)]
    [InlineData(Match3LevelSource.Enchance)]
    public void Bonus_time_is_paid_although_the_game_is_killed_in_it(Match3LevelSource source)
    {
        (int Level, int Crystals, int Lives) before;
        using (var game = new GameUnderTest())
        {
            game.EnterPlace();
            before = Holdings;
            game.Play(new M3Level("1", "1", new(source)));
            Contexts.sharedInstance.state.ReplaceMoves(12);
            ((IBonusTimeListener)UIBorder.Instance!).OnBonusTimeStarted();
        }
        using (var game = new GameUnderTest())
        {
            game.EnterPlace();
            game.AwaitWin();
            Assert.Equal((before.Level + 1, before.Lives), (Holdings.Level, Holdings.Lives));
            Assert.InRange(Holdings.Crystals - before.Crystals - 50, 12, 100);
            Assert.Equal(["1"], SaveFacade.DailyQuests.GetLevelsWithMovesLeft(12));
            Assert.Empty(game.Faults);
        }
    }

    [Fact]
    public void Who_hears_of_a_level_and_fails_keeps_nobody_from_the_place()
    {
        using var game = new GameUnderTest();
        game.EnterPlace();
        var level = new M3Level("1", "1", match3GameEnded: static _ => throw new InvalidOperationException("A fault at the end of a level"));
        game.Play(level);
        level.Terminate();
        game.AwaitWayBack();
        game.Step(60);
        Assert.Equal((true, true), (InterfaceController.Instance.IsMainUIActive, InterfaceNeighbours.World.IsWorldInteractionEnabled));
        Assert.Contains("A fault at the end of a level", Assert.Single(game.Faults));
    }

    [Fact]
    public void Each_lost_attempt_costs_one_life_until_none_is_left()
    {
        using var game = new GameUnderTest();
        game.EnterPlace();
        while (Holdings.Lives > 2)
            PortfolioManager.Instance.SpendLife();
        Play(game);
        var run = ObjectScene.CurrentM3Level;
        GameUnderTest.EndLevel(isWin: false);
        Assert.Equal(1, Holdings.Lives);
        game.AwaitLevelStart();
        // A second request is dropped, and whoever asked is told.
        bool wasDropped = false;
        StartMatch3Command.Execute(new M3Level("2", "2") { Dropped = () => wasDropped = true });
        Assert.True(wasDropped);

        game.Step(60);
        game.Tap("Lives/Visual");
        game.Until(static () => GameUnderTest.Find("LevelLives") is not null, "More lives");
        game.Step(60);
        game.Tap("LevelLives/Whole/Close");
        game.Until(static () => GameUnderTest.Find("LevelLives") is null, "The start window again");
        game.Tap("Go");
        game.Until(static () => ObjectScene.IsSceneLoading, "The way to the second attempt");
        game.AwaitBoard();
        Assert.Same(run, ObjectScene.CurrentM3Level);
        game.Step(60);
        Assert.Single(Game.Current.Scenes.FindAll<TargetPanelViewAnimator>()); // what is to be collected
        GameUnderTest.EndLevel(isWin: false);

        game.Until(static () => GameUnderTest.Find("LevelLives") is not null, "The window of lives");
        Assert.Equal((1, 0), (Holdings.Level, Holdings.Lives));
        Assert.Equal(TypeScene.location, ObjectScene.CurrentSceneType);
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void Who_comes_back_from_the_bank_with_endless_lives_is_sold_no_others()
    {
        using var game = new GameUnderTest();
        game.EnterPlace();
        PortfolioManager.Instance.SetLives(0);
        PortfolioManager.Instance.LifeRestoreTime = SynchronousDateTime.UtcNowTimeStamp + 1000;
        M3LevelController.StartCurrentM3Level();
        game.TapInTurn("LevelLives/Whole/Go");
        game.Until(static () => Game.Current.Scenes.FindAll<BankCell>().Exists(static cell => cell.Token?.LotId == "cauldron"), "The bank");
        Game.Current.Scenes.FindAll<BankCell>().Find(static cell => cell.Token?.LotId == "cauldron")!.BuyItem();
        game.TapInTurn("Yes/TextButton", "Take/TextButton");
        game.Until(static () => GameUnderTest.Find("LevelLives/Whole/Close") is not null, "The window of lives again");
        game.Step(60);
        Assert.Equal((0, null), (Holdings.Lives, GameUnderTest.Find("LevelLives/Whole/Go")));
        game.Tap("LevelLives/Whole/Close");
        game.AwaitLevelStart();
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void A_saved_record_plays_the_same_game_on_screen_and_a_damaged_one_leads_back()
    {
        using var game = new GameUnderTest();
        game.EnterPlace();
        Play(game);
        game.Until(static () => MoveAdviser.Find(Contexts.sharedInstance) is not null && Contexts.sharedInstance.IsBoardCalmed(), "A move");
        var (from, to) = MoveAdviser.Find(Contexts.sharedInstance)!.Value;
        Contexts.sharedInstance.reactions.CreateSwap(from, to);
        Settle();
        var record = GameRecordHandler.GetCurrentData();
        string board = BoardPrinter.Print(Contexts.sharedInstance);
        Assert.Single(record.Swaps);
        GameRecordHandler.SaveRecordToFile(record, "../played");

        GameRecordHandler.CurrentRecordName = "played";
        ObjectScene.RestartMatch3();
        game.Until(() => !ObjectScene.IsSceneLoading && GameRecordHandler.GetCurrentData().Swaps.Count > 0, "The recorded move");
        Settle();
        Assert.Equal(record.WriteForReport(), GameRecordHandler.GetCurrentData().WriteForReport());
        Assert.Equal(board, BoardPrinter.Print(Contexts.sharedInstance));
        Assert.Empty(game.Faults);

        File.WriteAllText(Path.Combine(GameRecordHandler.RecordsPath, "played.json"), "{ \"Swaps\": [\"1:2\"] }");
        ObjectScene.RestartMatch3();
        game.Until(static () => GameUnderTest.Find("LevelBroken") is not null, "The notice that the record is damaged");
        game.Step(60);
        game.Tap("LevelBroken");
        game.AwaitWayBack();
        Assert.Equal((1, 5), (Holdings.Level, Holdings.Lives));
        Assert.Empty(GameRecordHandler.CurrentRecordName);

        void Settle()
        {
            game.Step(200);
            game.Until(static () => Contexts.sharedInstance.IsBoardCalmed(), "The end of the move");
        }
    }

    [Fact]
    public void Who_does_not_begin_a_recorded_game_plays_the_next_level_alone()
    {
        using var game = new GameUnderTest();
        game.EnterPlace();
        var level = new M3Level("1", "1") { Starting = static () => GameRecordHandler.CurrentRecordName = "played" };
        StartMatch3Command.Execute(level);
        game.AwaitLevelStart();
        game.Step(60);
        game.Tap("LevelStart/Whole/Close");
        game.Until(static () => GameUnderTest.Find("LevelStart") is null, "The place");
        Assert.Empty(GameRecordHandler.CurrentRecordName);
    }

    [Fact]
    public void An_object_hears_of_its_level_and_pays_for_a_loss_once()
    {
        using var game = new GameUnderTest();
        game.EnterPlace();
        var obj = ObjectScene.CurrentLocation!.Objects.First();
        M3Level? result = null;
        M3LevelController.StartLevelFromScriptMachine(obj, new TokenStateScript { Level = "2", QuickStart = true }, level => result = level);
        game.AwaitBoard();
        ((IMovesListener)UIBorder.Instance!).OnMoveMade();
        Assert.NotEqual(0, FirstMove());

        GameUnderTest.EndLevel(isWin: false);
        Assert.Equal(0, FirstMove());
        game.AwaitLevelStart();
        game.Tap("LevelStart/Whole/Close");
        game.Until(() => result is not null, "The result");
        Assert.True(result!.IsLost);
        Assert.Equal((1, 4), (Holdings.Level, Holdings.Lives));
        Assert.Empty(game.Faults);

        int FirstMove() => SaveFacade.Match3.GetSessionFirstMoveTimestamp(obj.Identifier, obj.StateName, 0);
    }

    [Fact]
    public void A_board_that_is_left_decides_nothing_any_more()
    {
        using var game = new GameUnderTest();
        game.EnterPlace();
        Play(game);
        var run = ObjectScene.CurrentM3Level!;
        var border = (IMovesListener)UIBorder.Instance!;
        border.OnMoveMade();
        // The player gives up while more moves are about to be offered.
        border.OnNoMovesLeft();
        game.Step(10);
        run.LoseMatch3();
        game.AwaitLevelStart();
        game.Tap("LevelStart/Whole/Close");
        int moves = Contexts.sharedInstance.state.moves.Count;
        var (from, to) = MoveAdviser.Find(Contexts.sharedInstance)!.Value;
        Contexts.sharedInstance.reactions.CreateSwap(from, to);
        game.Step(15);
        Assert.Equal(moves, Contexts.sharedInstance.state.moves.Count);
        game.AwaitWayBack();
        game.Step(60);
        Assert.Null(GameUnderTest.Find("LevelStart"));
        Assert.Equal(4, Holdings.Lives);
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void Who_lacks_crystals_for_more_moves_buys_both_and_plays_on()
    {
        using var game = new GameUnderTest();
        game.EnterPlace();
        Play(game);
        int moves = Contexts.sharedInstance.state.moves.Count;
        PortfolioManager.Instance.SpendResource(PortfolioManager.RESOURCES_CRYSTAL, Holdings.Crystals);
        var offer = ConfigMatch3.Instance.GetAddMovesTokenForAttempt(0)!;
        ((IMovesListener)UIBorder.Instance!).OnNoMovesLeft();
        BuyMoves();
        game.Until(static () => Game.Current.Scenes.FindAll<BankCell>().Exists(static cell => cell.Token?.LotId == "three"), "The bank");
        Game.Current.Scenes.FindAll<BankCell>().Find(static cell => cell.Token?.LotId == "three")!.BuyItem();
        game.Until(static () => GameUnderTest.Find("Yes/TextButton") is not null, "The till");
        game.Step(60);
        game.Tap("Yes/TextButton");
        game.Until(static () => Holdings.Crystals == 500, "The crystals");
        game.Step(300);
        BuyMoves();
        game.Until(() => Contexts.sharedInstance.state.moves.Count == moves + offer.Count, "The moves");
        Assert.Equal(500 - offer.Price, Holdings.Crystals);
        Assert.NotNull(ObjectScene.CurrentM3Level);
        Assert.Empty(game.Faults);

        void BuyMoves()
        {
            game.Until(static () => GameUnderTest.Find("AddMoves/Whole/Go") is not null, "More moves");
            game.Step(60);
            game.Tap("AddMoves/Whole/Go");
        }
    }

    [Fact]
    public void A_booster_that_is_bought_for_a_level_is_chosen()
    {
        using var game = new GameUnderTest();
        game.EnterPlace();
        SaveFacade.Match3.SaveBoosterUnlockState(BOOSTER_TYPE.BEGIN_RAINBOW_BREAKER);
        PortfolioManager.Instance.AddItemWithoutDrop(PortfolioManager.RESOURCES_CRYSTAL, 500, ItemTypeEnum.GRIND);
        StartMatch3Command.Execute(new M3Level("2", "2"));
        game.AwaitLevelStart();
        game.TapInTurn("Rainbow/None", "Buy/PriceButton", "Yes/TextButton", "Take/TextButton", "LevelStart/Whole/Go");
        game.Until(static () => ObjectScene.CurrentM3Level is not null, "The level");
        Assert.Equal([BOOSTER_TYPE.BEGIN_RAINBOW_BREAKER], ObjectScene.CurrentM3Level!.StartBoosters);
        Assert.Empty(game.Faults);
    }

    /// <summary>It comes when the player is back.</summary>
    [Fact]
    public void A_window_that_waits_for_the_place_does_not_take_the_back_key()
    {
        using var game = new GameUnderTest();
        game.EnterPlace();
        SaveFacade.Tutorials.SetTutorialPassed("1");
        StartMatch3Command.Execute(new M3Level("1", "1").SetShouldSkipLevelDescription(true));
        InterfaceController.Instance.ShowWindow(UI.Setup.Match3.Lives.Create(null));
        game.AwaitBoard();
        game.Step(60);
        InterfaceController.Instance.BackButtonPressed();
        game.AwaitWayBack();
        game.Until(static () => GameUnderTest.Find("LevelLives") is not null, "The window");
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void The_order_of_levels_ends_at_its_mark_and_only_its_next_level_moves_the_player_on()
    {
        using var run = new InterfaceUnderTest();
        ConfigLevelsOrder.Instance.QuestLines["mainline"] = JsonConvert.DeserializeObject<TokenLevelOrder[]>("""["1", "2|hard", {"level": "3", "last": true}, "4"]""")!;
        M3LevelController.Instance.SetCurrentSequence("location/nowhere");
        var button = Assets.Get<SceneObject>("UI/MainUI.StartMatch3ButtonSetup")!.Copy().Get<StartMatch3GameButton>()!;
        button.InitWith(null);
        button.Show();
        var seen = new List<string>();
        foreach (string level in new[] { "1", "1", "2", "4", "3" })
        {
            M3Level.CompleteM3Level(level);
            run.Step();
            Assert.Contains(button.Owner.GetAllInChildren<Text>(inactive: true), static text => text.Value == $"{M3LevelController.CurrentLevelId}");
            seen.Add($"{M3LevelController.CurrentLevelId} {M3LevelController.CurrentLevel}");
        }
        M3LevelController.SkipCurrentLevelWithoutCompletion();
        Assert.Equal(4, M3LevelController.CurrentLevelId);
        ConfigLevelsOrder.Reset();
        Assert.Equal(["2 TokenOrderLevel'{2, hard}", "2 TokenOrderLevel'{2, hard}", "3 TokenOrderLevel'{3}", "3 TokenOrderLevel'{3}", "4 "], seen);
    }

    private static void Play(GameUnderTest game)
    {
        // Whoever clicks twice plays once.
        M3LevelController.StartCurrentM3Level();
        M3LevelController.StartCurrentM3Level();
        game.PlayOfferedLevel();
        Assert.False(ObjectScene.CurrentLocation!.Owner.Active);
    }

    private static byte[] ReadSave() => File.ReadAllBytes(Directory.GetFiles(Storage.DataFolder, "save.db", SearchOption.AllDirectories).Single());

    private static void WriteSave(byte[] save) => File.WriteAllBytes(Directory.GetFiles(Storage.DataFolder, "save.db", SearchOption.AllDirectories).Single(), save);
}
