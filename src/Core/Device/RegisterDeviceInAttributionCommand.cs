namespace Kernova.Commands;

/// <summary>There is nothing to register on this platform; the start-up goes on.</summary>
public sealed class RegisterDeviceInAttributionCommand : AbstractCommand
{
    protected override void ExecInternal() => NotifySuccess();
}
