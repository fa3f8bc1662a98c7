using Kernova.Utils.Files;

namespace Mirel.Debuggers;

/// <summary>What developers do with the files that the game keeps beside the save.</summary>
public static class SavesDebugger
{
    /// <summary>Each start fetches and unpacks everything anew.</summary>
    public static readonly TransEditorBool UseClearCacheEveryStart = new("mirel.debuggers.saves.clearCacheEveryStart", false);

    private static readonly string[] _cacheNamesToRemove =
    [
        "autofixes", "bundles", "icons", "locationsBundles", "logs", "music", "sound", "abtests", "clusterBundles", "packsDescriptions",
        "content", "UI", "gameShots", "Version_android", "Version_amazon", "Version_ios", "notifications", "profile.log", "load.lock",
    ];

    /// <summary>Another save than the player's; null for that one.</summary>
    public static string? GetDevelopSavePath() => null;

    /// <summary>The game ends, and its next start goes on with this save. The own one stays as a replaced one.</summary>
    /// <returns>False when nothing has changed: the file is no save, or the own one can't be written just now.</returns>
    public static bool PlayOn(string file)
    {
        if (!SaveFacade.Instance.Save() || !SaveFacade.Instance.Update(File.ReadAllBytes(file)))
            return false;
        SaveLoop.Stop();
        // Servers keep copies and gifts by this id: those stay the player's, and the next start makes another one.
        SaveFacade.UserInfo.PersonId = null;
        SaveFacade.UserInfo.Write();
        SaveFacade.Instance.Flush();
        GameState.Instance.ResetGame();
        return true;
    }

    public static bool IsGameCacheExists() => Array.Exists(_cacheNamesToRemove, static name => Directory.Exists(PathOf(name)));

    public static void TryClearCacheAtStart()
    {
        if (SysConsts.IsDebug && UseClearCacheEveryStart && IsGameCacheExists())
            ClearGameCache();
    }

    /// <summary>The save stays, and so does the log, which is being written.</summary>
    public static void ClearGameCache()
    {
        foreach (string path in _cacheNamesToRemove.Select(PathOf).Where(static path => path != Log.GetLogDir))
        {
            if (Directory.Exists(path))
                FileFacade.DeleteDirectoryRecursiveSafe(path);
            else if (File.Exists(path))
                FileFacade.DeleteSafe(path);
        }
    }

    private static string PathOf(string name) => Path.Combine(Storage.DataFolder, name);
}
