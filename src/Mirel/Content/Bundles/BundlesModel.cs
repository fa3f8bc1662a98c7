using Kernova.Utils.Files;

namespace Kernova.Bundles;

/// <summary>
/// Which content there should be. It keeps three version files: the one that the game came with, the one of what this
/// device has installed, and the server's, once it has arrived.
/// </summary>
public sealed class BundlesModel(BundlesSettings settings, IFiles files) : Inst<BundlesModel>, IConfigsUpdateNameProvider
{
    private const string TrackVersionKey = "kernova.bundles.track_version_download";

    private VersionToken _builtInVersion = new();
    private VersionToken _currentVersion = new();
    private VersionToken _serverVersion = new();

    /// <summary>Listeners are called once and then forgotten.</summary>
    public event Action? OnServerVersionLoaded;

    public string RepositoryURL { get; } = settings.repositoryURL;

    public string ABTestURL { get; } = settings.ABTestURL;

    public string OfflineRepositoryPath { get; } = settings.OfflineRepositoryPath;

    public string OfflineRepositoryDir { get; } = settings.OfflineRepoDir;

    public IReadOnlyList<UIBundleAndPriority> UIBundlesToPreload { get; } = settings.UIBundlesToPreload;

    /// <summary>Configs or texts are others than when the game started.</summary>
    public bool IsConfigsUpdateChangedThisSession { get; private set; }

    public bool IsServerVersionLoaded => _serverVersion.IsValid;

    /// <summary>Archives of packs. Those that came with the game are only read.</summary>
    public string ClustersPacksFolder => AssetsDebugger.UseLocalAssets
        ? BuiltInPacksFolder
        : Path.Combine(Storage.DataFolder, BundlesSysConst.CLUSTERS_GAME_FOLDER);

    private static string BuiltInPacksFolder =>
        Path.Combine(Storage.ContentFolder, BundlesSysConst.CLUSTERS_GAME_FOLDER, BundlesSysConst.ANDROID_CONTENT_FOLDER);

    private static string CurrentVersionPath => Path.Combine(Storage.DataFolder, BundlesSysConst.VERSION_FILE);

    /// <summary>Where the archive of a pack lies. One that came with the game needs no server.</summary>
    public string FindArchive(string pack)
    {
        string own = Path.Combine(ClustersPacksFolder, pack), builtIn = Path.Combine(BuiltInPacksFolder, pack);
        return File.Exists(own) || !File.Exists(builtIn) ? own : builtIn;
    }

    public void LoadLocalVersions()
    {
        LoadBuiltInVersion();
        if (AssetsDebugger.UseLocalAssets)
            _currentVersion = _serverVersion = _builtInVersion;
        else
            LoadCurrentVersion();
    }

    public void LoadBuiltInVersion()
    {
        if (files.LoadTextFromFile(Path.Combine(Storage.ContentFolder, BundlesSysConst.VERSION_FILE)) is { } text)
            TryParseVersion(text, static version => version.IsValid, ref _builtInVersion);
    }

    /// <summary>It may know of an update of the configs and of no pack yet.</summary>
    public void LoadCurrentVersion()
    {
        if (files.Exists(CurrentVersionPath) && files.LoadTextFromFile(CurrentVersionPath) is { Length: > 0 } text)
            TryParseVersion(text, static _ => true, ref _currentVersion);
        // Places that were fetched for another version of the game may lack what this one shows there.
        if (_currentVersion.GameVersion != NativeHelper.GetCurrentVersion())
            _currentVersion.ForgetClusterPacks(_builtInVersion.ClustersInfo.Keys);
        if (string.IsNullOrEmpty(_currentVersion.UpdateName) || IsUpdateSound())
            return;
        Log.Warning($"The update '{_currentVersion.UpdateName}' is left out: it is damaged, or came for another version of the game");
        _currentVersion.UpdateName = null;
    }

    public void ParseServerVersion(string? text)
    {
        Log.Info(LogSegment.GD, "Server version info downloaded:\n" + text);
        TryParseVersion(text, static version => version.IsValid, ref _serverVersion);
        if (!IsServerVersionLoaded)
        {
            Log.Error(LogSegment.GD, "Can't parse server version!");
            return;
        }
        if (Preferences.GetInt(TrackVersionKey) == 0)
            return;
        Preferences.Set(TrackVersionKey, 0);
        BugTrack.NotifyInfo(BugData.Get(this).Add("Server version updated! (track requested by offline pack verification)"));
    }

    /// <summary>The next version file that arrives is reported once: installed content was damaged and had to wait for it.</summary>
    public void NeedTrackVersionDownloading() => Preferences.Set(TrackVersionKey, 1);

    public void NotifyOnVersionSynchronized()
    {
        if (!IsServerVersionLoaded)
            return;
        Once.Tell(ref OnServerVersionLoaded);
    }

    public string? GetServerClusterPackName(string cluster)
    {
        AssertServerVersion();
        return _serverVersion.GetClusterPackName(cluster);
    }

    public string? GetServerClusterChecksum(string key)
    {
        AssertServerVersion();
        return _serverVersion.GetClusterChecksum(key);
    }

    /// <summary>The pack that a cluster should have on this device, as far as that is known.</summary>
    public string? GetActualClusterPackName(string cluster) => IsServerVersionLoaded
        ? _serverVersion.GetClusterPackName(cluster)
        : _currentVersion.GetClusterPackName(cluster) ?? _builtInVersion.GetClusterPackName(cluster);

    public bool IsBuiltInClusterUpToDate(string cluster) =>
        !IsServerVersionLoaded || _builtInVersion.GetClusterPackName(cluster) == _serverVersion.GetClusterPackName(cluster);

    /// <summary>The server's pack of this cluster is on the device now.</summary>
    public void ActualizeClusterPackInfo(string cluster)
    {
        AssertServerVersion();
        if (_currentVersion.GetClusterPackName(cluster) == _serverVersion.GetClusterPackName(cluster))
            return;
        _currentVersion.SetClusterPack(_serverVersion, cluster);
        SaveCurrentVersion();
    }

    public string? GetCurrentConfigsUpdateName() => _currentVersion.UpdateName;

    public string? GetServerConfigsUpdateName()
    {
        AssertServerVersion();
        return _serverVersion.UpdateName;
    }

    /// <summary>The server's update of configs and texts is installed now.</summary>
    public void ActualizeConfigsUpdateName()
    {
        AssertServerVersion();
        if (_currentVersion.UpdateName == _serverVersion.UpdateName)
            return;
        Log.Warning($"VersionInfo, update name changed from '{_currentVersion.UpdateName}' to '{_serverVersion.UpdateName}'");
        IsConfigsUpdateChangedThisSession = true;
        _currentVersion.SetConfigsUpdateName(_serverVersion);
        SaveCurrentVersion();
    }

    public ForcedUpdateLevel GetForcedUpdateLevel()
    {
        AssertServerVersion();
        return _serverVersion.ForcedUpdateLevel;
    }

    public void SaveCurrentVersion()
    {
        _currentVersion.GameVersion = NativeHelper.GetCurrentVersion();
        if (JsonConvert.SerializeObject(_currentVersion) is { Length: > 0 } text)
            files.WriteTextToFile(CurrentVersionPath, text);
    }

    public List<string> GetAbTestsNames() => [.. _serverVersion.Checksums.Keys.Where(static key => key.StartsWith("ab_", StringComparison.Ordinal))];

    private static void TryParseVersion(string? text, Func<VersionToken, bool> isAccepted, ref VersionToken version)
    {
        try
        {
            if (JsonConvert.DeserializeObject<VersionToken>(text ?? "") is { } parsed && isAccepted(parsed))
                version = parsed;
        }
        catch (JsonException e)
        {
            Log.Exception(e);
        }
    }

    private bool IsUpdateSound()
    {
        string folder = Path.Combine(Storage.DataFolder, ConfigsSysConsts.PACKED_CONFIGS_UPDATE_FOLDER);
        new ReplacedFolder(folder).Recover();
        return _currentVersion.GameVersion == NativeHelper.GetCurrentVersion()
            && Directory.Exists(folder)
            && (_currentVersion.GetClusterChecksum(_currentVersion.UpdateName!) is not { } checksum || checksum == PackCRC.GetCRCForContent(folder));
    }

    [LogHide]
    private void AssertServerVersion()
    {
        if (!IsServerVersionLoaded)
            Log.Error("Trying access server version info while it's not loaded!");
    }
}
