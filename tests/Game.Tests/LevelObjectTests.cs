using Match3.ECS.Listeners;
using Match3.Infrastructure;

namespace Mirel.Tests.App;

/// <summary>An object that asks for a level, and a game that can be killed at any moment of it.</summary>
public sealed class LevelObjectTests : IDisposable
{
    private static LocationObject Lamp => ObjectScene.CurrentLocation!.Objects.First(static obj => obj.ShortName == "star-lamp");

    private static (string State, int Level, int Crystals, int Lives) Course =>
        (Lamp.StateName, M3LevelController.CurrentLevelId, PortfolioManager.Instance.CrystalsCount, PortfolioManager.Instance.LivesAmount);

    public void Dispose() => SavedGames.Delete();

    [Fact]
    public void A_won_level_leads_the_object_on_and_one_that_is_left_leads_it_back()
    {
        using var game = new GameUnderTest();
        game.EnterPlace();
        var before = Course;
        var robin = ObjectScene.CurrentLocation!.Avatar.GetAvatarObject()!;
        var place = robin.Position;
        LocationController.Current!.Interactor.TryInteractWith(Lamp, default);
        game.AwaitLevelStart();
        // Nobody waits until he has walked there.
        Assert.Equal(place, robin.Position);
        game.Tap("LevelStart/Whole/Close");
        game.Until(static () => Lamp.StateName == "start", "The first state");

        Begin(game);
        GameUnderTest.EndLevel(isWin: true);
        game.AwaitWin();
        game.Tap("LevelWin/Tap");
        game.AwaitWayBack();
        Assert.Equal(("less", before.Level + 1, before.Crystals + 50, before.Lives), Course);
        Assert.Empty(game.Faults);
    }

    /// <summary>The vane shows a window then, which would lie over the board; the driftwood has a bar of its own.</summary>
    [Fact]
    public void Work_that_a_level_interrupts_ends_when_the_player_is_back()
    {
        using var game = new GameUnderTest();
        game.EnterPlace();
        EnterMill(game);
        PortfolioManager.Instance.AddItemWithoutDrop(PortfolioManager.RESOURCES_ENERGY, 20, ItemTypeEnum.GRIND);
        var driftwood = ObjectScene.CurrentLocation!.Objects.FindByName("objects/ml_1_07_carl/driftwood")!;
        var vane = ObjectScene.CurrentLocation!.Objects.FindByName("objects/ml_1_07_carl/spoon-vane")!;
        driftwood.StartInteraction(null);
        game.Step(30);
        vane.StartInteraction(null);
        var level = new M3Level("1", "1");
        game.Play(level);
        game.Step(60);
        Assert.Equal(("start", "start"), (vane.StateName, driftwood.StateName));
        level.Terminate();
        game.AwaitWayBack();
        game.Until(static () => InterfaceController.Instance.IsWindowSetuped<UI.Setup.Message.StateMessage>(), "The word about it");
        Assert.Equal("repaired", vane.StateName);
        InterfaceController.Instance.CloseAllWindows();
        game.Until(() => driftwood.StateName == "gone", "The driftwood");
        Assert.Empty(game.Faults);
    }

    /// <summary>Nothing is saved before the scene has ended, so a game that is killed would lose the won level.</summary>
    [Fact]
    public void A_level_that_was_asked_for_as_a_scene_began_comes_after_the_scene()
    {
        using var game = new GameUnderTest();
        game.EnterPlace();
        Lamp.StartInteraction(null);
        GlobalQuestManager.Instance.GetActiveQuest()!.Finish();
        ObjectScene.LetStoryGoFirst();
        Assert.True(ObjectScene.IsTellingStory);
        game.Until(
            static () =>
            {
                (GameUnderTest.Find("Rewards/Collect") ?? GameUnderTest.Find("Skip"))?.Press();
                return GameUnderTest.Find("LevelStart/Whole/Go") is not null;
            },
            "The level");
        Assert.False(ObjectScene.IsTellingStory);

        // The next quest ends behind that window.
        GlobalQuestManager.Instance.GetActiveQuest()!.Finish();
        game.Step(60);
        game.Tap("LevelStart/Whole/Go");
        Assert.Equal((true, false), (ObjectScene.IsTellingStory, ObjectScene.IsSceneLoading));
        Assert.Empty(game.Faults);
    }

    /// <summary>When the game is killed: after the first move, after the last one, and at the window of the win.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void What_a_killed_game_has_left_behind_is_settled_once(int moment)
    {
        (string State, int Level, int Crystals, int Lives) before;
        using (var game = new GameUnderTest())
        {
            game.EnterPlace();
            before = Course;
            Begin(game);
            ((IMovesListener)UIBorder.Instance!).OnMoveMade();
            if (moment > 0)
                GameUnderTest.EndLevel(isWin: true);
            if (moment > 1)
                game.AwaitWin();
        }
        using (var game = new GameUnderTest())
        {
            game.EnterPlace();
            if (moment == 0)
            {
                game.AwaitLevelStart();
                Assert.Equal(("first-level", before.Level, before.Crystals, before.Lives - 1), Course);
                game.Tap("LevelStart/Whole/Close");
                game.Until(static () => Lamp.StateName == "start", "The first state");
                return;
            }
            if (moment == 1)
            {
                game.AwaitWin();
                game.Tap("LevelWin/Tap");
            }
            game.Until(static () => Lamp.StateName == "less", "The next state");
            Assert.Equal(("less", before.Level + 1, before.Crystals + 50, before.Lives), Course);
            // It asks for another level, not for the same win again.
            Lamp.ChangeState("first-level");
            game.AwaitLevelStart();
            Assert.Empty(game.Faults);
        }
    }

    /// <summary>Lives were endless when the first one began, say.</summary>
    [Fact]
    public void Who_has_no_life_for_the_next_of_several_levels_comes_back_to_the_place()
    {
        using var game = new GameUnderTest();
        game.EnterPlace();
        EnterMill(game);
        var pipes = ObjectScene.CurrentLocation!.Objects.FindByName("objects/ml_1_07_carl/pipes")!;
        pipes.StartInteraction(null);
        game.PlayOfferedLevel();
        PortfolioManager.Instance.SetLives(0);
        PortfolioManager.Instance.LifeRestoreTime = SynchronousDateTime.UtcNowTimeStamp + 1000;
        GameUnderTest.EndLevel(isWin: true);
        game.AwaitWin();
        game.Tap("LevelWin/Tap");
        game.Until(static () => GameUnderTest.Find("LevelLives/Whole/Close") is not null, "The question for lives");
        game.Step(60);
        game.Tap("LevelLives/Whole/Close");
        game.Until(static () => !ObjectScene.IsInsideM3Level() && !ObjectScene.IsSceneLoading, "The place");
        Assert.Equal("start", pipes.StateName);
        Assert.Empty(game.Faults);
    }

    /// <summary>Its first scene has been told: no level begins before its end.</summary>
    private static void EnterMill(GameUnderTest game)
    {
        SaveFacade.Locations.GetOrCreateLocation("location/ml_1_07_carl").VarsMap["intro"] = 1;
        LoadLocationCommand.CreateAndExecute("ml_1_07_carl");
        game.EnterPlace();
    }

    private static void Begin(GameUnderTest game)
    {
        Lamp.StartInteraction(null);
        game.PlayOfferedLevel();
    }
}
