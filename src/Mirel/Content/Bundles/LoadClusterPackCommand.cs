/*
 * Gets the archive of a cluster's pack onto the device and lets it count only after its checksum
 * has been compared. ExecInternal checks what is there first: a good archive goes straight to
 * TakeArchive, otherwise DownloadPackToStorage fetches one, and OnPackDownloaded sends it through
 * the same check. A failed download or a failed second check ends in OfferRetry. Callers share the
 * command through ActiveCommands, from its construction until NotifyComplete releases it.
 */
using Kernova.Connection;
using Kernova.Utils.Files;

namespace Kernova.Bundles;

/// <summary>
/// Brings the archive of a pack onto the device. What is installed stays as it is. There is one command for each cluster
/// at a time: who asks for it while it runs can make it more urgent.
/// </summary>
public sealed class LoadClusterPackCommand : AbstractProgressCommand
{
    private static readonly CommandsDictionary<LoadClusterPackCommand> ActiveCommands = new();

    private readonly string _clusterName;
    private readonly string _packsFolder = BundlesModel.Instance.ClustersPacksFolder;
    /// <summary>
    /// Set at the start of ExecInternal. packName and packDownloadPath derive from it, so neither
    /// is of use before that.
    /// </summary>
    private string _serverPackName = "";
    private PriorityRequest _priority = PriorityRequest.BackClusterPack;
    private DownloadFileCommand? _download;

    private LoadClusterPackCommand(string cluster)
    {
        _clusterName = cluster;
        // Entered at construction and not at the start of the run, so a second caller finds the
        // command even while it waits to be executed.
        ActiveCommands.Add(cluster, this);
    }

    /// <summary>Tell the player when the pack does not arrive, and try again. Otherwise the command fails.</summary>
    public bool repeatDownloadIfFails { get; set; }

    /// <summary>
    /// Read when a download is created. Unlike downloadPriority, a later change does not reach a
    /// download that is already running.
    /// </summary>
    public ConnectionCheckBehaviour ConnectionCheckBehaviour { get; set; } = ConnectionCheckBehaviour.NoInternetSignal;

    public PriorityRequest downloadPriority
    {
        get => _priority;
        set
        {
            _priority = value;
            // Before there is a download the value is only kept; DownloadPackToStorage passes it
            // on.
            _download?.Priority = value;
        }
    }

    private static BundlesModel Model => BundlesModel.Instance;

    private string packName => VersionToken.KeyOfPack(_serverPackName);

    private string packDownloadPath => Path.Combine(_packsFolder, _serverPackName);

    public static LoadClusterPackCommand GetForCluster(string cluster) => ActiveCommands.Get(cluster) ?? new LoadClusterPackCommand(cluster);

    public override void NotifyComplete()
    {
        // Released before the base class completes, so whoever asks for this cluster in response
        // gets a new command and not the finished one.
        ActiveCommands.Release(_clusterName, this);
        base.NotifyComplete();
    }

    protected override void ExecInternal()
    {
        _serverPackName = Model.GetServerClusterPackName(_clusterName) ?? "";
        // Without a name there is neither an archive nor a checksum to look for, so the command
        // ends with Success unset.
        if (_serverPackName.Length == 0)
        {
            NotifyToCrashReport($"Cluster pack for '{_clusterName}' not defined in the version file!");
            NotifyComplete();
            return;
        }
        RunThen(CheckArchive(), check =>
        {
            if (check.Success)
                TakeArchive();
            else if (AssetsDebugger.UseLocalAssets)
                GiveUp(check);
            else
                DownloadPackToStorage();
        });
    }

    protected override string GetLogName() => $"{base.GetLogName()} PackName = {_clusterName}";

    private CheckPackArchiveCommand CheckArchive() => new(Model.FindArchive(_serverPackName), packName, Model.GetServerClusterChecksum(packName));

    private void DownloadPackToStorage()
    {
        LogVerbose($"Need Redownload cluster pack for {_clusterName}...");
        // The server is asked for packName, but the file is stored under _serverPackName; mixing
        // them up would break the search for the archive.
        string url = $"{Model.RepositoryURL}{BundlesSysConst.CLUSTERS_GAME_FOLDER}/{packName}";
        _download = new DownloadFileCommand(url, packDownloadPath, useStreaming: true)
        {
            Priority = _priority,
            ConnectionCheckBehaviour = ConnectionCheckBehaviour,
            AsksForRoom = repeatDownloadIfFails,
        };
        _download.AddProgressHandler(OnProgress);
        RunThen(_download, OnPackDownloaded);
    }

    private void OnPackDownloaded(DownloadFileCommand download)
    {
        if (download.Success)
        {
            // A successful download only says that the file arrived; whether it is the right one
            // is decided by the checksum.
            RunThen(CheckArchive(), OnPackChecked);
            return;
        }
        BundlesSignals.Instance.OnTrackDownloadError(_serverPackName);
        OfferRetry();
    }

    private void OnPackChecked(CheckPackArchiveCommand check)
    {
        if (check.Success)
        {
            TakeArchive();
            return;
        }
        BugTrack.NotifyError(BugData.Get(this).Add(check.ErrorMessage!).AddContext(packName));
        // PreparePackContentCommand.IsWithinReach goes by the mere existence of an archive, so a
        // damaged one left here could pass for a pack that can be installed.
        FileFacade.DeleteSafe(packDownloadPath);
        OfferRetry();
    }

    /// <summary>From now on this pack counts, also without a connection.</summary>
    private void TakeArchive()
    {
        // The model learns of the new pack before other archives go. The other way round, an
        // interruption in between could leave it naming an archive that is deleted.
        Model.ActualizeClusterPackInfo(_clusterName);
        if (!AssetsDebugger.UseLocalAssets)
            ClusterArchives.Delete(_clusterName, spared: _serverPackName);
        NotifySuccess();
    }

    private void GiveUp(CheckPackArchiveCommand check)
    {
        LogError(check.ErrorMessage);
        NotifyComplete();
    }

    private void OfferRetry()
    {
        // Read only now, so a caller that joined during the download still decides how a failure
        // ends.
        if (repeatDownloadIfFails)
            BundlesSignals.Instance.OnNoticeDownloadError(RetryOnce());
        else
            NotifyComplete();
    }
}

/// <summary>Whether the archive of a pack is there and is the right one.</summary>
/// <param name="packName">Key of its checksum in the version file.</param>
public sealed class CheckPackArchiveCommand(string path, string packName, string? checksum) : AbstractThreadedCommand
{
    public string? ErrorMessage { get; private set; }

    protected override void ThreadFunction()
    {
        // The file is hashed only when it exists and there is a checksum to compare with. A
        // missing checksum counts as a failure. Each failing branch sets ErrorMessage, which
        // OnPackChecked relies on.
        if (!File.Exists(path))
            ErrorMessage = $"Downloaded file '{Path.GetFileName(path)}' not exists!";
        else if (checksum is null)
            ErrorMessage = $"Checksum key not exist for pack '{packName}'! See 'Version_...' and 'StreamingAssets/...'";
        else if (!FileFacade.IsFileMD5Equals(path, checksum))
            ErrorMessage = $"Checksum is wrong for pack '{packName}'! Need rebuild or refresh mirel-assets 'Version_...'";
        else
            Success = true;
    }
}
