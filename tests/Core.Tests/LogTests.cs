/*
 * Follows log messages from the static Log and the engine's own log to files, the console and the
 * in-memory list of the debug logger. Every test gets a fresh temporary folder and game, while
 * Log.Instance and Console.Error belong to the whole process and must be put back. Several tests
 * assert nothing about a failure: they pass when no exception escapes, since logging must not
 * bring down its caller.
 */
using System.Text.RegularExpressions;
using Kernova.BugTracking;

namespace Core.Tests;

public sealed class LogTests : IDisposable
{
    private readonly Game _game = new();
    private readonly string _folder = Directory.CreateTempSubdirectory("mirel-log-test-").FullName;

    /// <summary>
    /// Each read builds a new object, so a test that changes a setting has to keep its own copy and
    /// pass that on.
    /// </summary>
    private LoggerSettings Settings => new() { FileTimeFormat = "yyyyMMdd_HHmmss", LogFileMask = "mirel_{0}.log", LogDirPath = _folder, MaxFileLogs = 6 };

    public void Dispose()
    {
        // The instance is static and would otherwise outlive this test with a logger whose folder
        // is gone.
        Log.Instance = null!;
        _game.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void Lines_have_their_fixed_form()
    {
        using var logger = new ReleaseLogger(Settings, [new LoggerFileTarget(Settings)]);
        // Constructing the Log is enough to make the static calls below reach this logger.
        _ = new Log(logger, Settings, new DummyDevSource());
        Log.Info("Loaded", 5, null);
        Log.Debug("unseen");
        Log.Verbose("seen");
        // This line waits for the game's next step, so it comes last in the file although it is
        // logged third among those written.
        Stage.Elsewhere(() => Log.WarningThreadSafe("from afar"));
        Log.Exception(null!, "x");
        EngineLog.Info("engine starts");
        EngineLog.Guard(() => throw new IOException("no disk"));
        BugTrack.NotifyInfo(BugData.Get(typeof(string)).Add("odd"));
        // Without this step the line logged from elsewhere would be missing.
        _game.Step();

        byte[] bytes = File.ReadAllBytes(Log.GetLogFile!);
        // After the UTF-8 byte order mark comes a line break: entries begin with their break
        // instead of ending with it.
        Assert.Equal([0xEF, 0xBB, 0xBF, (byte)'\n'], bytes[..4]);
        // Entries may spill over several lines; only those that open with a tag are compared.
        string[] lines = [.. File.ReadAllLines(Log.GetLogFile!).Where(line => line.StartsWith('['))];
        Assert.All(lines, line => Assert.Matches(@"^\[[A-Z]+\] \[\d\d/\d\d/\d{4} \d\d:\d\d:\d\d\] ", line));
        // Cuts out the time, 10 characters of date, a space and 8 of clock, so that the rest can
        // be compared literally.
        string[] texts = [.. lines.Select(line => Regex.Replace(line, @" \[.{19}\]", "").TrimEnd())];
        Assert.Equal("[INFO] Loaded 5 null", texts[0]);
        Assert.Equal("[VERBOSE] seen", texts[1]);
        Assert.StartsWith("[EXCEPTION] Exception while getting stack trace of an exception: ", texts[2]);
        Assert.Equal(["[VERBOSE] engine starts", "[EXCEPTION] IOException: no disk", "[INFO] System.String odd null", "[WARNING] from afar"], texts[3..]);
    }

    [Fact]
    public void Only_the_newest_files_remain()
    {
        for (int age = 1; age <= 8; age++)
        {
            string file = Path.Combine(_folder, $"{age}.log");
            File.WriteAllText(file, "");
            // The files are created almost at once, so their age has to be set by hand for the
            // newest to be known.
            File.SetLastWriteTimeUtc(file, DateTime.UtcNow.AddDays(-age));
        }
        var target = new LoggerFileTarget(Settings);
        target.LogInternal(LogLevel.INFO, "new");
        // The limit of 6 includes the new file, so five of the eight old ones survive.
        string[] expected = ["1.log", "2.log", "3.log", "4.log", "5.log", Path.GetFileName(target.GetWritablePath())];
        Assert.Equal(expected, Directory.GetFiles(_folder).Select(Path.GetFileName).Order());
    }

    [Fact]
    public void A_folder_that_cannot_be_written_costs_only_the_lines()
    {
        var settings = Settings;
        // The parent of this folder is an ordinary file, so the folder cannot be created.
        settings.LogDirPath = Path.Combine(_folder, "file", "logs");
        File.WriteAllText(Path.Combine(_folder, "file"), "");
        new LoggerFileTarget(settings).LogInternal(LogLevel.ERROR, "lost");
    }

    [Fact]
    public void A_run_that_never_stops_talking_keeps_its_last_lines()
    {
        var settings = Settings;
        // A line takes about 205 bytes, so a hundred of them far exceed six files of this size and
        // early lines must go. The bound of 1300 below leaves room for a line that runs past the
        // limit.
        settings.MaxFileLength = 1000;
        var target = new LoggerFileTarget(settings);
        for (int line = 1; line <= 100; line++)
            target.LogInternal(LogLevel.INFO, $"{line} {new string('.', 200)}");
        var files = new DirectoryInfo(_folder).GetFiles();
        Assert.InRange(files.Length, 1, settings.MaxFileLogs);
        Assert.All(files, static file => Assert.InRange(file.Length, 1, 1300));
        Assert.Contains(files, static file => File.ReadAllText(file.FullName).Contains("\n100 "));
    }

    [Fact]
    public void A_console_that_is_gone_costs_only_the_lines()
    {
        var console = Console.Error;
        try
        {
            // AutoFlush sends each write to the closed stream at once; otherwise the text would
            // rest in the buffer and nothing would fail.
            var gone = new StreamWriter(new FileStream(Path.Combine(_folder, "console"), FileMode.Create)) { AutoFlush = true };
            gone.BaseStream.Dispose();
            Console.SetError(gone);
            EngineLog.Error("lost");
            EngineLog.Guard(static () => throw new IOException("lost, too"));
        }
        finally
        {
            Console.SetError(console);
        }
    }

    /// <summary>
    /// Leading tags go together with the space after them, later ones stay, and a line with only a
    /// tag keeps its space.
    /// </summary>
    [Theory]
    [InlineData("[INFO] [03/07/2019 14:05:09] Loaded 5", "Loaded 5")]
    [InlineData("[INFO] [a] [b] c [d]", "c [d]")]
    [InlineData("[INFO] ", " ")]
    [InlineData("", "")]
    public void The_terminal_shows_lines_without_their_tags(string line, string shown) =>
        Assert.Equal(shown, LoggerConsoleTarget.TrimStartTags(line));

    [Fact]
    public void Debug_runs_keep_messages_with_sender_segment_and_place()
    {
        using var logger = new DebugLogger(Settings, []);
        logger.Info(this, LogSegment.ui, "opened");
        // The exception is really thrown because it has no stack trace before that.
        try
        {
            throw new IOException("no disk");
        }
        catch (IOException e)
        {
            logger.Exception(e);
        }
        var messages = logger.GetMessages();
        Assert.Equal((this, LogSegment.ui, "Core.Tests.LogTests  opened"), (messages[0].Sender, messages[0].Segment, messages[0].Text));
        // The first frame is the calling test itself, not a method of the logger.
        var place = messages[0].LocalStacktrace[0];
        Assert.Equal(("Core.Tests.LogTests", "LogTests", true), (place.ClassName, place.ClassShortName, place.IsPointer));
        Assert.EndsWith("/LogTests.cs", place.FileName);
        Assert.Equal(LogLevel.EXCEPTION, messages[1].Level);
    }

    /// <summary>
    /// The rows cover the .NET form, the Mono form and a constructor, whose name keeps its leading
    /// dot. Without a known file, the name is null and the line number 0.
    /// </summary>
    [Theory]
    [InlineData("   at A.B.C(String x, Int32 y) in /src/B.cs:line 12", "A.B", "C(String x, Int32 y)", "/src/B.cs", 12)]
    [InlineData("  at A.B.C (System.String x) [0x00001] in <filename unknown>:0", "A.B", "C (System.String x)", null, 0)]
    [InlineData("   at A.B..ctor()", "A.B", ".ctor()", null, 0)]
    public void Stack_lines_are_read(string line, string className, string method, string? file, int number)
    {
        var frame = LogStackFrame.Parse(line)!;
        Assert.Equal((className, method, file, number), (frame.ClassName, frame.MethodName, frame.FileName, frame.FileLine));
        Assert.Null(LogStackFrame.Parse("no frame"));
    }
}
