using GameCore.Scripting;
using KontagentCustomEvents;
using Match3.ECS;
using Scripts.Scripting;
using LevelScreen = Match3.LoadingScreen;

namespace Mirel.Travel;

/// <summary>
/// The way from a place into a level, from one attempt to the next, and back. The level's scene is loaded over the place, which
/// rests meanwhile.
/// </summary>
public sealed partial class ObjectScene
{
    /// <summary>The one that is being played; null in a place.</summary>
    public static M3Level? CurrentM3Level { get; private set; }

    /// <summary>The player can't see the place: it is still loading, or they play a level.</summary>
    public static bool IsPlaceOutOfSight => IsSceneLoading || CurrentM3Level is not null;

    /// <summary>A scene of the place runs. No level begins before its end, not even one that the scene asks for.</summary>
    public static bool IsTellingStory => PlaceScript.IsExecuting;

    /// <summary>A scene that is due begins before anything else comes up.</summary>
    public static void LetStoryGoFirst() => PlaceScript.Hurry();

    private static bool IsPlayerBusy => IsPlaceOutOfSight || IsTellingStory
        || InterfaceController.Instance.HasActiveWindows || InterfaceNeighbours.World.HasWorldInteractionOccupants;

    /// <summary>Rests while a level is played.</summary>
    private static ScriptEngine<MirelsScriptCase, MirelOperationsAgregator> PlaceScript => ScriptEngine<MirelsScriptCase, MirelOperationsAgregator>.Instance;

    /// <summary>
    /// Acts in a later frame, when nothing lies over the place any more and its story has told all that is due. Else a scene would begin
    /// behind a window, and nothing that the player does from there would be saved before its end.
    /// </summary>
    public static void WhenFree(Action act) => Game.Current.Routines.Start(WaitAndAct(act));

    public static void OpenMatch3Scene(M3Level level)
    {
        if (CurrentM3Level is not null)
            return;
        BeginSwitch();
        InterfaceNeighbours.World.FinishAllDrops();
        // What is being said now would be stale after the level.
        LocationNeighbours.Bubbles.ClearAllTalks();
        LevelScreen.ShowTips(() =>
        {
            CurrentM3Level = level;
            if (IsInsideM3Level())
            {
                // The next level of an object that takes several.
                ReloadLevelScene();
                return;
            }
            SetLocationActive(false);
            TellStart(MATCH3_LOCATION_NAME);
            LoadLevelScene();
        });
    }

    /// <summary>Another attempt at the same level, with a fresh board.</summary>
    public static void RestartMatch3()
    {
        BeginSwitch();
        LevelScreen.ShowTips(static () =>
        {
            TellStart(MATCH3_LOCATION_NAME);
            UnloadLevelScene(static () => Game.Current.Scenes.Load(MATCH3_LOCATION_NAME, SceneChangedToM3));
        });
    }

    /// <summary>Takes the player back to the place.</summary>
    public static void CloseMatch3Scene()
    {
        BeginSwitch();
        LevelScreen.Show(static () =>
        {
            TellStart(GetCurrentLocationName());
            UnloadLevelScene(static () =>
            {
                GetCurrentInstance()?.Owner.Active = true;
                SetLocationActive(true);
                PerformanceTrackingManager.StartMeasures(GameModeType.Location, GetCurrentLocationName());
                Location.CameraController.Instance?.NeedRenderFloor();
                LevelScreen.Hide(EndLevel);
            });
        });
    }

    /// <summary>Ends a level whose object asks for another one at once. The place stays hidden.</summary>
    public static void StartNextMatch3()
    {
        BeginSwitch();
        TellStart(MATCH3_LOCATION_NAME);
        Finish(TakeLevel());
        IsSceneLoading = false;
        InterfaceController.Instance.PauseWindows(false);
        if (!LevelNeighbours.Stages.StartNextStage())
            LeaveEndedLevel();
    }

    /// <summary>No other level follows the one that has ended: whoever is still before its board comes back to the place.</summary>
    public static void LeaveEndedLevel()
    {
        if (IsSceneLoading || CurrentM3Level is not null || !IsInsideM3Level())
            return;
        CloseMatch3Scene();
        AudioManager.Instance.PlayMusicAfterM3();
    }

    /// <summary>For developers: goes on with the next level of the order.</summary>
    public static void DebugStartNextMatch3()
    {
        if (M3LevelController.CurrentLevel is not { } next)
            return;
        BeginSwitch();
        TellStart(MATCH3_LOCATION_NAME);
        Finish(CurrentM3Level);
        LevelNeighbours.Bonuses.Reset();
        CurrentM3Level = new M3Level(
            next.LevelName, $"{M3LevelController.CurrentLevelId}", new(GameCommands.KontagentCustomEvents.Match3LevelSource.CheatPanel));
        LevelScreen.ShowTips(ReloadLevelScene);
    }

    private static IEnumerator<Wait> WaitAndAct(Action act)
    {
        do
        {
            yield return Wait.NextFrame;
            if (!IsPlayerBusy)
                LetStoryGoFirst();
        }
        while (IsPlayerBusy);
        act();
    }

    private static void BeginSwitch()
    {
        PerformanceTrackingManager.EndMeasures();
        IsSceneLoading = true;
        // No scene of the place begins any more. It would go on over the board.
        PlaceScript.Stop();
        UIBorder.Instance?.EndPlay();
        InterfaceController.Instance.HideMainUI();
        InterfaceNeighbours.Match3.HideMatch3();
    }

    /// <summary>With all that lies around it.</summary>
    private static void SetLocationActive(bool isActive)
    {
        if (CurrentLocation?.Owner.Scene is not { } scene)
            return;
        foreach (var root in scene.RootObjects)
            root.Active = isActive;
    }

    private static M3Level? TakeLevel()
    {
        var level = CurrentM3Level;
        CurrentM3Level = null;
        return level;
    }

    private static void LoadLevelScene() => Game.Current.Scenes.Load(MATCH3_LOCATION_NAME, static scene =>
    {
        GetCurrentInstance()?.Owner.Active = false;
        InterfaceNeighbours.World.IsWorldInteractionEnabled = false;
        TrackLoadingTempCommand.Send("m3_level_loading_finish", CurrentM3Level?.Name);
        SceneChangedToM3(scene);
    });

    private static void UnloadLevelScene(Action whenDone)
    {
        if (Game.Current.Scenes.Get(MATCH3_LOCATION_NAME) is not { } scene)
        {
            whenDone();
            return;
        }
        Game.Current.Scenes.Unload(scene, _ => Loom.QueueOnMainThread(() =>
        {
            UnusedMemory.Free();
            whenDone();
        }));
    }

    private static void ReloadLevelScene() => UnloadLevelScene(LoadLevelScene);

    private static void SceneChangedToM3(Scene? scene)
    {
        if (scene is not null)
            Game.Current.Scenes.Current = scene;
        var level = CurrentM3Level!;
        var controller = FindController(scene);
        if (controller is null)
            BugTrack.NotifyError(BugData.Get(typeof(ObjectScene)).Add($"Can't get Match3Controller instance in scene '{scene?.Name}'!"));
        else
            EngineLog.Guard((controller, level), static run => SetUpBoard(run.controller, run.level));
        IsSceneLoading = false;
        TellEnd(level.Name);
        InterfaceController.Instance.ShowMainUI(isShow: true, force: false);
        SaveLoop.Stop();
        LevelScreen.Hide(() => BeginLevel(controller, level));
    }

    private static Match3Controller? FindController(Scene? scene)
    {
        if (scene is null)
            return null;
        foreach (var root in scene.RootObjects)
        {
            if (root.Get<Match3Controller>() is { } controller)
                return controller;
        }
        return null;
    }

    private static void SetUpBoard(Match3Controller controller, M3Level level)
    {
        controller.GameRecordName = GameRecordHandler.CurrentRecordName;
        controller.Init(Configuration.ViewPrefabs, Configuration.ViewHabits, level, new LevelRunParams
        {
            RandomSeed = level.Seed,
            StartBoostersExcludedPositions = LevelNeighbours.Guide.GetUsedCells(level),
            PersistenceProvider = new PersistenceProvider(),
            SkipBonusTime = ConfigMatch3Tutorial.IsLevelWithoutBonustime(level) || Configuration.IsBonusTimeOff,
            CollectCoinsAtGametime = LevelNeighbours.Bonuses.CollectCoinsAtGametime,
            UseBoardFade = ConfigMatch3.Instance.UseBoardFade && !Configuration.Settings.IsWeakDevice,
            RandomSpy = SysConsts.IsDebug ? RandomSpyView.CreateOnObject(controller.Owner) : null,
        });
    }

    private static void BeginLevel(Match3Controller? controller, M3Level level)
    {
        // The player has left before it was in full view.
        if (IsSceneLoading)
            return;
        if (controller.Alive() is { IsPlayable: true } playable)
            LevelNeighbours.Guide.ShowStartInfo(playable, level);
        else
            InterfaceController.Instance.ShowWindow(UI.Setup.Error.LevelBroken.Create(level.Terminate));
        PerformanceTrackingManager.StartMeasures(GameModeType.Match3, level.Name);
        Loom.CallInNextFrame(DispatchReady);
    }

    /// <summary>The place is back on screen.</summary>
    private static void EndLevel()
    {
        var level = TakeLevel();
        // First of all that follows. Who has none for the next of several levels has just been asked.
        if (level is not null && !Economy.PortfolioManager.Instance.HasLives)
            WhenFree(() => AskForLives(level));
        if (level is not null)
            Finish(level);
        else
            EngineLog.Guard(LevelNeighbours.Stages.FailCurrentScript);
        IsSceneLoading = false;
        InterfaceController.Instance.ShowMainUI(isShow: true, force: false);
        InterfaceNeighbours.World.IsWorldInteractionEnabled = true;
        if (level is { IsLost: true })
            InterfaceNeighbours.News.KeepQuiet();
        // At once: a quest that the level has completed shows its scene before the player can begin the next level.
        PlaceScript.Open();
        TellEnd(GetCurrentLocationName());
        DispatchReady();
    }

    /// <summary>A scene may have taken long enough for one.</summary>
    private static void AskForLives(M3Level lost)
    {
        if (!Economy.PortfolioManager.Instance.HasLives)
            LevelNeighbours.Windows.ShowLives(lost.Name, static () => { });
    }

    // Whoever hears of these may fail. The player is led on all the same.

    private static void Finish(M3Level? level) => EngineLog.Guard(level, static ended => ended?.Finish());

    private static void TellStart(string scene) => EngineLog.Guard(scene, SceneEvent.StartLoad.Dispatch);

    private static void TellEnd(string scene) => EngineLog.Guard(scene, SceneEvent.FinishLoad.Dispatch);

    private static void DispatchReady()
    {
        EngineLog.Guard(SceneEvent.Ready.Dispatch);
        SignalsContext.Dispatch(EventEnum.CurrentSceneType, $"{CurrentSceneType}");
    }
}
