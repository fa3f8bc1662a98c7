using System.Numerics;
using Match3;
using Match3.ECS;
using Match3.ECS.Extensions;
using Match3.Hud;
using Match3.Infrastructure;
using Match3.Windows;

namespace Mirel.Tests.App;

/// <summary>What stands beside the board, and who leads a new player there.</summary>
public sealed class LevelGuideTests : IDisposable
{
    private readonly GameUnderTest _game = new();

    private static StateContext State => Contexts.sharedInstance.state;

    private static M3GuiHelper? Guide => UIBorder.Instance!.Owner.Get<M3GuiHelper>();

    public void Dispose()
    {
        _game.Dispose();
        Screen.Resize(1280, 720);
        SavedGames.Delete();
    }

    [Fact]
    public void The_first_level_takes_only_the_move_it_shows_then_two_free_ones_and_never_teaches_again()
    {
        EnterLevel();
        var (from, to) = AwaitGesture();
        Boosters.Unlock(BOOSTER_TYPE.SINGLE_BREAKER);
        SectionMatch3Game.Instance!.UpdateSection();
        Assert.False(GameUnderTest.Find("Wand/Unlocked/Select")!.IsInReach);
        Drag(from, 2 * from - to);
        Drag(from + new Vector2(300, 0), to + new Vector2(300, 0));
        _game.Step(30);
        Assert.Equal((20, (from, to)), (State.moves.Count, Guide!.WantedGesture!.Value));

        Screen.Resize(900, 900);
        _game.Step();
        Drag(BoardPlaces.ToScreen(new IntVector2(4, 3)), BoardPlaces.ToScreen(new IntVector2(4, 2)));
        _game.Until(static () => UIBorder.IsGameStarted, "The free moves");
        Assert.Equal(19, State.moves.Count);
        for (int moves = 18; moves >= 17; moves--)
            Swap(moves);

        var anywhere = AwaitGesture().From;
        _game.Step(40);
        Drag(anywhere, anywhere);
        _game.Until(static () => !Guide!.IsTutorialActive, "The end of the lesson");
        Swap(16);
        Assert.Equal(1, SaveFacade.Tutorials.GetTutorialCompletedCount("1"));

        ObjectScene.RestartMatch3();
        _game.Until(static () => ObjectScene.IsSceneLoading, "The way back");
        _game.Until(static () => !ObjectScene.IsSceneLoading && UIBorder.IsGameStarted, "The second attempt");
        Assert.Empty(_game.Faults);
    }

    [Fact]
    public void A_lesson_goes_on_after_a_window()
    {
        EnterLevel();
        var gesture = AwaitGesture();
        Assert.True(ShowsLesson());
        InterfaceController.Instance.ShowWindow(UI.Setup.Error.SaveNotWritten.Create(null));
        _game.Step(60);
        Assert.False(ShowsLesson());
        Screen.Resize(900, 900);
        _game.Step(2);
        Screen.Resize(1280, 720);
        InterfaceController.Instance.BackButtonPressed();
        _game.Step(90);
        Assert.True(ShowsLesson());
        Assert.InRange(SectionMatch3Game.Instance!.HelperHand.Owner.Find("Pointing/Finger")!.Position.Length(), 0, 500);
        Assert.Equal(gesture, Guide!.WantedGesture);
        Assert.Empty(_game.Faults);

        static bool ShowsLesson() => SectionMatch3Game.Instance is { HelperDialog.Owner.ActiveInTree: true, HelperHand.Owner.ActiveInTree: true };
    }

    [Fact]
    public void A_fault_of_the_guide_leaves_a_board_that_takes_moves()
    {
        EnterLevel();
        var lesson = ConfigMatch3Tutorial.Instance.GetLevelTutorial("1")!;
        lesson.Add(null!);
        _game.Until(static () => UIBorder.IsGameStarted, "The free moves");
        lesson.RemoveAt(lesson.Count - 1);
        Swap(19);
        Assert.StartsWith(nameof(NullReferenceException), Assert.Single(_game.Faults), StringComparison.Ordinal);
    }

    [Fact]
    public void What_is_bought_during_a_level_comes_once_whatever_lies_in_between()
    {
        EnterLevel(isTaught: true);
        _game.Until(static () => UIBorder.IsGameStarted && Contexts.sharedInstance.IsBoardCalmed(), "The board");
        var (boosters, place) = (LevelNeighbours.Boosters, SectionMatch3Game.Instance!.ObjectivesRect);
        foreach (string item in new[] { "add3moves", "frogs", "ingame_bomb" })
            boosters.Prepare(new TokenReward("craft_items/m3/" + item, 1), place);
        _game.Step(120);
        Assert.Equal(20, State.moves.Count);

        boosters.AddOnBoard();
        boosters.AddOnBoard();
        _game.Until(static () => State.moves.Count > 20, "The moves");
        _game.Until(static () => CountBombs() > 0, "The bomb");
        _game.Step(200);
        Assert.Equal((23, 1), (State.moves.Count, CountBombs()));
        Assert.StartsWith("Undefined booster type: BEGIN_2FROGS_BREAKER", Assert.Single(_game.Faults), StringComparison.Ordinal);
    }

    [Fact]
    public void A_window_over_the_end_of_a_level_does_not_keep_the_player_there()
    {
        EnterLevel(isTaught: true);
        _game.Until(static () => UIBorder.IsGameStarted && Contexts.sharedInstance.IsBoardCalmed(), "The board");
        State.ReplaceMoves(0);
        foreach (var target in State.GetTargetsSortedByPriority())
            target.ReplaceCounter(target.target.TargetAmount);
        _game.Until(static () => State.isGameComplete, "The end");

        InterfaceController.Instance.ShowWindow(UI.Setup.Match3.Lives.Create(static () => { }));
        _game.Step(60);
        Assert.False(ObjectScene.CurrentM3Level!.IsWin);
        _game.Tap("LevelLives/Whole/Close");

        _game.Until(static () => ObjectScene.CurrentM3Level!.IsWin, "The win");
        Assert.Empty(_game.Faults);
    }

    [Fact]
    public void A_window_that_was_open_before_the_level_can_be_closed_over_it()
    {
        _game.EnterPlace();
        SaveFacade.Tutorials.SetTutorialPassed("1");
        InterfaceController.Instance.ShowWindow(UI.Setup.DailyBonusForRetention.DailyBonus.Create());
        _game.Step(60);
        StartMatch3Command.Execute(new M3Level("1", "1").SetShouldSkipLevelDescription(true));
        _game.Until(static () => UIBorder.Instance is not null && !ObjectScene.IsSceneLoading, "The level");
        _game.Step(120);
        Assert.True(GameUnderTest.Find("DailyGifts/Close")!.IsInReach);
        InterfaceController.Instance.CloseAllWindows();
        _game.AwaitBoard();
        Assert.True(SectionMatch3Game.Instance!.Owner.ActiveInTree);
        Assert.Empty(_game.Faults);
    }

    [Fact]
    public void What_the_display_shows_goes_on_after_a_window()
    {
        EnterLevel(isTaught: true);
        UIPiggyBankPanelController.Instance.OnUnlocked(withAnimation: false);
        _game.AwaitBoard();
        SectionMatch3Game.Instance!.CollectLevelRewardCoins();
        _game.Step(30);
        InterfaceController.Instance.ShowWindow(UI.Setup.Error.SaveNotWritten.Create(null));
        _game.Step(60);
        InterfaceController.Instance.BackButtonPressed();
        _game.Step(90);
        Assert.True(Shows("GoalsComplete"));
        _game.Until(static () => !Shows("GoalsComplete") && !Shows("Fader"), "A free view of the board");
        Assert.NotEmpty(Game.Current.Scenes.FindAll<UI.Drop.FlyingItem>());
        InterfaceController.Instance.ShowWindow(UI.Setup.Error.SaveNotWritten.Create(null));
        _game.Step(10);
        Assert.Empty(Game.Current.Scenes.FindAll<UI.Drop.FlyingItem>());
        _game.Step(50);
        InterfaceController.Instance.BackButtonPressed();
        _game.Step(90);
        Assert.True(Game.Current.Scenes.Find<PanelPiggyBank>() is { Owner.ActiveInTree: true, CoinsAmount: > 0 });
        Assert.Empty(_game.Faults);

        static bool Shows(string name) => SectionMatch3Game.Instance!.Owner.Find(name)!.ActiveInTree;
    }

    private static int CountBombs() =>
        Contexts.sharedInstance.board.AllPositions.Count(static cell => Contexts.sharedInstance.items.GetItemIn(cell) is { hasBooster: true, booster.Type: BoosterType.Bomb });

    private void EnterLevel(bool isTaught = false)
    {
        _game.EnterPlace();
        if (isTaught)
            SaveFacade.Tutorials.SetTutorialPassed("1");
        M3LevelController.StartCurrentM3Level();
        _game.AwaitLevelStart();
        _game.Tap("Go");
        _game.Until(static () => ObjectScene.CurrentM3Level is not null && UIBorder.Instance is not null && !ObjectScene.IsSceneLoading, "The level");
    }

    private (Vector2 From, Vector2 To) AwaitGesture()
    {
        _game.Until(static () => Guide?.WantedGesture is not null, "A lesson");
        _game.Step(60);
        return Guide!.WantedGesture!.Value;
    }

    private void Drag(Vector2 from, Vector2 to)
    {
        Input.Press(from);
        _game.Step();
        Input.Move(to);
        _game.Step();
        Input.Release(to);
        _game.Step();
    }

    private void Swap(int movesAfter)
    {
        _game.Until(static () => Contexts.sharedInstance.IsBoardCalmed() && MoveAdviser.Find(Contexts.sharedInstance) is not null, "A move");
        var (from, to) = MoveAdviser.Find(Contexts.sharedInstance)!.Value;
        Drag(BoardPlaces.ToScreen(from), BoardPlaces.ToScreen(to));
        _game.Until(() => State.moves.Count == movesAfter, $"Move {movesAfter}");
    }
}
