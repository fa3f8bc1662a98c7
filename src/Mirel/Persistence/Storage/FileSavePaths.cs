namespace Kernova.Saves;

/// <summary>The files of the save. They lie in one folder, by default that of the game's data.</summary>
public sealed class FileSavePaths
{
    public const string SAVE_FILENAME = "save.db";
    public const string SAVE_FILENAME_TMP = "save_tmp.db";
    public const string SAVE_FILENAME_BACKUP = "save_backup.db";
    public const string SAVE_FILENAME_FORMER = "save_former.db";

    private readonly Func<string?>? _devPath;

    public FileSavePaths(SaveSettings settings)
    {
        _devPath = settings.DevSavePathFunc;
        UpdatePaths(null);
    }

    public FileSavePaths(string folder) => UpdatePaths(folder);

    public string MainPath { get; private set; } = "";

    /// <summary>Where the next save is written before it takes the place of the last one.</summary>
    public string TmpPath { get; private set; } = "";

    /// <summary>The save as it was when the game started.</summary>
    public string BackUpPath { get; private set; } = "";

    /// <summary>The save before the last one.</summary>
    public string FormerPath { get; private set; } = "";

    public string? DevPath => _devPath?.Invoke();

    /// <summary>A free name for a save that cannot be read whole.</summary>
    public string DamagedPath => GetAsidePath(SetAsideReason.Damaged);

    private string Folder => Path.GetDirectoryName(MainPath)!;

    /// <summary>A free name: "save_damaged_1.db" and so on.</summary>
    public string GetAsidePath(SetAsideReason reason)
    {
        for (int number = 1; ; number++)
        {
            string path = Path.Combine(Folder, $"{GetAsidePrefix(reason)}{number}.db");
            if (!File.Exists(path))
                return path;
        }
    }

    /// <summary>All that were set aside for this reason, the newest first.</summary>
    public IEnumerable<FileInfo> GetAsideFiles(SetAsideReason reason) =>
        new DirectoryInfo(Folder).EnumerateFiles($"{GetAsidePrefix(reason)}*.db").OrderByDescending(static file => file.LastWriteTimeUtc);

    public void UpdatePaths(string? folder)
    {
        folder ??= Storage.DataFolder;
        MainPath = Path.Combine(folder, SAVE_FILENAME);
        TmpPath = Path.Combine(folder, SAVE_FILENAME_TMP);
        BackUpPath = Path.Combine(folder, SAVE_FILENAME_BACKUP);
        FormerPath = Path.Combine(folder, SAVE_FILENAME_FORMER);
    }

    private static string GetAsidePrefix(SetAsideReason reason) => $"save_{reason.ToString().ToLowerInvariant()}_";
}
