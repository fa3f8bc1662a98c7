using Kernova.Connection;
using Kernova.Connection.Http;
using Kernova.Utils.Files;

namespace AutoFix;

/// <summary>Asks the content server for fixes. They work from the next place on; files that lie on this device already are not fetched again.</summary>
public sealed class LoadAutoFixesCommand : AbstractServiceCommand
{
    private const string AUTOFIX_FILTER = "mr";
    private const string Mark = "fix";
    private const int ChecksumLength = 32;

    private readonly string _persistentPath = Path.Combine(Storage.DataFolder, "autofixes");

    public LoadAutoFixesCommand()
    {
        method = HTTPMethods.Get;
        priority = PriorityRequest.AutoFix;
        ConnectionCheckBehaviour = ConnectionCheckBehaviour.Silent;
        AutoFixScript.Clear();
    }

    private static string BASE_URL => BuildSettings.ContentServer + "m3/autofixes2/";

    private static string TimeQuery => $"?{SynchronousDateTime.UtcNowTimeStamp}";

    /// <summary>A new player has nothing to mend, and not every game has a server.</summary>
    protected override void ExecInternal()
    {
        if (SaveFacade.IsFirstGameSession || BuildSettings.ContentServer.Length == 0)
            NotifySuccess();
        else
            base.ExecInternal();
    }

    protected override void ExecRequest()
    {
        endpoint = BASE_URL + "files.list" + TimeQuery;
        if (FileFacade.CreateDirectorySafe(_persistentPath))
            base.ExecRequest();
        else
            Terminate();
    }

    /// <param name="text">A line for each file: its name, a tab, its checksum.</param>
    protected override void ProcessSuccess(string text)
    {
        foreach (string line in text.Split('\n', StringSplitOptions.RemoveEmptyEntries))
        {
            if (line.TrimEnd('\r').Split('\t') is not [var name, { Length: ChecksumLength } md5] || !name.Contains(Mark) || !DataPath.IsFileName(name))
            {
                BugTrack.NotifyError(BugData.Get(this).Add("Recieved data is wrong " + text));
                return;
            }
            if (!name.Contains(AUTOFIX_FILTER))
                return;
            StratDownLoadCaseFile(name, md5);
        }
    }

    /// <summary>Most of the time there is nothing to mend, and no list.</summary>
    protected override bool NeedNotifyCrashReportOnComplete() => errorCode != ErrorCodes.NOT_FOUND_ERROR && base.NeedNotifyCrashReportOnComplete();

    protected override void LogFailure(string failure) => LogInfo(failure);

    private void StratDownLoadCaseFile(string name, string md5)
    {
        string path = Path.Combine(_persistentPath, name);
        var download = new DownloadAndCheckFileCommand(BASE_URL + Uri.EscapeDataString(name) + TimeQuery, md5.ToLowerInvariant(), path);
        download.AddCompleteHandler(done =>
        {
            if (done.Success && FileFacade.LoadTextFile(path, out string? cases))
                AutoFixScript.AddCases(cases);
        });
        download.Execute();
    }
}
