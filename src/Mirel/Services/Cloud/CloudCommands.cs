using Kernova.Connection;

namespace Kernova.CloudSave;

/// <summary>Something that needs the player's slot.</summary>
public abstract class BaseCloudCommand : AbstractProgressCommand
{
    /// <summary>An answer that comes later counts no more.</summary>
    public override void Terminate()
    {
        CloudController.Instance.StopWaiting();
        base.Terminate();
    }

    protected abstract void ProcessCloudOperation();

    protected override void ExecInternal()
    {
        if (!CloudController.Instance.IsCloudAvailable)
        {
            LogInfo("Cloud is not available, skip");
            TerminateSafe();
        }
        else if (ConnectionFacade.IsConnected)
            ProcessCloudOperation();
        else
            ConnectionFacade.GoOnOffline(this, Retry);
    }
}

/// <summary>Looks once, at the start, whether the player has come further on another device.</summary>
public sealed class LoadCloudProgressCommand : BaseCloudCommand
{
    private const uint Patience = 5000;

    public LoadCloudProgressCommand() => TimeOut = Patience;

    protected override void ProcessCloudOperation() => CloudController.Instance.Load(data =>
    {
        if (data == CloudController.Instance.EmptyData)
            LogInfo("Not found cloud save");
        else if (CloudController.Instance.TryUpdateSave(data))
            // The next start may be offline.
            SaveFacade.Instance.Save();
        NotifySuccess();
    });

    protected override void CompleteWithTime(float time) =>
        Analytics.TrackLoadingCommand.CompletePhaseWithTime(M3LoadingPhaseTypes.Get(M3PhaseName.LOAD_CLOUD_PROGRESS), time);
}

/// <summary>Puts the save into the slot. Only one is on its way at a time.</summary>
public sealed class SendToCloudCommand : BaseCloudCommand
{
    private const uint LongestTime = 60_000;
    private const double LongestFarewell = 3;

    /// <summary>Another one came meanwhile. The save as it is then follows.</summary>
    private static bool _isNextWanted;

    private readonly byte[]? _save;

    public SendToCloudCommand(byte[]? save) => (_save, TimeOut) = (save, LongestTime);

    public static bool IsSaveToCloudInProgress { get; private set; }

    /// <summary>The game has ended, and its last save is still on its way.</summary>
    public static void FinishSending() => MainThread.WaitFor(static () => !IsSaveToCloudInProgress, LongestFarewell);

    public override void Terminate()
    {
        IsSaveToCloudInProgress = false;
        base.Terminate();
    }

    protected override void ProcessCloudOperation()
    {
        if (!CloudController.SuccessLoadFromCloud || _save is null)
        {
            TerminateSafe();
            return;
        }
        if (IsSaveToCloudInProgress)
        {
            LogWarning("Save cloud already in progress");
            _isNextWanted = true;
            NotifyComplete();
            return;
        }
        (IsSaveToCloudInProgress, _isNextWanted) = (true, false);
        CloudController.Instance.Save(_save, isSaved =>
        {
            IsSaveToCloudInProgress = false;
            Success = isSaved;
            NotifyComplete();
            if (_isNextWanted)
                SaveLoop.SaveTo(SaveFlags.Disk | SaveFlags.Cloud);
            else if (isSaved)
                // The next start has to know what lies there.
                SaveLoop.SaveTo(SaveFlags.Disk);
        });
    }
}

/// <summary>The save loop's way to the slot.</summary>
public sealed class CloudCopy : ISaveCopy
{
    public SaveFlags Target => SaveFlags.Cloud;

    public bool IsOpen => CloudController.SuccessLoadFromCloud;

    public bool IsDue => CloudController.IsCanSendSaveToCloudByTimeout();

    public ICommand Send(byte[]? save) => new SendToCloudCommand(save);
}
