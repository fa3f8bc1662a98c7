namespace Kernova.Bundles;

/// <summary>
/// Unpacks the archive of a pack and puts its files in place. They are unpacked and checked aside first: a damaged archive
/// or a full disk changes nothing of what is installed.
/// </summary>
public sealed class InstallPackCommand(string clusterName, string archive) : AbstractProgressCommand
{
    public const string DRAFT_ENDING = "~new";

    private readonly string _draft = Path.Combine(Storage.DataFolder, BundlesSysConst.CLUSTERS_GAME_FOLDER, clusterName + DRAFT_ENDING);

    public string? ErrorMessage { get; private set; }

    protected override void ExecInternal()
    {
        DeleteDraft();
        var extraction = new Extract7ZipArchiveThreadedCommand(archive, _draft);
        extraction.AddProgressHandler(OnProgress);
        RunThen(extraction, OnExtracted);
    }

    public override void NotifyComplete()
    {
        if (!Complete)
            DeleteDraft();
        base.NotifyComplete();
    }

    private void OnExtracted(Extract7ZipArchiveThreadedCommand extraction)
    {
        if (extraction.Success)
            RunThen(new VerifyPackContentCommand(clusterName, _draft), OnVerified);
        else
            Fail("Extraction error: " + extraction.ErrorMessage);
    }

    private void OnVerified(VerifyPackContentCommand verification)
    {
        if (!verification.Success)
        {
            Fail(verification.ErrorMessage);
            return;
        }
        string description = PackDescription.GetPath(clusterName, _draft);
        var files = PackDescription.Load(clusterName, description).FilesCrcMap;
        new RemoveClustersContentCommand(clusterName).Execute();
        foreach (string file in files.Keys)
            Install(Path.Combine(_draft, file), Path.Combine(Storage.DataFolder, file));
        // The description comes last: without it the pack counts as not installed, and the archive is there to start anew.
        Install(description, PackDescription.GetPath(clusterName));
        NotifySuccess();
    }

    private static void Install(string file, string target)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(target)!);
        File.Move(file, target, overwrite: true);
    }

    private void Fail(string? message)
    {
        ErrorMessage = message;
        NotifyComplete();
    }

    private void DeleteDraft()
    {
        if (Directory.Exists(_draft))
            Directory.Delete(_draft, recursive: true);
    }
}
