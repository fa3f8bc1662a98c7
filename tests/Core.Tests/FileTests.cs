/*
 * Checks the file helpers in a temporary folder of their own, which is removed after each test.
 * The constructor sets up a FileFacade with a fresh signal bus, and the static calls in the tests
 * work through it. Failures show up in two places: ordinary ones in the stage's reports, a full
 * disk as a signal collected in _notices.
 */
using System.Text;
using Kernova.Utils.Files;

namespace Core.Tests;

public sealed class FileTests : IDisposable
{
    private readonly Stage _stage = new();
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;
    private readonly List<DiskFullExceptionSignal> _notices = [];

    public FileTests()
    {
        var bus = new SignalBus();
        bus.Subscribe<DiskFullExceptionSignal>(_notices.Add);
        _ = new FileFacade(bus, new NativeFiles());
    }

    public void Dispose()
    {
        // The instance is static and would otherwise outlive the test, still tied to this test's
        // bus.
        FileFacade.Instance = null!;
        Directory.Delete(_folder, recursive: true);
        _stage.Dispose();
    }

    private string At(string name) => Path.Combine(_folder, name);

    [Fact]
    public void Reads_what_it_wrote()
    {
        Assert.True(FileFacade.WriteAllTextSafe(At("a"), "  Grüße\n"));
        Assert.True(FileFacade.LoadTextFile(At("a"), out string? text));
        // Loading trims the text, but the file itself keeps the blanks, as the offsets in the next
        // check show.
        Assert.Equal("Grüße", text);
        // Reads 8 bytes from offset 4. Two blanks, G and r come before it, and ü, ß, e and the
        // line break fill 6 bytes, so the last 2 stay zero.
        Assert.Equal("üße\n\0\0", FileFacade.LoadTextFromStream(At("a"), 4, 8));

        Assert.True(FileFacade.WriteAllBytesSafe(At("a"), []));
        // This is the MD5 of empty input. It matches only in lower case, as the next line shows.
        Assert.True(FileFacade.IsFileMD5Equals(At("a"), "d41d8cd98f00b204e9800998ecf8427e"));
        Assert.False(FileFacade.IsFileMD5Equals(At("a"), "D41D8CD98F00B204E9800998ECF8427E"));
        // Only the target may remain, so a write must not leave a temporary file beside it.
        Assert.Equal(["a"], Directory.GetFiles(_folder).Select(Path.GetFileName));
        Assert.Empty(_stage.Reported);

        Assert.False(FileFacade.LoadTextFile(At("none"), out _, out string? error));
        Assert.Equal($"file does not exist at {At("none")}", error);
        Assert.False(FileFacade.LoadBytesFile(At("none"), out _));
        // There is one report for two failed loads, because LoadTextFile hands its error to the
        // caller and LoadBytesFile reports it.
        Assert.Contains($"file {At("none")} is not found", Assert.Single(_stage.Reported));
    }

    [Fact]
    public void A_failed_write_keeps_the_old_file()
    {
        // A folder in the target's place makes the first write fail, and a missing parent folder
        // the second.
        Directory.CreateDirectory(At("taken"));
        Assert.False(FileFacade.WriteAllBytesSafe(At("taken"), [1]));
        Assert.False(FileFacade.WriteAllBytesSafe(At("none/a"), [1]));
        Assert.Equal(2, _stage.Reported.Count);
        Assert.Empty(_notices);
        Assert.Equal([At("taken")], Directory.GetFileSystemEntries(_folder));
    }

    [Fact]
    public void A_full_disk_raises_one_notice()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "/dev/full stands for a full disk");
        // Each write to this device fails for lack of space, which yields a genuine exception of
        // the system to pass on.
        var full = Assert.ThrowsAny<IOException>(() => File.WriteAllBytes("/dev/full", Encoding.ASCII.GetBytes("text")));
        FileFacade.HandleWriteToDiskException(full, "/dev/full");
        Assert.Single(_notices);
        Assert.Empty(_stage.Reported);

        // The parent folder still contains _folder, so this delete fails with an IOException that
        // has nothing to do with space.
        var notEmpty = Assert.ThrowsAny<IOException>(() => Directory.Delete(Path.GetDirectoryName(_folder)!));
        Assert.False(FileFacade.IsDiskFull(notEmpty));
    }

    [Fact]
    public void Deletes_and_copies_folders()
    {
        foreach (string file in (string[])["a.txt", "b.bin", "in/a.txt", "in/deep/c.txt"])
        {
            // The first file lies directly in _folder, so the call must also return true for a
            // folder that already exists.
            Assert.True(FileFacade.CreateDirectorySafe(Path.GetDirectoryName(At(file))!));
            FileFacade.WriteAllTextSafe(At(file), "new");
        }
        Directory.CreateDirectory(At("empty/empty"));
        Assert.Equal(3, FileFacade.GetFilesFromDirectory(_folder, "*.txt").Length);
        Assert.Empty(FileFacade.GetFilesFromDirectory(At("none"), "*"));

        FileFacade.CreateDirectorySafe(At("copy/in"));
        FileFacade.WriteAllTextSafe(At("copy/a.txt"), "old");
        FileFacade.WriteAllTextSafe(At("copy/in/a.txt"), "old");
        // Without overwriting, the existing in/a.txt stays "old", while the missing deep/c.txt is
        // copied together with its folder.
        FileFacade.CopyDirectory(At("in"), At("copy/in"), overwrite: false);
        Assert.Equal("old", File.ReadAllText(At("copy/in/a.txt")));
        Assert.Equal("new", File.ReadAllText(At("copy/in/deep/c.txt")));

        // The inner folder has to go first, because only then is the outer one empty too.
        Assert.True(FileFacade.DeleteEmptyDirectoriesRecursive(_folder));
        Assert.False(Directory.Exists(At("empty")));
        FileFacade.DeleteFilesByMask(_folder, "*.txt");
        // The mask applies to the given folder alone: in/a.txt survives, although the search above
        // did look into subfolders.
        Assert.True(!File.Exists(At("a.txt")) && File.Exists(At("b.bin")) && File.Exists(At("in/a.txt")));
        Assert.True(FileFacade.DeleteDirectoryRecursiveSafe(At("in")));
        Assert.False(FileFacade.DeleteDirectoryRecursiveSafe(At("in")));
        Assert.False(FileFacade.DeleteSafe(At("none")));
        // For a missing file DeleteSafe returns false, but the native layer counts it as success.
        Assert.True(new NativeFiles().Delete(At("none")));
        Assert.Empty(_stage.Reported);
    }
}
