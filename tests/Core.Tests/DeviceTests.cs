/*
 * Checks what the game learns from its device: currency, device id, version, free space and
 * clipboard, along with two commands of the start-up. The Network supplies the surroundings these
 * calls rely on and is disposed after each test.
 */
using System.Globalization;
using Kernova.Utils.ClipBoard;

namespace Core.Tests;

public sealed class DeviceTests : IDisposable
{
    private readonly Connection.Network _network = new();

    public void Dispose() => _network.Dispose();

    /// <summary>Not every region has a currency.</summary>
    [Theory]
    [InlineData("de-DE", "EUR"), InlineData("en-150", "Invalid currency code"), InlineData("en", "Invalid currency code")]
    public void Prices_follow_the_region(string culture, string currency)
    {
        var before = CultureInfo.CurrentCulture;
        CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo(culture);
        string found = NativeHelper.GetCountryCurrencyCode();
        // The culture is put back before the assertion, so a wrong currency can't leave it changed
        // for other code on this thread.
        CultureInfo.CurrentCulture = before;
        Assert.Equal(currency, found);
    }

    [Fact]
    public void Knows_its_device_and_build()
    {
        string id = NativeHelper.GetDeviceId();
        Assert.Matches("^[0-9a-f]{32}$", id);
        Assert.Equal(id, NativeHelper.GetDeviceId());
        // The id is also looked up in the stored preferences, since it has to outlast the running
        // process.
        Assert.Contains(id, File.ReadAllText(Path.Combine(Storage.Root, "preferences.json")));
        Assert.Equal(("1", "2.33", "700"), (NativeHelper.GetCurrentRevision(), NativeHelper.GetCurrentVersion(), NativeHelper.GetBuildCode()));
        Assert.True(NativeHelper.GetFreeDiskSpace() > 0);

        // The object is created only for its effect, as the calls below reach the clipboard
        // through static methods.
        _ = new ClipBoardFacade(new SystemClipBoardImplementation());
        NativeHelper.WriteStringToClipboard("text");
        Assert.Equal("text", ClipBoardFacade.GetText());
    }

    [Fact]
    public void Commands_of_the_start_up_end()
    {
        Assert.True(_network.Run(new RegisterDeviceInAttributionCommand()).Success);
        var check = new CheckDiskSpaceCommand();
        // With enough space the command ends by itself and FullDisk stays empty. Otherwise it
        // waits for onConsent, which is called here in the player's place.
        check.Execute();
        // On a nearly full disk the player has to read the notice first.
        _network.FullDisk.SingleOrDefault()?.onConsent!();
        Assert.True(check.Success);
    }
}
