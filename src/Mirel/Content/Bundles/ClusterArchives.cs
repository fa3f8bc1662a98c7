using Kernova.Utils.Files;

namespace Kernova.Bundles;

/// <summary>The archives of packs that were downloaded to this device.</summary>
public static class ClusterArchives
{
    private static string Folder => Path.Combine(Storage.DataFolder, BundlesSysConst.CLUSTERS_GAME_FOLDER);

    /// <param name="spared">Name of the one that stays.</param>
    public static void Delete(string cluster, string? spared = null)
    {
        if (!Directory.Exists(Folder))
            return;
        foreach (string file in Directory.GetFiles(Folder, cluster + BundlesSysConst.FILENAME_DELITER + "*"))
        {
            string name = Path.GetFileName(file);
            if (name != spared && name[..name.LastIndexOf(BundlesSysConst.FILENAME_DELITER)] == cluster)
                FileFacade.DeleteSafe(file);
        }
    }
}
