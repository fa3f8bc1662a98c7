/*
 * Runs the update as a chain of steps: ExecInternal repairs the folder and compares checksums,
 * Download fetches the archive, OnDownloaded unpacks it into a draft folder, and OnExtracted
 * checks the draft and puts it in place. Each step starts the next when its command ends. The
 * installed folder is replaced only after the draft has passed the check, and a failure on the way
 * ends in Fail, which removes the archive and the draft. Subclasses give names and addresses and
 * say how old content is removed.
 */
using Kernova.Utils.Files;

namespace Kernova.Bundles;

/// <summary>
/// Brings the content of a folder up to date: the server has it as an archive and tells its checksum. What is installed
/// stays until the new content is there and whole.
/// </summary>
public abstract class AbstractLoadContentCommand : AbstractProgressCommand
{
    /// <summary>Share of the extraction in the progress.</summary>
    public const float UNPACK_PERCENT = 40;

    /// <summary>
    /// Download and extraction share one progress scale. If MAX_PERCENT is 100, the download fills
    /// 0 to 60 and the extraction 60 to 100, so a half-done extraction shows 60 + 50 * 40 / 100 =
    /// 80.
    /// </summary>
    private const float DownloadPercent = ProgressEvent.MAX_PERCENT - UNPACK_PERCENT;

    /// <summary>
    /// ExecInternal sets it before the first use of ExtractionFile, which builds the archive's path
    /// from it.
    /// </summary>
    protected string archiveName = "";

    protected static BundlesModel model => BundlesModel.Instance;

    protected string ExtractionPath =>
        DataPath.Find(GetExtractFolder()) ?? throw new InvalidDataException($"\"{GetExtractFolder()}\" is no folder for content");

    private string ExtractionFile =>
        DataPath.Find(archiveName + FileSysConsts.ARCH_EXTENSION) ?? throw new InvalidDataException($"\"{archiveName}\" is no name for an archive");

    /// <summary>New content then waits for the next start.</summary>
    protected virtual bool IsContentInUse => false;

    /// <summary>
    /// Built anew at each use, so the object carries nothing from one step to the next.
    /// </summary>
    private ReplacedFolder Folder => new(ExtractionPath);

    /// <summary>Key of the checksum in the version file. Without one there is nothing to bring.</summary>
    protected abstract string? GetChecksumName();

    /// <summary>Below the data folder.</summary>
    protected abstract string GetExtractFolder();

    /// <summary>Below the data folder, without extension.</summary>
    protected abstract string? GetArchivePackName();

    protected abstract string GetPackUrl();

    /// <summary>Drops the old content, and all that is known of it.</summary>
    protected abstract void RemoveOldUpdate();

    /// <summary>Puts the old content back where the game was killed while it replaced it.</summary>
    protected void RecoverContent() => Folder.Recover();

    protected override void ExecInternal()
    {
        RecoverContent();
        // Content that an earlier run left waiting is put in place first, so the check below
        // judges it and it need not be downloaded again.
        Folder.TakeLeft(RemoveOldUpdate);
        if (!IsNeedUpdate())
        {
            LogInfo("Not needed update " + GetType().Name);
            NotifySuccess();
            return;
        }
        archiveName = GetArchivePackName() ?? "";
        if (archiveName.Length == 0)
        {
            LogError("Error update! 7zPackName =", archiveName);
            // Ends without success, unlike the case above where nothing had to be done.
            NotifyComplete();
            return;
        }
        if (FileFacade.CreateDirectorySafe(Folder.Draft, out var exception))
            Download();
        else if (FileFacade.IsDiskFull(exception!))
            FileFacade.DiskIsFullException(RetryOnce());
        else
            Fail("Folder create error: " + exception);
    }

    protected bool IsNeedUpdate()
    {
        // The name is tested first because ContentIsValid relies on it not being null.
        if (string.IsNullOrEmpty(GetChecksumName()) || ContentIsValid(out string? error))
            return false;
        LogVerbose("Need Update content. error =", error);
        return true;
    }

    protected bool ContentIsValid(out string? error) => ContentIsValid(ExtractionPath, out error);

    private bool ContentIsValid(string folder, out string? error)
    {
        error = null;
        if (!Directory.Exists(folder))
        {
            error = "Directory does not exist path = " + folder;
            return false;
        }
        string name = GetChecksumName()!;
        if (model.GetServerClusterChecksum(name) is not { } expected)
        {
            error = "No CRC in version file for " + name;
            LogError(error);
            // Without an expected checksum there is nothing to compare, so a folder that exists is
            // kept and the gap is only logged.
            return true;
        }
        string actual = PackCRC.GetCRCForContent(folder);
        if (actual == expected)
            return true;
        error = $"{name} check crc: valid = {expected}; actual = {actual};  result = False";
        return false;
    }

    private void Download()
    {
        // The time makes the address differ from one second to the next, so a cache on the way
        // does not answer with an older archive.
        var download = new DownloadFileCommand($"{GetPackUrl()}?ts={DateTimeOffset.UtcNow.ToUnixTimeSeconds()}", ExtractionFile, useStreaming: true) { AsksForRoom = false };
        download.AddProgressHandler(evt => OnProgress(new ProgressEvent(evt.Progress * DownloadPercent / ProgressEvent.MAX_PERCENT)));
        RunThen(download, OnDownloaded);
    }

    private void OnDownloaded(DownloadFileCommand download)
    {
        if (!download.Success)
        {
            // Only a file missing on the server is reported to crash reports; other download
            // errors pass null and just clean up.
            Fail(download.ErrorCode == ErrorCodes.NOT_FOUND_ERROR ? "File not found on server, url = " + GetPackUrl() : null);
            return;
        }
        var extraction = new Extract7ZipArchiveThreadedCommand(ExtractionFile, Folder.Draft);
        extraction.AddProgressHandler(evt => OnProgress(new ProgressEvent(DownloadPercent + evt.Progress * UNPACK_PERCENT / ProgressEvent.MAX_PERCENT)));
        RunThen(extraction, OnExtracted);
    }

    private void OnExtracted(Extract7ZipArchiveThreadedCommand extraction)
    {
        if (!extraction.Success)
        {
            var archive = new FileInfo(ExtractionFile);
            Fail($"Error unpack file cmd = {extraction} IsExist = {archive.Exists}" + (archive.Exists ? $" Length = {archive.Length}" : ""));
            return;
        }
        // Checked while the old content is still in place, so a bad archive costs nothing that is
        // installed.
        if (!ContentIsValid(Folder.Draft, out string? error))
        {
            Fail($"Content after unpack not valid. url = {GetPackUrl()} error ={error}");
            return;
        }
        FileFacade.DeleteSafe(ExtractionFile);
        // Content in use must not change under the running game, so the draft stays for TakeLeft
        // at a later run.
        if (IsContentInUse)
            Folder.LeaveDraft();
        else
            Folder.TakeDraft(RemoveOldUpdate);
        NotifySuccess();
    }

    /// <summary>
    /// Cleans up and completes without success. A null report skips the crash report.
    /// </summary>
    private void Fail(string? report)
    {
        if (report is not null)
            NotifyToCrashReport(report);
        FileFacade.DeleteSafe(ExtractionFile);
        FileFacade.DeleteDirectoryRecursiveSafe(Folder.Draft);
        NotifyComplete();
    }
}
