using Engine;
using Kernova.Utils.Files;

namespace Kernova.Bundles;

/// <summary>Deletes what packs have installed. Files that another pack has as well stay.</summary>
public sealed class RemoveClustersContentCommand(IReadOnlyCollection<string> clusters) : AbstractProgressCommand
{
    public RemoveClustersContentCommand(string cluster) : this([cluster]) { }

    protected override void ExecInternal()
    {
        if (clusters.Count == 0)
        {
            NotifySuccess();
            return;
        }
        var shared = ClustersInfo.Packs.Keys.Except(clusters).SelectMany(FilesOf).ToHashSet();
        string[] files =
        [
            .. clusters.SelectMany(FilesOf).Except(shared).Select(static file => Path.Combine(Storage.DataFolder, file)),
            .. clusters.Select(static cluster => PackDescription.GetPath(cluster)),
        ];
        LogVerbose("Delete", files.Length, "files for clusters", string.Join(", ", clusters));
        foreach (string file in files)
            FileFacade.DeleteSafe(file);
        FileFacade.DeleteEmptyDirectoriesRecursive(Storage.DataFolder);
        NotifySuccess();
    }

    private static IEnumerable<string> FilesOf(string cluster) => PackDescription.LoadFromPersistent(cluster).FilesCrcMap.Keys;
}

/// <summary>Clears away, once for each installation, what very old versions of the game have downloaded.</summary>
public sealed class RemoveOldWebContentCommand(params string[] folders) : AbstractFakeProgressCommand
{
    private const string DoneKey = "RemoveOldContentPlayerPrefsKey";

    private readonly string[] _foldersForRemove = folders.Length > 0 ? folders :
    [
        BundlesSysConst.CLUSTERS_GAME_FOLDER, BundlesSysConst.LOCATION_BUNDLES_FOLDER, BundlesSysConst.BUNDLES_CACHE_FOLDER,
        BundlesSysConst.REMOTE_ICONS_FOLDER, BundlesSysConst.REMOTE_MUSIC_FOLDER, BundlesSysConst.REMOTE_SOUND_FOLDER,
    ];

    protected override void ExecInternal()
    {
        if (!Preferences.Has(DoneKey))
        {
            Preferences.Set(DoneKey, 1);
            Preferences.Save();
            foreach (string folder in _foldersForRemove)
                FileFacade.DeleteDirectoryRecursiveSafe(Path.Combine(Storage.DataFolder, folder));
            FileFacade.DeleteSafe(Path.Combine(Storage.DataFolder, BundlesSysConst.VERSION_FILE));
        }
        NotifySuccess();
    }
}
