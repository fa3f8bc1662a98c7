namespace Engine;

/// <summary>The places on disk that belong to the game.</summary>
public static class Storage
{
    private const int WindowsInUse = 32;
    private const int LinuxInUse = 11;
    private const int MacInUse = 35;

    /// <summary>
    /// Holds the folders below and the preferences. It lies at the system's usual place for the program that runs;
    /// <c>--data DIR</c> on the command line moves it.
    /// </summary>
    public static string Root { get; set; } = FindRoot();

    /// <summary>What the game keeps from run to run; nothing else is in there.</summary>
    public static string DataFolder => Make("data");

    /// <summary>What can be fetched or made again.</summary>
    public static string CacheFolder => Make("cache");

    /// <summary>What the game came with; never written.</summary>
    public static string ContentFolder { get; set; } = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>Free bytes on the disk that holds the data. Not every folder of a network tells it: then there is room enough.</summary>
    public static long FreeSpace
    {
        get
        {
            try
            {
                return new DriveInfo(Path.GetFullPath(DataFolder)).AvailableFreeSpace;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException)
            {
                return long.MaxValue;
            }
        }
    }

    /// <summary>Makes the folder this game's own until the result is disposed, or the game dies.</summary>
    /// <exception cref="IOException">It cannot be written, or another game runs on it. The message is for the player.</exception>
    public static IDisposable Claim()
    {
        try
        {
            // The folder for the data can be closed where the one around it is open.
            new FileStream(Path.Combine(DataFolder, "running"), FileMode.Create, FileAccess.Write, FileShare.None, 1, FileOptions.DeleteOnClose).Dispose();
            return new FileStream(Path.Combine(Root, "running"), FileMode.OpenOrCreate, FileAccess.Write, FileShare.None);
        }
        catch (IOException e) when ((e.HResult & 0xFFFF) is WindowsInUse or LinuxInUse or MacInUse)
        {
            throw new IOException("The game is already running.\nPlease close it before you start it again.", e);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            throw new IOException($"The game cannot write to its folder:\n{e.Message}\nPlease allow it, or choose another folder with --data.", e);
        }
    }

    private static string FindRoot()
    {
        if (CommandLine.Value("--data") is { } folder)
            return Path.GetFullPath(folder);
        string home = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        string program = Path.GetFileNameWithoutExtension(Environment.GetCommandLineArgs()[0]);
        return Path.Combine(home.Length > 0 ? home : Path.GetTempPath(), program);
    }

    private static string Make(string name) => Directory.CreateDirectory(Path.Combine(Root, name)).FullName;
}
