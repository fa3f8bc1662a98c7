using Engine;
using Kernova.Utils.Files;

namespace Mirel.App;

/// <summary>Lies on the disk while the game starts. One that an earlier start has left tells that it never got to a place.</summary>
public static class LoadLockFile
{
    private const string FILENAME = "load.lock";

    public static string Path => System.IO.Path.Combine(Storage.DataFolder, FILENAME);

    public static void Create()
    {
        if (!FileFacade.IsFileExists(Path))
            FileFacade.WriteAllBytesSafe(Path, []);
    }

    public static void Delete() => FileFacade.DeleteSafe(Path);
}

public sealed class CreateLoadLockFileCommand : AbstractFakeProgressCommand
{
    protected override void ExecInternal()
    {
        if (FileFacade.IsFileExists(LoadLockFile.Path))
            LogWarning("The last start was cut off before it got to a place");
        LoadLockFile.Create();
        NotifySuccess();
    }
}
