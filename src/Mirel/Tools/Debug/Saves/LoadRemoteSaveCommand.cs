using Kernova.Bundles;
using Kernova.Utils.Files;

namespace Mirel.Debuggers;

/// <summary>Fetches a save that somebody has laid on the content server, as a 7z archive, and unpacks it beside the own one.</summary>
/// <param name="fileName">Of the archive.</param>
public sealed class LoadRemoteSaveCommand(string fileName) : AbstractCommand
{
    private static string SAVE_ENDPOINT => BundlesModel.Instance.RepositoryURL + "saves/";

    public static string Folder => Path.Combine(Storage.DataFolder, "save_update");

    protected override void ExecInternal()
    {
        if (!DataPath.IsFileName(fileName))
        {
            Terminate();
            return;
        }
        string archive = Folder + ".7z";
        RunThen(new DownloadFileCommand(SAVE_ENDPOINT + Uri.EscapeDataString(fileName), archive), download =>
        {
            if (!download.Success)
            {
                Terminate();
                return;
            }
            FileFacade.DeleteDirectoryRecursiveSafe(Folder);
            RunThen(new Extract7ZipArchiveThreadedCommand(archive, Folder), extraction =>
            {
                FileFacade.DeleteSafe(archive);
                Success = extraction.Success;
                NotifyComplete();
            });
        });
    }
}
