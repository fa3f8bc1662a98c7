using GameCommands.KontagentCustomEvents;

namespace Match3.Infrastructure;

/// <summary>
/// Starts a level when the player has a life and the game is ready. While another one is being started or played, the request is dropped.
/// <code>StartMatch3Command.Execute(new M3Level("12", "12", source, level => …));</code>
/// </summary>
public sealed class StartMatch3Command : AbstractCommand
{
    private readonly M3Level _level;

    private StartMatch3Command(M3Level level) => _level = level;

    private static bool CanStart => GameState.IsReady && !ObjectScene.IsSceneLoading;

    public static void Execute(string levelId, string levelVisualName, TrackParams trackData, Action<M3Level>? onEnd = null) =>
        Execute(new M3Level(levelId, levelVisualName, trackData, onEnd));

    public static void Execute(M3Level level)
    {
        if (level.LetsStoryGoFirst(() => Execute(level)) || StartMatch3IfEnoughLives(level))
            return;
        LevelNeighbours.Windows.ShowLives(null, () =>
        {
            if (PortfolioManager.Instance.HasLives)
                Execute(level);
            else
                level.Dropped?.Invoke();
        });
    }

    public static bool StartMatch3IfEnoughLives(M3Level level)
    {
        if (!PortfolioManager.Instance.HasLives)
            return false;
        new StartMatch3Command(level).Execute();
        return true;
    }

    protected override void ExecInternal()
    {
        if (CanStart)
            TryStart();
        else
            SceneEvent.Ready.AddListener(StartOnSceneReady);
    }

    private void StartOnSceneReady()
    {
        // Another request that has waited, too, may have been first.
        if (!CanStart)
            return;
        SceneEvent.Ready.RemoveListener(StartOnSceneReady);
        TryStart();
    }

    private void TryStart()
    {
        if (InterfaceNeighbours.Debug.AreLevelsSkipped)
            _level.WinMatch3Silent();
        else if (!LevelNeighbours.Windows.IsStartOpen && ObjectScene.CurrentM3Level is null)
            _level.StartM3Level();
        else
            _level.Dropped?.Invoke();
        NotifyComplete();
    }
}
