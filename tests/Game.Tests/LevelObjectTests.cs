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
        Lamp.StartInteraction(null);
        game.AwaitLevelStart();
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

    private static void Begin(GameUnderTest game)
    {
        Lamp.StartInteraction(null);
        game.PlayOfferedLevel();
    }
}
