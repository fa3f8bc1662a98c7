namespace Common;

/// <summary>What a test has played is saved. The next one begins as a new player.</summary>
internal static class SavedGames
{
    public static void Delete()
    {
        if (!Directory.Exists(Storage.DataFolder))
            return;
        foreach (string file in Directory.GetFiles(Storage.DataFolder, "save*", SearchOption.AllDirectories))
            File.Delete(file);
    }
}
