using Kernova.Analytics;
using Kernova.Utils.Files;

namespace Kernova.UI;

/// <summary>
/// Unpacks the windows that came with the game and lets the loader take them from there. When all of them are there it only
/// looks. Until its end, and after a failure, the loader keeps to what it had.
/// </summary>
/// <param name="isUsed">Otherwise the packages of earlier runs are removed.</param>
[LogSegment(LogSegment.file)]
public sealed class ExtractUIBundlesCommand(bool isUsed) : AbstractProgressCommand
{
    private const int MostUntilComplete = 99;

    public static string ArchivePath => Path.Combine(Storage.ContentFolder, "gui_bundles.why");

    protected override void ExecInternal()
    {
        if (!isUsed)
        {
            FileFacade.DeleteDirectoryRecursiveSafe(UILoader.UiBundlesPath);
            Log.Info(this, "ui-bundles not used - skip extracting");
            NotifySuccess();
            return;
        }
        try
        {
            Check(ConfigManager.GetResourcesConfig<JConfigUIPrefabsCollection>(JConfigUIPrefabsCollection.CONFIG_NAME)!.GetAllPaths());
        }
        catch (Exception e)
        {
            BugTrack.NotifyException(e, GetType(), "Generic exception while unpacking UI Bundles");
            Fail();
            InterfaceNeighbours.Support.ShowSupportWindow(TryAgain);
        }
    }

    protected override void CompleteWithTime(float time) => TrackLoadingCommand.CompletePhaseWithTime(LoadingPhaseTypes.Get(PhaseName.EXTRACT_UI_BUNDLES), time);

    /// <summary>This one has ended by then.</summary>
    private static void TryAgain() => new ExtractUIBundlesCommand(isUsed: true).Execute();

    private void Check(List<string> bundles)
    {
        string folder = UILoader.UiBundlesPath;
        Directory.CreateDirectory(folder);
        var names = bundles.Select(static bundle => Path.GetFileName(bundle)).ToHashSet();
        foreach (string file in Directory.GetFiles(folder, "*", SearchOption.AllDirectories))
        {
            if (!names.Contains(Path.GetFileName(file)))
                File.Delete(file);
        }
        if (bundles.TrueForAll(bundle => File.Exists(Path.Combine(folder, bundle))))
            Succeed();
        else
            Extract(folder);
    }

    private void Extract(string folder)
    {
        var extraction = new Extract7ZipArchiveThreadedCommand(ArchivePath, folder);
        extraction.AddProgressHandler(progress => OnProgress(new ProgressEvent(Math.Min(progress.Progress, MostUntilComplete))));
        extraction.AddCompleteHandler(_ =>
        {
            if (extraction.Success)
            {
                Succeed();
                return;
            }
            Fail();
            FileFacade.DiskIsFullException(TryAgain);
        });
        extraction.Execute();
    }

    private void Succeed()
    {
        (UILoader.Instance.Source, UILoader.Instance.ErrorLoadingInterfaceBundles) = (UILoader.LoadType.AssetBundles, false);
        NotifySuccess();
    }

    /// <summary>Before anybody is told: the notice itself is a window.</summary>
    private void Fail()
    {
        UILoader.Instance.ErrorLoadingInterfaceBundles = true;
        NotifyComplete();
    }
}
