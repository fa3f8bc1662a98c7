using Mirel.Tutorial;

namespace Mirel.Travel;

/// <summary>Whether the game is ready, and whether it pauses. From ready on the save is written: now and then, and whenever the game pauses or ends.</summary>
public sealed class GameState : MBSingleton<GameState>
{
    private bool _isReady;
    private bool _isPaused;
    private bool _isReset;

    public static bool IsReady => HasInstance() && Instance is { _isReady: true, _isReset: false };

    public static bool IsPaused => HasInstance() && Instance._isPaused;

    /// <summary>The last step of the start. Only the first call counts.</summary>
    public void SetGameIsReady()
    {
        if (_isReady)
            return;
        _isReady = true;
        SignalsContext.Dispatch(EventEnum.GameIsReady);
        InterfaceNeighbours.World.IsWorldInteractionEnabled = true;
        SaveLoop.Start();
        if (!SaveFacade.IsFirstGameSession)
            Stats.Increment(StatParam.session_count, 1);
        SaveLoop.SaveTo(SaveFlags.Cloud | SaveFlags.S3);
    }

    /// <summary>Ends the game without saving again, which would bring back what a developer has just deleted or replaced.</summary>
    public void ResetGame()
    {
        _isReset = true;
        Engine.Game.Current.RequestQuit();
    }

    /// <summary>The last save for now. Reminders may come from here on.</summary>
    public static void StopGameplay()
    {
        SaveLoop.StopAndExit();
        NotificationManager.EnableNotifications();
    }

    protected override void OnPause(bool paused)
    {
        _isPaused = paused;
        AdsVideoManager.Instance.OnApplicationPause(paused);
        if (paused)
        {
            StopGameplay();
            return;
        }
        NotificationManager.DisableNotifications();
        Stats.TryIncrementUniqueActiveDays();
        if (!ObjectScene.IsInsideM3Level())
            SaveLoop.Start();
    }

    protected override void OnQuit()
    {
        if (!_isReset)
            StopGameplay();
    }
}

/// <summary>What the save learns from the game that runs. Features that hold the answers give them here.</summary>
public sealed class LiveGame : ILiveGame
{
    public bool IsReady => GameState.IsReady;

    public bool HasStatistics => Stats.IsInited;

    public bool HasPayments => Stats.GetIntParam(StatParam.payment_count) > 0;

    public string? CurrentLocation => ObjectScene.CurrentLocation?.Name;

    public void NoteActivity() => Stats.SetParamToCurrentTime(StatParam.last_act_time);
}

/// <summary>How far the game is, for windows and other features.</summary>
public sealed class GameCourse : IGameCourse
{
    public event Action<string> StartLoad { add => SceneEvent.StartLoad.AddListener(value); remove => SceneEvent.StartLoad.RemoveListener(value); }

    public event Action Ready { add => SceneEvent.Ready.AddListener(value); remove => SceneEvent.Ready.RemoveListener(value); }

    public bool IsReady => GameState.IsReady;

    public bool IsSceneLoading => ObjectScene.IsSceneLoading;

    public bool IsLocationActive => ObjectScene.IsLocationActive();

    public bool IsTellingStory => ObjectScene.IsTellingStory;

    public void LetStoryGoFirst() => ObjectScene.LetStoryGoFirst();

    public bool IsSceneOwed => GlobalQuestManager.HasInstance() && GlobalQuestManager.Instance.IsSceneOwed;

    public bool IsSkippingNow => GlobalQuestManager.IsSkippingNow;

    public bool IsTutorialActive => TutorialsManager.Instance.IsAnyTutorialActive();
}

/// <summary>Where the player is, for conditions and for the economy.</summary>
public sealed class CurrentPlace : IPlaceState, Economy.ICurrentPlace
{
    public string? Name => ObjectScene.CurrentLocation?.Name;

    public bool IsInsideM3Level => ObjectScene.IsInsideM3Level();

    public string? QuestlineShortName => ObjectScene.GetCurrentQuestlineName()?.Replace(ObjectScene.QuestlineFolder, "");

    public string? GetObjectState(string objectName) => ObjectScene.CurrentLocation?.Objects.FirstOrDefault(obj => obj.Name == objectName)?.StateName;
}
