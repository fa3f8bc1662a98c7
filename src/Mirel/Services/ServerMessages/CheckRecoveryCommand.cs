using Kernova.AWS.S3;
using Mirel.Persistence;
using ServerMessages;

namespace Kernova.ServerMessage;

/// <summary>Installs a save that the support has put in order, and takes over the gifts that came with the messages.</summary>
public sealed class CheckRecoveryCommand : AbstractProgressCommand
{
    private const uint Patience = 10_000;

    public CheckRecoveryCommand() => TimeOut = Patience;

    public override void NotifyComplete()
    {
        // They belong to the save that the player goes on with.
        if (!Complete)
            ServerGifts.Keep();
        base.NotifyComplete();
    }

    protected override void ExecInternal()
    {
        if (ServerMessageManager.Instance.PopMessage<RecoveryServerMessageToken>() is not { Save: { Length: > 0 } name })
        {
            NotifySuccess();
            return;
        }
        RunThen(new LoadRecoverySaveFromAwsS3Command(name), load =>
        {
            if (load.Success)
                Install(name, load.LoadedBytes);
            else
                TerminateSafe();
        });
    }

    private void Install(string name, byte[]? save)
    {
        LogWarning($"Recovered save '{name}' loaded from AWS, try install...");
        Success = ServerMessageManager.Instance.TryUpdateSave(save);
        if (Success)
        {
            LogInfo("Recovered save installed!");
            SaveFacade.Instance.ClearFirstSessionFlag();
            new VersionMigrationCommand().Execute();
            // Nobody sends it twice.
            SaveFacade.Instance.Save();
        }
        NotifyComplete();
    }
}
