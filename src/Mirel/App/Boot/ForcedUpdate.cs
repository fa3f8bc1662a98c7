using Kernova.ABTests;
using Kernova.Bundles;
using UI.Setup.Choice;
using UI.Setup.Message;

namespace Mirel.App;

/// <summary>Offers a newer version of the game, or insists on it: then the game stays behind the window.</summary>
public sealed class CheckForceUpdateCommand : AbstractProgressCommand
{
    protected override void ExecInternal()
    {
        switch (BundlesModel.Instance.IsServerVersionLoaded ? BundlesModel.Instance.GetForcedUpdateLevel() : ForcedUpdateLevel.No)
        {
            case ForcedUpdateLevel.Soft:
                InterfaceController.Instance.ShowWindow(ConfirmUpdate.Create(isWanted =>
                {
                    if (isWanted)
                        OpenStoreAndAskAgain();
                    else
                        NotifySuccess();
                }));
                break;
            case ForcedUpdateLevel.Hard:
                InterfaceController.Instance.ShowWindow(HardUpdate.Create(OpenStoreAndAskAgain));
                break;
            default:
                NotifySuccess();
                break;
        }
    }

    protected override void CompleteWithTime(float time) =>
        Kernova.Analytics.TrackLoadingCommand.CompletePhaseWithTime(M3LoadingPhaseTypes.Get(M3PhaseName.CHECK_UPDATE), time);

    private void OpenStoreAndAskAgain()
    {
        InterfaceNeighbours.Support.OpenStorePage();
        Loom.CallInNextFrame(Retry);
    }
}

/// <summary>
/// When the game has started without a connection, or did not wait for a slow one: looks for updates after all. Those
/// count from the next start on, which the player is asked for.
/// </summary>
/// <param name="initBundles">The start's own attempt.</param>
/// <param name="update">May still run.</param>
public sealed class WaitForServerVersionCommand(InitBundlesModelCommand initBundles, ActualizeConfigsUpdatesCommand update) : AbstractCommand
{
    private const float RETRY_TIMEOUT_SECONDS = 4.2f;
    private const uint DownloadTimeout = 60_000;

    private readonly InitABTestsCommand _variants = new();
    private bool _isAsking;

    protected override void ExecInternal()
    {
        if (initBundles.NeedRetryVersionDownload)
            SignalBusFacade.Subscribe<InternetAvailableSignal>(OnInternetAvailable);
        else if (update.Executing)
            RunThen(update, _ => FinishUpdate());
        else
            Finish();
    }

    /// <summary>Comes again and again. One that asks already goes on until it gets an answer.</summary>
    private void OnInternetAvailable(InternetAvailableSignal signal)
    {
        if (_isAsking)
            return;
        _isAsking = true;
        Download(isRepeated: false);
    }

    private void Download(bool isRepeated)
    {
        if (BundlesModel.Instance.IsServerVersionLoaded)
        {
            LookForUpdates();
            return;
        }
        var download = new DownloadServerVersionCommand { TimeOut = DownloadTimeout, IsRepeated = isRepeated };
        download.AddDebugData("load version info after internet appeared");
        download.AddCompleteHandler(_ => OnDownloaded(download));
        download.Execute();
    }

    private void OnDownloaded(DownloadServerVersionCommand download)
    {
        // A place that the player goes to asks as well, and may have been faster.
        if (!BundlesModel.Instance.IsServerVersionLoaded)
        {
            if (!download.Success)
            {
                Loom.DelayCall(() => Download(isRepeated: true), RETRY_TIMEOUT_SECONDS);
                return;
            }
            BundlesModel.Instance.ParseServerVersion(download.ResponseText);
        }
        LookForUpdates();
    }

    private void LookForUpdates()
    {
        SignalBusFacade.Unsubscribe<InternetAvailableSignal>(OnInternetAvailable);
        if (AssetsDebugger.UseLocalAssets)
        {
            Finish();
            return;
        }
        var late = new QueueCommand("Late Content Queue");
        late.AddList([new CheckForceUpdateCommand(), new ActualizeConfigsUpdatesCommand().NeedLogChangesToBugTrack(), _variants]);
        RunThen(late, _ => FinishUpdate());
    }

    private void FinishUpdate()
    {
        if (BundlesModel.Instance.IsConfigsUpdateChangedThisSession || _variants.IsTestsChanged)
            AskForRestart();
        else
            Finish();
    }

    /// <summary>Not within a level: its moves and boosters would be lost.</summary>
    private static void AskForRestart()
    {
        if (ObjectScene.CurrentM3Level is null)
            InterfaceController.Instance.ShowWindow(NeedRestartSetup.Create(static () => Loom.CallInNextFrame(AskForRestart)));
        else
            Loom.DelayCall(AskForRestart, 1f);
    }

    private void Finish()
    {
        NotifySuccess();
        BundlesModel.Instance.NotifyOnVersionSynchronized();
    }
}
