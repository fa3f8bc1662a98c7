using Kernova.Utils.ClipBoard;

namespace Core.Tests;

public sealed class DeviceTests : IDisposable
{
    private readonly Connection.Network _network = new();

    public void Dispose() => _network.Dispose();

    [Fact]
    public void Knows_its_device_and_build()
    {
        string id = NativeHelper.GetDeviceId();
        Assert.Matches("^[0-9a-f]{32}$", id);
        Assert.Equal(id, NativeHelper.GetDeviceId());
        Assert.Contains(id, File.ReadAllText(Path.Combine(Storage.Root, "preferences.json")));
        Assert.Equal(("1", "2.33", "700"), (NativeHelper.GetCurrentRevision(), NativeHelper.GetCurrentVersion(), NativeHelper.GetBuildCode()));
        Assert.True(NativeHelper.GetFreeDiskSpace() > 0);

        _ = new ClipBoardFacade(new SystemClipBoardImplementation());
        NativeHelper.WriteStringToClipboard("text");
        Assert.Equal("text", ClipBoardFacade.GetText());
    }

    [Fact]
    public void Commands_of_the_start_up_end()
    {
        Assert.True(_network.Run(new RegisterDeviceInAttributionCommand()).Success);
        var check = new CheckDiskSpaceCommand();
        check.Execute();
        // On a nearly full disk the player has to read the notice first.
        _network.FullDisk.SingleOrDefault()?.onConsent!();
        Assert.True(check.Success);
    }
}
