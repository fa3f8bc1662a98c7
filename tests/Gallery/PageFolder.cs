namespace Gallery;

internal static class PageFolder
{
    /// <summary>Gives the page a new folder for saves and settings, unless <c>--data</c> names one.</summary>
    public static void Use(string page)
    {
        if (CommandLine.Value("--data") is null)
            Storage.Root = Directory.CreateTempSubdirectory($"mirel-{page}-").FullName;
    }
}
