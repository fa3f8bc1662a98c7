using Match3.ECS.Listeners;
using Match3.Infrastructure;

namespace Common;

/// <summary>The road into a level and out of it.</summary>
internal sealed partial class GameUnderTest
{
    /// <summary>The window from which a level begins, and begins again after a loss.</summary>
    public void AwaitLevelStart() => Until(static () => Find("LevelStart/Whole/Go") is not null, "The start window");

    /// <summary>From that window to the board. Nobody teaches this player there.</summary>
    public void PlayOfferedLevel()
    {
        SaveFacade.Tutorials.SetTutorialPassed("1");
        AwaitLevelStart();
        Tap("LevelStart/Whole/Go");
        AwaitBoard();
    }

    /// <inheritdoc cref="PlayOfferedLevel"/>
    /// <param name="level">Begins without its window.</param>
    public void Play(M3Level level)
    {
        SaveFacade.Tutorials.SetTutorialPassed("1");
        StartMatch3Command.Execute(level.SetShouldSkipLevelDescription(true));
        AwaitBoard();
    }

    public void AwaitBoard() => Until(static () => UIBorder.IsGameStarted && !ObjectScene.IsSceneLoading, "The board");

    /// <summary>As the board does it.</summary>
    public static void EndLevel(bool isWin) => ((IGameCompleteListener)UIBorder.Instance!).OnGameComplete(isWin);

    public void AwaitWin() => Until(static () => Find("LevelWin/Tap") is { Interactable: true }, "The win window");

    public void AwaitWayBack() => Until(static () => ObjectScene.CurrentM3Level is null && !ObjectScene.IsSceneLoading, "The place");
}
