using AutoFix;
using GameCore.Scripting;
using Kernova.Bundles;
using KontagentCustomEvents;
using Mirel.Tutorial;
using Scripts.Scripting;

namespace Mirel.Travel;

/// <summary>Covers the screen and leaves the place from before.</summary>
public sealed class PreLoadingActionsCommand(string location) : AbstractPhaseCommand(M3PhaseName.LOADING_SCENE_PREPARE)
{
    protected override void ExecInternal()
    {
        PerformanceTrackingManager.EndMeasures();
        InterfaceController.Instance.ShowMainUI(isShow: false, force: false);
        ObjectScene.IsSceneLoading = true;
        // No scene of the place begins any more. It would be cut here, and never come again.
        ScriptEngine<MirelsScriptCase, MirelOperationsAgregator>.Instance.Stop();
        SceneEvent.StartLoad.Dispatch(location);
        LoadingScreen.Instance.StartLoading(UnloadOldContent, location);
    }

    private void UnloadOldContent()
    {
        bool isFirst = !ObjectScene.IsLocationActive();
        if (!isFirst && CollectionSceneController.HasActiveScene && !LoadingScreen.Instance.NeedDramaturgGates)
            CollectionSceneController.Instance.UnloadScene(null);
        ScriptEngine<MirelsScriptCase, MirelOperationsAgregator>.Instance.DestroyCurrentScript();
        ObjectScene.UnloadLocation();
        BundlesCache.UnloadSceneBundle(withContainedAssets: true);
        SignalsContext.Pause = true;
        // What was unloaded is taken down at the end of this frame.
        Loom.CallInNextFrame(() =>
        {
            if (!isFirst)
                UnusedMemory.Free();
            NotifySuccess();
        });
    }
}

/// <summary>Builds the place's scene.</summary>
public sealed class LoadSceneAsyncCommand(string location) : AbstractProgressCommand
{
    protected override void ExecInternal()
    {
        LocationScene.Build(location);
        NotifySuccess();
    }

    protected override void CompleteWithTime(float time) =>
        Kernova.Analytics.TrackLoadingCommand.CompletePhaseWithTime(M3LoadingPhaseTypes.Get(M3PhaseName.LOAD_SCENE_ASYNC), time);
}

/// <summary>Brings the place to life, as the save has it.</summary>
public sealed class SetUpLocationCommand(string location) : AbstractPhaseCommand(M3PhaseName.SETUP_LOCATION)
{
    protected override void ExecInternal()
    {
        if (ObjectScene.GetCurrentInstance() is null)
        {
            LogError("Object scene is null");
            Terminate();
            return;
        }
        if (ObjectScene.FindCurrentLocation() is not { } place)
        {
            LogError($"Can't find serialized ({typeof(LocationController).FullName}) for location '{location}'!");
            Terminate();
            return;
        }
        ScriptingProviders.LocationProvider.DropCachedLocation(location);
        place.Setup(location);
        LocationScene.Arrange(place);
        NotifySuccess();
    }

    protected override string GetLogName() => $"{base.GetLogName()} location '{location}'";
}

/// <summary>Shows the part of the place where the player goes on.</summary>
public sealed class FinalizeLocationLoadingCommand() : AbstractPhaseCommand(M3PhaseName.FINALIZE_LOCATION)
{
    protected override void ExecInternal()
    {
        if (ObjectScene.CurrentLocation is { } place)
        {
            CameraController.Instance?.ShowLocation(place);
            if (place.Avatar.GetAvatarObject() is null && FindQuestTarget(place) is { } target)
                CameraController.Instance?.SetCameraPositionImmediately(target.GetWorldCenter());
        }
        TutorialsManager.Instance.TryStart();
        NotifySuccess();
    }

    /// <summary>What the player has to do next in this place.</summary>
    private static LocationObject? FindQuestTarget(LocationController place) =>
        GlobalQuestManager.Instance.GetQuestlineByLocation(place.Name!)?.GetActiveQuests()
            .SelectMany(static quest => (IEnumerable<ObjectTask>?)quest.TaskList ?? [])
            .Where(static task => !task.IsComplete)
            .Select(static task => GlobalQuestManager.GetTargetLocationObject(task.Config))
            .FirstOrDefault(static target => target is not null);
}

/// <summary>The place stands: the game goes on.</summary>
public sealed class PostLoadingActionsCommand(string location) : AbstractPhaseCommand(M3PhaseName.POSTLOADING_ACTIONS)
{
    protected override void ExecInternal()
    {
        InterfaceController.Instance.ShowMainUI(isShow: true, force: false);
        SignalsContext.Pause = false;
        GlobalQuestManager.Instance.CheckActiveQuestsForComplete();
        ClustersLoadingManager.Instance.WaitForSceneLoadingForCheck();
        AutoFixScript.Execute();
        LoadLockFile.Delete();
        SceneEvent.FinishLoad.Dispatch(location);
        PerformanceTrackingManager.StartMeasures(GameModeType.Location, location);
        NotifySuccess();
    }
}

/// <summary>The end of every loading: the screen opens, and the player can go on. If another place was asked for meanwhile, it stays closed.</summary>
public sealed class HideLoadingAndDispatchReadyCommand : AbstractFakeProgressCommand
{
    protected override void ExecInternal()
    {
        UnusedMemory.Free();
        if (LoadLocationCommand.IsPending())
            DispatchReady();
        else
            LoadingScreen.Instance.FinishLoading(DispatchReady);
        NotifySuccess();
    }

    private static void DispatchReady()
    {
        // What talks and levels will show.
        Assets.BuiltIn.LoadPicturesAhead("people", Match3.LoadingScreen.Pictures, "board");
        LevelWarmUp.Begin();
        GameState.Instance.SetGameIsReady();
        DisconnectAnalytics.SendAnalytics();
        ObjectScene.IsSceneLoading = false;
        Log.Info("The player is in", ObjectScene.GetCurrentLocationName());
        SceneEvent.Ready.Dispatch();
        SignalsContext.Dispatch(EventEnum.CurrentSceneType, $"{ObjectScene.CurrentSceneType}");
    }
}
