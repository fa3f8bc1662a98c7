using Kernova.Utils.Files;

namespace Kernova.Commands;

/// <summary>Deletes a folder of the game's data. It refuses any name that leads elsewhere, or to all of the data.</summary>
public sealed class RemoveCachedFolderCommand(string folderName) : AbstractCommand
{
    protected override void ExecInternal()
    {
        if (DataPath.Find(folderName) is { } path)
            FileFacade.DeleteDirectoryRecursiveSafe(path);
        else
            LogError($"\"{folderName}\" is no folder that may be deleted");
        NotifyComplete();
    }
}
