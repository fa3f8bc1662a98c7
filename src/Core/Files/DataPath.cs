namespace Kernova.Utils.Files;

/// <summary>For names that come from outside and mean something among the game's data.</summary>
public static class DataPath
{
    /// <summary>The full path; null when the name leads elsewhere, or to all of the data.</summary>
    public static string? Find(string? name)
    {
        if (string.IsNullOrEmpty(name) || Path.IsPathRooted(name) || name.Split('/', '\\').Contains(".."))
            return null;
        string root = Path.TrimEndingDirectorySeparator(Path.GetFullPath(Storage.DataFolder)) + Path.DirectorySeparatorChar;
        string path = Path.TrimEndingDirectorySeparator(Path.GetFullPath(Path.Combine(root, name)));
        return path.StartsWith(root, StringComparison.Ordinal) ? path : null;
    }

    /// <summary>A plain name of one file, without any folder.</summary>
    public static bool IsFileName(string? name) =>
        !string.IsNullOrEmpty(name) && name is not ("." or "..") && name.IndexOfAny(['/', '\\', ':', '*', '?', '\0']) < 0;
}
