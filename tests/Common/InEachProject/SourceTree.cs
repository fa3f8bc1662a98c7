/// <summary>Finds files of the repository from wherever the program was built to.</summary>
internal static class SourceTree
{
    public static string Path(string relative)
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
        {
            if (File.Exists(System.IO.Path.Combine(folder.FullName, "Mirel.slnx")))
                return System.IO.Path.Combine(folder.FullName, relative);
        }
        throw new DirectoryNotFoundException("This program runs inside the repository.");
    }
}
