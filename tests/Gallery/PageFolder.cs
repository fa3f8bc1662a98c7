namespace Gallery;

internal static class PageFolder
{
    private static bool IsNamed => CommandLine.Value("--data") is not null;

    /// <summary>Gives the page a new folder for saves and settings, unless <c>--data</c> names one.</summary>
    public static void Use(string page)
    {
        if (!IsNamed)
            Storage.Root = Directory.CreateTempSubdirectory($"mirel-{page}-").FullName;
    }

    /// <summary>Takes the new folder away again. A named one may hold somebody's game.</summary>
    public static void Clear()
    {
        if (!IsNamed)
            Directory.Delete(Storage.Root, recursive: true);
    }
}
