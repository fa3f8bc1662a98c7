using Engine;
using Kernova.Utils.Files;

namespace Kernova.Commands;

/// <summary>Deletes a folder of the game's data. It refuses any name that leads elsewhere, or to all of the data.</summary>
public sealed class RemoveCachedFolderCommand(string folderName) : AbstractCommand
{
    protected override void ExecInternal()
    {
        string root = Path.TrimEndingDirectorySeparator(Path.GetFullPath(Storage.DataFolder)) + Path.DirectorySeparatorChar;
        string path = Path.TrimEndingDirectorySeparator(Path.GetFullPath(Path.Combine(root, folderName)));
        if (Path.IsPathRooted(folderName) || folderName.Split('/', '\\').Contains("..") || !path.StartsWith(root, StringComparison.Ordinal))
            LogError($"\"{folderName}\" is no folder that may be deleted");
        else
            FileFacade.DeleteDirectoryRecursiveSafe(path);
        NotifyComplete();
    }
}
