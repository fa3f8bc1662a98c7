using Kernova.Connection;

namespace Kernova.AWS;

/// <summary>Something that the cloud does for the player: it needs a connection, and to know who the player is.</summary>
public abstract class AwsBaseCommand : AbstractCommand
{
    protected abstract void ProcessObject();

    protected override void ExecInternal()
    {
        if (!AwsFacade.IsUsed)
            TerminateSafe();
        else if (!ConnectionFacade.IsConnected)
            ConnectionFacade.GoOnOffline(this, Retry);
        else if (AwsFacade.IdentifyClient.IsTokenExpired)
            RunThen(new AwsIdentityCommand(AwsFacade.Instance.Login), identity =>
            {
                if (identity.Success)
                    ProcessObject();
                else
                    Terminate();
            });
        else
            ProcessObject();
    }

    protected override string GetInfoToCrashReport() => base.GetInfoToCrashReport() + AwsFacade.IdentifyClient.GetTokenTimeInfo();
}
