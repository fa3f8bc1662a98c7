/*
 * Decides when the device is quiet enough and then starts background downloads for clusters whose
 * questlines are near. A request to check waits for the next ready scene, then a routine waits
 * until the first level is done and some seconds more. After that, loading starts at once or when
 * the start level is completed. Nearness is the number of steps back through the configured
 * questlines to one found in the save. Init has to run first, because the empty configuration used
 * until then names no clusters.
 */
using Bundles;
using Kernova.Bundles;
using Kernova.Connection;

namespace Mirel.Travel;

/// <summary>Fetches the packs of places in the background before the player gets there. Whatever fails is fetched at the gate.</summary>
public sealed class ClustersLoadingManager : Singleton<ClustersLoadingManager>
{
    /// <summary>How many questlines ahead content is fetched.</summary>
    private const int CLUSTERS_AHEAD_COUNT = 0;

    /// <summary>
    /// Stands for no way there. It only has to be far above the number of questlines fetched ahead.
    /// </summary>
    private const int OutOfSight = 999;

    // The first levels have the connection and the device to themselves.
    private const string FirstLevel = "3";
    private const string StartLevel = "10";

    private JConfigClustersQuestlines _config = new();
    private bool _isWaiting;

    public void Init() => _config = ConfigManager.GetConfig<JConfigClustersQuestlines>(JConfigClustersQuestlines.CONFIG_NAME) ?? new();

    /// <summary>Looks for something to fetch when the place that loads now is ready.</summary>
    public void WaitForSceneLoadingForCheck()
    {
        // Removing first keeps a single subscription, however often this is called.
        InterfaceNeighbours.Course.Ready -= OnSceneReady;
        InterfaceNeighbours.Course.Ready += OnSceneReady;
    }

    public void StartLoadingNearClusters()
    {
        if (!TravelNeighbours.Course.HasQuestlines)
        {
            Log.Error("GlobalQuestManager.Instance() == null in ClustersLoadingManager");
            return;
        }
        if (AssetsDebugger.UseLocalAssets)
            return;
        // The query is lazy and runs in the loop below. Clusters that are due for deletion are
        // taken out, or they would be fetched only to be deleted again.
        var near = _config.OpeningQuestlinesForCluster.Where(cluster => IsNear(cluster.Value)).Select(static cluster => cluster.Key);
        foreach (string cluster in RemoveFinishedClusters(near).Where(static cluster => !ClustersInfo.IsBuiltInPack(cluster)))
        {
            var load = LoadClusterPackCommand.GetForCluster(cluster);
            // A pack that is already loading, from here or elsewhere, keeps its own settings and
            // priority.
            if (load.Executing)
                continue;
            load.ConnectionCheckBehaviour = ConnectionCheckBehaviour.Silent;
            load.downloadPriority = PriorityRequest.BackClusterPack;
            load.Execute();
        }
    }

    private static IEnumerable<string> RemoveFinishedClusters(IEnumerable<string> clusters) =>
        clusters.Except(RemoveUnnecessaryLocationsCommand.GetClustersToDelete(RemoveUnnecessaryLocationsCommand.GetLocationsToDelete()));

    /// <summary>
    /// The main questline and active ones always qualify. An expired one does only if it can be
    /// prolonged, and one not yet begun only if it is released and hasn't disappeared.
    /// </summary>
    private static bool NeedToPreload(QuestlineCourse questline) => questline switch
    {
        { Type: QuestLineTypeEnum.MainQuestLine } or { State: QuestLineStateEnum.Active } => true,
        { State: QuestLineStateEnum.Expired } => questline.Settings.CanBeProlonged,
        { State: QuestLineStateEnum.Locked or QuestLineStateEnum.Available } => questline.Settings is { IsDisappeared: false, IsReadyForRelease: true },
        _ => false,
    };

    /// <summary>
    /// A cluster that no questline opens is always near. That test comes first because Min throws
    /// on an empty list.
    /// </summary>
    private bool IsNear(List<string> openingQuestlines) =>
        openingQuestlines.Count == 0 || openingQuestlines.Min(CountStepsTo) <= CLUSTERS_AHEAD_COUNT;

    private int CountStepsTo(string questline)
    {
        if (TravelNeighbours.Course.FindQuestline(questline) is { } found)
            return NeedToPreload(found) ? GetPreviousQuestlinesCountToAvailable(questline, []) : OutOfSight;
        Log.Error($"questline with name '{questline}' not exist in GlobalQuestManager");
        return OutOfSight;
    }

    /// <summary>From the questline back to one that the player has begun.</summary>
    /// <param name="visited">Questlines can form circles.</param>
    private int GetPreviousQuestlinesCountToAvailable(string questline, HashSet<string> visited)
    {
        // A questline in the save has been begun, so the way back ends here. If B follows A, C
        // follows B and only A is saved, A gives 0, B 1 and C 2; with 0 questlines ahead, only
        // what A opens is near.
        if (SaveFacade.Quests.GetQuestLine(questline) is not null)
            return 0;
        if (_config.PreviousQuestlinesForQuestline.GetValueOrDefault(questline) is not { Count: > 0 } previous)
            return OutOfSight;
        visited.Add(questline);
        int steps = previous.Where(name => !visited.Contains(name))
            .Select(name => GetPreviousQuestlinesCountToAvailable(name, visited))
            .DefaultIfEmpty(OutOfSight)
            .Min();
        // Only the path being walked is remembered. Left in, the questline would block other
        // branches that pass through it too.
        visited.Remove(questline);
        // The cap keeps dead ends from adding up: however long the chain, the result is at most
        // 1000.
        return int.Min(steps, OutOfSight) + 1;
    }

    private void OnSceneReady()
    {
        // Each request is good for one scene. If the server version isn't loaded by then, nothing
        // happens until the next request.
        InterfaceNeighbours.Course.Ready -= OnSceneReady;
        if (_isWaiting || !BundlesModel.Instance.IsServerVersionLoaded)
            return;
        _isWaiting = true;
        Loom.QueueOnMainThread(WaitForQuietTime());
    }

    private IEnumerator<Wait> WaitForQuietTime()
    {
        // Asks every three seconds, and waits at least once even if the level is already done.
        do
            yield return Wait.RealSeconds(3);
        while (!SaveFacade.Match3.IsLevelCompleted(FirstLevel));
        yield return Wait.RealSeconds(7);
        _isWaiting = false;
        if (SaveFacade.Match3.IsLevelCompleted(StartLevel))
            StartLoadingNearClusters();
        else
            SignalsContext.GetEventSignalByEvent(EventEnum.Match3LevelCompleted.GetName()).AddListener(OnLevelCompleted);
    }

    /// <summary>
    /// Hears of every completed level and acts only on the start level.
    /// </summary>
    private void OnLevelCompleted(string evt, string? level, string? location, int value)
    {
        if (level == StartLevel)
            StartLoadingNearClusters();
    }
}
