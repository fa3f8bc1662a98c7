using Kernova.Utils.Files;

namespace Mirel.Travel;

/// <summary>Lies on the disk while the game starts. One that an earlier start has left tells that it never got to a place.</summary>
public static class LoadLockFile
{
    private const string FILENAME = "load.lock";

    /// <summary>An earlier start was cut off before it got to a place.</summary>
    public static bool ExistOnStart { get; private set; }

    public static string Path => System.IO.Path.Combine(Storage.DataFolder, FILENAME);

    public static void Create()
    {
        ExistOnStart = FileFacade.IsFileExists(Path);
        if (!ExistOnStart)
            FileFacade.WriteAllBytesSafe(Path, []);
    }

    public static void Delete() => FileFacade.DeleteSafe(Path);
}

public sealed class CreateLoadLockFileCommand : AbstractFakeProgressCommand
{
    protected override void ExecInternal()
    {
        LoadLockFile.Create();
        if (LoadLockFile.ExistOnStart)
            LogWarning("The last start was cut off before it got to a place");
        NotifySuccess();
    }
}
