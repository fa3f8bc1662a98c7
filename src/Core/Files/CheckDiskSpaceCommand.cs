using Kernova.Utils.Files;

namespace Kernova.Commands;

/// <summary>Asks the player to make room when the disk is nearly full, and does not go on with one that is full.</summary>
/// <param name="acceptsLittle">The player knows already that it is nearly full.</param>
public sealed class CheckDiskSpaceCommand(bool acceptsLittle = false) : AbstractFakeProgressCommand
{
    private const long MEGA_BYTE = 1024 * 1024;
    private const long MIN_FREE_DISK_SPACE = 150 * MEGA_BYTE;
    private const long RETRY_CHECK_DISKSPACE_TIMEOUT = 2000;

    protected override void ExecInternal()
    {
        switch (NativeHelper.GetFreeDiskSpace())
        {
            case 0:
                FileFacade.DiskIsFullException(() => Loom.DelayCall(Retry, RETRY_CHECK_DISKSPACE_TIMEOUT));
                break;
            case > 0 and < MIN_FREE_DISK_SPACE when !acceptsLittle:
                FileFacade.DiskIsFullException(NotifySuccess);
                break;
            default:
                NotifySuccess();
                break;
        }
    }
}
