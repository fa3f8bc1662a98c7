/*
 * Deletes installed and downloaded content in three commands that work independently.
 * RemoveClustersContentCommand goes by the descriptions of the packs, RemoveBrokenDownloadsCommand
 * by the endings of names, and RemoveOldWebContentCommand by a list of folders and a note in the
 * preferences. Each also succeeds when there is nothing to delete.
 */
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
        // Collects what the remaining packs list. If A lists x and y, and B lists y, removing A
        // deletes x alone; removing both deletes x and y.
        var shared = ClustersInfo.Packs.Keys.Except(clusters).SelectMany(FilesOf).ToHashSet();
        // Built in full before anything is deleted, because the lists are read from descriptions
        // that go as well. Those come last, so a run that is cut off can be repeated with the
        // lists still there.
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

    /// <summary>
    /// Paths are relative to the data folder. A pack without a readable description yields none, so
    /// only its description file is then up for deletion.
    /// </summary>
    private static IEnumerable<string> FilesOf(string cluster) => PackDescription.LoadFromPersistent(cluster).FilesCrcMap.Keys;
}

/// <summary>Clears away what downloads have left that were cut off with the game.</summary>
public sealed class RemoveBrokenDownloadsCommand : AbstractFakeProgressCommand
{
    /// <summary>
    /// Must not run beside a download or an installation: it goes by names alone and cannot tell
    /// files in use from leftovers.
    /// </summary>
    protected override void ExecInternal()
    {
        foreach (string folder in (string[])[Storage.DataFolder, Storage.CacheFolder])
        {
            foreach (var part in FileFacade.GetFilesFromDirectory(folder, "*" + DownloadFileCommand.PART_EXTENSION))
                FileFacade.DeleteSafe(part.FullName);
        }
        // Archives of places stay, and have no extension.
        foreach (var archive in FileFacade.GetFilesFromDirectory(Storage.DataFolder, "*" + FileSysConsts.ARCH_EXTENSION))
            FileFacade.DeleteSafe(archive.FullName);
        string packs = Path.Combine(Storage.DataFolder, BundlesSysConst.CLUSTERS_GAME_FOLDER);
        // Directory.GetDirectories throws when the folder does not exist, as before the first
        // pack.
        if (Directory.Exists(packs))
        {
            foreach (string draft in Directory.GetDirectories(packs, "*" + InstallPackCommand.DRAFT_ENDING))
                FileFacade.DeleteDirectoryRecursiveSafe(draft);
        }
        NotifySuccess();
    }
}

/// <summary>Clears away, once for each installation, what very old versions of the game have downloaded.</summary>
public sealed class RemoveOldWebContentCommand(params string[] folders) : AbstractFakeProgressCommand
{
    /// <summary>
    /// With another key the note would no longer be found, and the purge could run again.
    /// </summary>
    private const string DoneKey = "RemoveOldContentPlayerPrefsKey";

    /// <summary>
    /// Folders that are passed in replace this list and do not add to it.
    /// </summary>
    private readonly string[] _foldersForRemove = folders.Length > 0 ? folders :
    [
        BundlesSysConst.CLUSTERS_GAME_FOLDER, BundlesSysConst.LOCATION_BUNDLES_FOLDER, BundlesSysConst.BUNDLES_CACHE_FOLDER,
        BundlesSysConst.REMOTE_ICONS_FOLDER, BundlesSysConst.REMOTE_MUSIC_FOLDER, BundlesSysConst.REMOTE_SOUND_FOLDER,
    ];

    /// <summary>Very old versions have not described what they installed. Where there are descriptions, only the note of the purge got lost.</summary>
    private static bool HasPresentContent =>
        Directory.Exists(Path.Combine(Storage.DataFolder, BundlesSysConst.DESCRIPTIONS_FOLDER))
        || Directory.Exists(Path.Combine(Storage.DataFolder, ConfigsSysConsts.PACKED_CONFIGS_UPDATE_FOLDER));

    protected override void ExecInternal()
    {
        if (!Preferences.Has(DoneKey))
        {
            // Saved before anything is deleted, so the purge is tried once at most: one that is
            // cut off is not taken up again, and content that arrives later is not hit by it.
            Preferences.Set(DoneKey, 1);
            Preferences.Save();
            if (!HasPresentContent)
                Purge();
        }
        NotifySuccess();
    }

    private void Purge()
    {
        foreach (string folder in _foldersForRemove)
            FileFacade.DeleteDirectoryRecursiveSafe(Path.Combine(Storage.DataFolder, folder));
        // Goes whichever folders were passed in.
        FileFacade.DeleteSafe(Path.Combine(Storage.DataFolder, BundlesSysConst.VERSION_FILE));
    }
}
