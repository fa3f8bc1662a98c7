using Bundles;
using Initialization;
using Kernova.Analytics;
using Kernova.Bundles;

namespace Mirel.Travel;

/// <summary>All that happens between two places, behind the loading screen. When a step fails, the player is asked, and all begins anew.</summary>
public sealed class LoadSceneQueue : ProgressQueueCommand
{
    private readonly string _location;

    private LoadSceneQueue(string location) : base(location, CommandFailBehaviour.Terminate)
    {
        _location = location;
        Fill();
    }

    /// <param name="location">With "location/".</param>
    public static LoadSceneQueue GetQueue(string location) => new(location);

    public override void NotifyComplete()
    {
        if (Success)
        {
            base.NotifyComplete();
            return;
        }
        LogError("Queue not success, completedCommand =", CompletedCommand?.ToString() ?? "null", "location=" + _location);
        CleanUp();
        new ShowSupportOnLoadCommand(CleanupAndRetry).Execute();
    }

    private void Fill()
    {
        BugTrack.AddGameMeta("Location", _location);
        if (!ConfigManager.IsConfigExist(_location))
        {
            LogError("Invalid location config. Location =", _location);
            return;
        }
        string shortName = _location.Replace(JConfigContentMap.LocationFolder, "");
        var content = PreparePackContentCommand.GetForLocation(shortName);
        content.Downloading += static percent => LoadingScreen.Instance.Visual!.TellDelivery(percent);
        content.AddCompleteHandler(static _ => LoadingScreen.Instance.UpdateVisualContent());

        AddProgress(new PreLoadingActionsCommand(_location), new(15));
        AddProgress(content, new(20, isFake: false));
        AddProgress(LoadSceneFromBundleCommand.GetForScene(shortName), new(5, isFake: false));
        AddProgress(new ReadScriptCommand(_location), ProgressSettings.ZERO);
        AddProgress(new LoadSceneAsyncCommand(_location), new(10, isFake: false));
        AddProgress(new NoLockDecoratorCommand(LoadTheme()), new(4, isFake: false));
        AddProgress(new SetUpLocationCommand(_location), new(35, fakeTime: 250));
        AddProgress(new LoadScriptCommand(), new(5, fakeTime: 400));
        AddProgress(new RemoveUnnecessaryLocationsCommand(_location), new(5));
        AddProgress(new FinalizeLocationLoadingCommand());
        AddProgress(new PostLoadingActionsCommand(_location));
    }

    /// <summary>So that the place is heard as soon as the player starts there.</summary>
    private LoadAudioClipCommand LoadTheme()
    {
        var theme = LoadAudioClipCommand.GetMusic(LocationMusicManager.GetLocationTheme(_location));
        theme.AddCompleteHandler(_ =>
        {
            if (theme.Clip is not null)
                AudioManager.GetInstance()?.CacheMusic(theme.Clip);
            TrackLoadingCommand.CompletePhaseWithTime(M3LoadingPhaseTypes.Get(M3PhaseName.CACHE_MUSIC), theme.ExecuteTime);
        });
        return theme;
    }

    private void CleanupAndRetry()
    {
        CleanUp();
        Fill();
        Retry();
    }
}

/// <summary>Opens the place in which the player's story goes on.</summary>
public sealed class LoadStartLocation : AbstractProgressCommand
{
    protected override void ExecInternal() => Loom.QueueOnMainThread(Load());

    protected override void CompleteWithTime(float time) => TrackLoadingCommand.CompletePhase(M3LoadingPhaseTypes.Get(M3PhaseName.UNDERCOMIX_QUEUE));

    /// <summary>Without an active quest the player goes on where the last game ended; without a connection, where the content is there.</summary>
    private static string FindLocation()
    {
        string?[] wishes = [TravelNeighbours.Course.ActiveLocation, SaveFacade.UserInfo.CurrentHouseName, StartSettingsConfig.Instance.InitLocation];
        return wishes.Where(static name => name.IsFilled()).Select(static name => LoadLocationCommand.GetPath(name!))
            .FirstOrDefault(static path =>
                ConfigManager.IsConfigExist(path)
                && PreparePackContentCommand.IsWithinReach(path[JConfigContentMap.LocationFolder.Length..]))
            ?? StartSettingsConfig.DEFAULT_INIT_LOCATION;
    }

    private IEnumerator<Wait> Load()
    {
        // Only then does the loading screen cover the place and take notice of its end.
        while (!LoadingScreen.Instance.Visual!.IsShowed)
            yield return Engine.Wait.NextFrame;
        var queue = LoadSceneQueue.GetQueue(FindLocation());
        queue.AddProgressHandler(OnProgress);
        queue.AddCompleteHandler(_ => NotifySuccess());
        queue.Execute();
    }
}
