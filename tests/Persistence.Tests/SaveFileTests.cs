using Gallery;
using Kernova.Signals;
using Mirel.Economy;

namespace Persistence.Tests;

/// <summary>What the next start finds, whatever has happened to the files.</summary>
public sealed class SaveFileTests : IDisposable
{
    private static readonly FileSavePaths Files = new(Storage.DataFolder);

    public void Dispose() => Directory.Delete(Storage.DataFolder, recursive: true);

    [Theory]
    [InlineData("nothing", 30, null)]
    [InlineData("cut in an entry", 20, "Loaded bytes has wrong size=")]
    [InlineData("cut in the header", 20, "Failed to read past end of stream, stream Len = ")]
    [InlineData("empty", 20, "File is empty, path = ")]
    [InlineData("foreign", 20, "Unknown format, header junk")]
    [InlineData("an entry twice", 20, "Load save path =")]
    [InlineData("an entry too large", 20, "more then max value = 150000")]
    [InlineData("gone", 20, null)]
    [InlineData("killed before the new file took its place", 30, null)]
    [InlineData("killed while the new file was written", 30, null)]
    [InlineData("cut, with a whole new file beside it", 30, "Loaded bytes has wrong size=")]
    [InlineData("cut, and the backup too", 20, "Loaded bytes has wrong size=")]
    [InlineData("cut, and all copies too", 0, "Loaded bytes has wrong size=")]
    public void The_best_copy_is_found_and_the_damaged_one_kept(string damage, int expectedCoins, string? report)
    {
        SaveCoins(10);
        SaveCoins(10);
        SaveCoins(10); // The backup is what this run found: 20.
        Harm(damage);
        byte[]? damaged = File.Exists(Files.MainPath) ? File.ReadAllBytes(Files.MainPath) : null;

        using (var run = new Run())
        {
            Assert.Equal(expectedCoins, SaveFacade.UserInfo.Coins.Count);
            Assert.Equal(expectedCoins == 0, SaveFacade.IsFirstGameSession);
            if (report is null)
                Assert.Empty(run.Reports);
            else
                Assert.Contains(run.Reports, text => text.Contains(report));
            Assert.True(Run.Save.Save());
        }
        SaveCoins(1);

        if (report is not null)
            Assert.Contains(Directory.GetFiles(Storage.DataFolder, "save_damaged_*"), file => File.ReadAllBytes(file).SequenceEqual(damaged!));
        else
            Assert.Empty(Directory.GetFiles(Storage.DataFolder, "save_damaged_*"));
        using (new Run())
            Assert.Equal(expectedCoins + 1, SaveFacade.UserInfo.Coins.Count);
    }

    [Fact]
    public void A_full_disk_keeps_the_last_save_and_tells_the_player()
    {
        Assert.SkipUnless(File.Exists("/dev/full"), "Only Linux has a device that is always full.");
        SaveCoins(10);
        using var run = new Run();
        SaveFacade.UserInfo.Coins.Grind = 25;
        File.CreateSymbolicLink(Files.TmpPath, "/dev/full");
        byte[] saved = File.ReadAllBytes(Files.MainPath);
        Assert.False(Run.Save.Save());
        Assert.Equal(1, run.DiskFullNotices);
        Assert.Equal(saved, File.ReadAllBytes(Files.MainPath));

        File.Delete(Files.TmpPath);
        Assert.True(Run.Save.Save());
        using (new Run())
            Assert.Equal(25, SaveFacade.UserInfo.Coins.Count);
    }

    [Fact]
    public void A_save_that_fails_for_any_reason_is_told_once()
    {
        using var run = new Run();
        int notices = 0;
        run.Get<SignalBus>().Subscribe<SaveFailedSignal>(_ => notices++);
        Directory.CreateDirectory(Files.TmpPath);
        Assert.False(Run.Save.Save());
        Assert.False(Run.Save.Save());
        Assert.Equal(1, notices);

        Directory.Delete(Files.TmpPath);
        Assert.True(Run.Save.Save());
        run.Get<ISaver>().DisableFlush();
        SaveFacade.UserInfo.Coins.Grind++;
        Assert.False(Run.Save.Save());
        Assert.Equal(1, notices);
    }

    [Fact]
    public void A_file_in_use_is_not_taken_for_damaged()
    {
        SaveCoins(10);
        using (File.Open(Files.MainPath, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
            Assert.Throws<IOException>(() => new Run());
        var other = File.Open(Files.MainPath, FileMode.Open, FileAccess.ReadWrite, FileShare.None);
        using var timer = new Timer(_ => other.Dispose(), null, 200, Timeout.Infinite);
        using (new Run())
            Assert.Equal(10, SaveFacade.UserInfo.Coins.Count);
        Assert.Empty(Directory.GetFiles(Storage.DataFolder, "save_damaged_*"));
    }

    [Fact]
    public void Only_one_game_runs_on_a_folder()
    {
        using (Storage.Claim())
            Assert.Contains("already running", Assert.Throws<IOException>(Storage.Claim).Message);
        Storage.Claim().Dispose();
    }

    [Fact]
    public void An_entry_that_cannot_be_read_is_kept_before_it_is_overwritten()
    {
        SaveCoins(10);
        var packer = new StreamPacker(new SaveSettings());
        var entries = packer.Unpack(File.ReadAllBytes(Files.MainPath));
        entries["userData.sav"][^3] ^= 0xFF;
        byte[] damaged = packer.Pack(entries);
        File.WriteAllBytes(Files.MainPath, damaged);

        using var run = new Run();
        Assert.Equal(0, SaveFacade.UserInfo.Coins.Count);
        Assert.Contains(run.Reports, text => text.EndsWith("unreadable: userData.sav", StringComparison.Ordinal));
        Assert.True(Run.Save.Save());
        Assert.True(Run.Save.Save());
        string kept = Assert.Single(Directory.GetFiles(Storage.DataFolder, "save_damaged_*"));
        Assert.Equal(damaged, File.ReadAllBytes(kept));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void A_damaged_byte_costs_nothing_that_any_copy_has(int runs) => Assert.Empty(SavesPage.Damage(runs, step: 13));

    /// <summary>The long version: dotnet run --project tests/Gallery -- saves 1000</summary>
    [Fact]
    public void A_game_killed_at_any_moment_goes_on_from_its_last_save()
    {
        var (saves, _, faults) = SavesPage.Run(kills: 40, games: 4);
        Assert.Empty(faults);
        Assert.True(saves > 40, $"Only {saves} saves were finished.");
    }

    private static void SaveCoins(int more)
    {
        using var run = new Run();
        SaveFacade.UserInfo.Coins.Grind += more;
        SaveFacade.Inventory.AddItem("resources/energy", new TokenInventoryItem("resources/energy", more, ItemTypeEnum.GRIND));
        Assert.True(Run.Save.Save());
    }

    private static void Harm(string damage)
    {
        switch (damage)
        {
            case "cut in an entry":
                Cut(Files.MainPath, 0.5);
                break;
            case "cut in the header":
                Cut(Files.MainPath, 0.01);
                break;
            case "empty":
                Cut(Files.MainPath, 0);
                break;
            case "foreign":
                File.WriteAllText(Files.MainPath, "\u0004junk and more of it");
                break;
            case "an entry twice":
                Pack(("a.sav", 1), ("a.sav", 1));
                break;
            case "an entry too large":
                Pack(("a.sav", 150_001));
                break;
            case "gone":
                File.Delete(Files.MainPath);
                break;
            case "killed before the new file took its place":
                File.Move(Files.MainPath, Files.TmpPath);
                break;
            case "killed while the new file was written":
                File.WriteAllText(Files.TmpPath, "\u0011mirel_save");
                break;
            case "cut, with a whole new file beside it":
                File.Copy(Files.MainPath, Files.TmpPath);
                Cut(Files.MainPath, 0.5);
                break;
            case "cut, and all copies too":
                Cut(Files.FormerPath, 0.1);
                goto case "cut, and the backup too";
            case "cut, and the backup too":
                Cut(Files.MainPath, 0.1);
                Cut(Files.BackUpPath, 0.1);
                break;
        }
    }

    private static void Cut(string path, double share)
    {
        using var file = File.OpenWrite(path);
        file.SetLength((long)(file.Length * share));
    }

    private static void Pack(params (string Name, int Size)[] entries)
    {
        using var writer = new BinaryWriter(File.Create(Files.MainPath));
        writer.Write("mirel_save_format");
        writer.Write(entries.Length);
        foreach (var (name, size) in entries)
        {
            writer.Write(name);
            writer.Write(size);
            writer.Write(new byte[size]);
        }
    }
}
