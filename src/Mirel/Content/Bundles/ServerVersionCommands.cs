using Kernova.Analytics;
using Kernova.Connection;
using Kernova.Connection.Http;

namespace Kernova.Bundles;

/// <summary>Fetches the version file. Also a good way to find out whether the server can be reached.</summary>
public sealed class DownloadServerVersionCommand : AbstractServiceCommand
{
    private const long RetryAfter = 300;

    public DownloadServerVersionCommand()
    {
        method = HTTPMethods.Get;
        endpoint = $"{BundlesModel.Instance.RepositoryURL}{BundlesSysConst.VERSION_FILE}{NativeHelper.GetCurrentVersion()}?ts={DateTimeOffset.UtcNow.ToUnixTimeSeconds()}";
        ConnectionCheckBehaviour = ConnectionCheckBehaviour.Silent;
        autoNotify = false;
    }

    /// <summary>How often the server is asked before the command fails.</summary>
    public int MaxRetryCount { get; set; } = 1;

    /// <summary>The same question has failed before and was reported: this time the log alone hears of it.</summary>
    public bool IsRepeated { get; init; }

    public string? ResponseText { get; private set; }

    protected override void ProcessSuccess(string text)
    {
        ResponseText = text;
        NotifySuccess();
    }

    protected override void ProcessError()
    {
        if (repeatCount >= MaxRetryCount)
            NotifyComplete();
        else
            Loom.DelayCall(RetryOnce(), RetryAfter);
    }

    protected override bool NeedNotifyCrashReportOnComplete() => !IsRepeated && base.NeedNotifyCrashReportOnComplete();

    protected override void LogFailure(string failure)
    {
        if (IsRepeated)
            LogInfo(failure);
        else
            base.LogFailure(failure);
    }
}

/// <summary>Reads the version files on the device and asks for the server's.</summary>
public sealed class InitBundlesModelCommand : AbstractProgressCommand
{
    private const uint Patience = 4000;

    private readonly DownloadServerVersionCommand _versionDownload = new() { MaxRetryCount = 3 };

    public InitBundlesModelCommand() => TimeOut = Patience;

    /// <summary>There was no connection, or a very slow one: it is worth asking again later.</summary>
    public bool NeedRetryVersionDownload => _versionDownload is { Complete: true, ErrorCode: ErrorCodes.NO_CONNECTION or ErrorCodes.TERMINATED };

    /// <summary>Goes on without the server's version file.</summary>
    public override void Terminate()
    {
        if (_versionDownload.Executing)
            _versionDownload.Terminate();
        else
            base.Terminate();
    }

    protected override void ExecInternal()
    {
        BundlesModel.Instance.LoadLocalVersions();
        if (AssetsDebugger.UseLocalAssets)
        {
            NotifySuccess();
            return;
        }
        _versionDownload.AddDebugData("load version info at initialization");
        RunThen(_versionDownload, OnDownloaded);
    }

    protected override void CompleteWithTime(float time) => TrackLoadingCommand.CompletePhaseWithTime(LoadingPhaseTypes.Get(PhaseName.GET_VERSION_FILE), time);

    private void OnDownloaded(DownloadServerVersionCommand download)
    {
        if (download.Success)
        {
            BundlesModel.Instance.ParseServerVersion(download.ResponseText);
            NotifySuccess();
            return;
        }
        BugTrack.AddGameMeta("VersionDownloading Error", download.ErrorCode.ToString());
        string failure = $"<b>Can't download version info ({NativeHelper.GetCurrentVersion()})</b> from server - ";
        if (download.ErrorCode == ErrorCodes.NOT_FOUND_ERROR)
            Log.Error(LogSegment.GD, failure + "not found!");
        else if (download.ErrorCode == ErrorCodes.NO_CONNECTION)
            Log.Warning(LogSegment.GD, failure + "no internet...");
        NotifyComplete();
    }
}
