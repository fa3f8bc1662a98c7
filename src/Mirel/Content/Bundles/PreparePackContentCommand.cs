using Kernova.Analytics;
using Kernova.Connection;
using Kernova.Utils.Files;

namespace Kernova.Bundles;

/// <summary>
/// Sees to it that a place can be opened: its pack is installed, undamaged and up to date. What is missing comes from the
/// archive on the device, or else from the server. When it cannot come, the content from before will do; without any, the
/// player is asked to try again.
/// </summary>
public sealed class PreparePackContentCommand(string? packName) : AbstractProgressCommand
{
    private const float PatienceWithServer = 5;

    private bool _hasFormerContent;
    private bool _isInstalling;

    /// <summary>The content comes from the server. Gets the percentage that is here.</summary>
    public event Action<int>? Downloading;

    private static BundlesModel Model => BundlesModel.Instance;

    private string Cluster => packName!;

    /// <param name="location">Without "location/".</param>
    public static PreparePackContentCommand GetForLocation(string location)
    {
        string? cluster = ClustersInfo.GetPackNameForScene(location);
        if (cluster is null)
            Log.Warning(LogSegment.GD, $"PreloadPackCommand: cluster for location '{location}' not defined in the cluster config", BundlesSysConst.CLUSTERS_CONFIG_NAME);
        return new PreparePackContentCommand(cluster);
    }

    /// <summary>The place is on this device, or there is a server that can have it.</summary>
    /// <param name="location">Without "location/".</param>
    public static bool IsWithinReach(string location) =>
        ClustersInfo.GetPackNameForScene(location) is not { } cluster
        || ClustersInfo.IsBuiltInPack(cluster)
        || Model.IsServerVersionLoaded
        || File.Exists(PackDescription.GetPath(cluster))
        || (Model.GetActualClusterPackName(cluster) is { } pack && File.Exists(Model.FindArchive(pack)));

    protected override void ExecInternal()
    {
        if (packName is null)
        {
            NotifyComplete();
            return;
        }
        bool isBuiltIn = ClustersInfo.IsBuiltInPack(packName);
        if (isBuiltIn)
        {
            bool isOutdated = !Model.IsBuiltInClusterUpToDate(packName);
            LogVerbose($"Need update BuiltIn clusterPack '{packName}': {isOutdated}");
            if (!isOutdated)
            {
                NotifySuccess();
                return;
            }
        }
        if (string.IsNullOrEmpty(Model.GetActualClusterPackName(packName)))
        {
            LogError($"No version file names a pack for cluster '{packName}'");
            NotifyComplete();
            return;
        }
        _hasFormerContent = isBuiltIn;
        // On the first visit there is nothing to find fault with.
        if (!File.Exists(PackDescription.GetPath(packName)))
        {
            Fetch();
            return;
        }
        RunThen(new VerifyPackContentCommand(packName), installed =>
        {
            _hasFormerContent |= installed.IsWhole;
            if (installed.Success)
                NotifySuccess();
            else
                Fetch();
        });
    }

    protected override string GetLogName() => $"{base.GetLogName()} Cluster = {packName}";

    protected override void CompleteWithTime(float time) => TrackLoadingCommand.CompletePhaseWithTime(LoadingPhaseTypes.Get(PhaseName.PRELOAD_PACK), time);

    private void Fetch()
    {
        if (Model.IsServerVersionLoaded)
            Download();
        else
            Install(WaitForVersion);
    }

    private void Download()
    {
        var load = LoadClusterPackCommand.GetForCluster(Cluster);
        load.downloadPriority = PriorityRequest.ClusterPack;
        load.repeatDownloadIfFails = !_hasFormerContent;
        load.ConnectionCheckBehaviour = _hasFormerContent ? ConnectionCheckBehaviour.Silent : ConnectionCheckBehaviour.NoInternetSignal;
        // Those who pass it on count it as a part of the whole.
        load.AddProgressHandler(progress =>
        {
            // A pack that takes too long goes on unseen.
            if (Executing)
                Downloading?.Invoke((int)progress.Progress);
        });
        load.AddProgressHandler(OnProgress);
        if (_hasFormerContent)
            GoOnAfter(PatienceWithServer);
        RunThen(load, _ =>
        {
            if (load.Success)
                Install(OfferRetry);
            else if (!UseFormerContent("the new pack is out of reach"))
                NotifyComplete();
        });
    }

    /// <summary>The new pack still comes, for the next visit.</summary>
    private void GoOnAfter(float seconds)
    {
        int run = RunNumber;
        Loom.DelayCall(
            () =>
            {
                if (Executing && run == RunNumber && !_isInstalling)
                    UseFormerContent("the new pack takes too long");
            },
            seconds);
    }

    /// <param name="onFailure">Gets the reason when there is no other content either.</param>
    private void Install(Action<string?> onFailure)
    {
        _isInstalling = true;
        string archive = Model.FindArchive(Model.GetActualClusterPackName(Cluster)!);
        RunThen(new InstallPackCommand(Cluster, archive), install =>
        {
            if (install.Success)
                NotifySuccess();
            else if (!UseFormerContent(install.ErrorMessage))
                onFailure(install.ErrorMessage);
        });
    }

    private bool UseFormerContent(string? reason)
    {
        if (!_hasFormerContent)
            return false;
        LogWarning("Goes on with the content from before:", reason);
        NotifySuccess();
        return true;
    }

    private void OfferRetry(string? reason)
    {
        Report($"Downloaded pack for cluster '{packName}' decompression/verification failed!\n{reason}");
        var archive = new FileInfo(Model.FindArchive(Model.GetActualClusterPackName(Cluster)!));
        if (archive.Exists && NativeHelper.GetFreeDiskSpace() < archive.Length)
            FileFacade.DiskIsFullException(RetryOnce());
        else
            BundlesSignals.Instance.OnNoticeDownloadError(RetryOnce());
    }

    /// <summary>Only the server knows now what belongs here. Whoever gets its version file first lets this command go on.</summary>
    private void WaitForVersion(string? reason)
    {
        Report($"Cache for cluster '{Model.GetActualClusterPackName(Cluster)}' verification failed (wait for version downloading) !\n{reason}");
        Model.NeedTrackVersionDownloading();
        var goOn = RetryOnce();
        Model.OnServerVersionLoaded += goOn;
        RunThen(new DownloadServerVersionCommand(), download =>
        {
            if (download.Success)
                Model.ParseServerVersion(download.ResponseText);
            if (Model.IsServerVersionLoaded)
                goOn();
            else if (download.ErrorCode == ErrorCodes.NO_CONNECTION)
                ConnectionFacade.SendNoInternetSignal(GetType(), goOn);
            else
                BundlesSignals.Instance.OnNoticeDownloadError(goOn);
        });
    }

    private void Report(string message) => BugTrack.NotifyError(BugData.Get(this).Add(message).AddContext(packName));
}
