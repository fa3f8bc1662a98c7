using Match3.Infrastructure;
using Mirel.Tests.Ui;

namespace Mirel.Tests;

/// <summary>The start of the real game, one run after another on the same folder.</summary>
public sealed class StartTests
{
    [Fact]
    public void The_next_run_finds_what_the_last_one_left()
    {
        // Another test may have played long enough to save.
        SavedGames.Delete();
        using (new InterfaceUnderTest())
        {
            Assert.True(SaveFacade.IsFirstGameSession);
            GameState.Instance.SetGameIsReady();
            M3Level.CompleteM3Level("1");
            SaveFacade.MiscInfo.SaveMusic(false);
        }
        using (var run = new InterfaceUnderTest())
        {
            Assert.False(SaveFacade.IsFirstGameSession);
            Assert.Equal(2, M3LevelController.CurrentLevelId);
            Assert.False(SaveFacade.MiscInfo.Settings!.Music);
            Assert.Equal((1, 5), (SaveFacade.UserInfo.Level, SaveFacade.UserInfo.Lives));
            Assert.Empty(run.Faults);
        }
        SavedGames.Delete();
    }
}
