using Mirel.Persistence;
using Mirel.Statistics;

namespace Mirel.App;

/// <summary>Whether the game is ready. From then on the save is written: now and then, and whenever the game pauses or ends.</summary>
public sealed class GameState : MBSingleton<GameState>
{
    private bool _isReady;

    public static bool IsReady => HasInstance() && Instance._isReady;

    /// <summary>The last step of the start.</summary>
    public void SetGameIsReady()
    {
        if (_isReady)
            return;
        _isReady = true;
        SaveLoop.Start();
        if (!SaveFacade.IsFirstGameSession)
            Stats.Increment(StatParam.session_count, 1);
    }

    protected override void OnPause(bool paused)
    {
        if (!_isReady)
            return;
        if (paused)
        {
            Leave();
            return;
        }
        NotificationManager.DisableNotifications();
        Stats.TryIncrementUniqueActiveDays();
        SaveLoop.Start();
    }

    protected override void OnQuit() => Leave();

    private static void Leave()
    {
        SaveLoop.StopAndExit();
        NotificationManager.EnableNotifications();
    }
}

/// <summary>What the save learns from the game that runs. Features that hold the answers give them here.</summary>
public sealed class LiveGame : ILiveGame
{
    public bool IsReady => GameState.IsReady;

    public bool HasStatistics => Stats.IsInited;

    public string? CurrentLocation => null;

    public void NoteActivity() => Stats.SetParamToCurrentTime(StatParam.last_act_time);
}
