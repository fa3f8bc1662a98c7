/*
 * Sends an error and an info through the crash tracker and reads both back from the JSON files
 * written to the client's folder. What is told to the tracker applies to later reports, while data
 * added to a BugData goes into that one report.
 */
using Kernova.BugTracking;
using Newtonsoft.Json.Linq;

namespace Core.Tests;

public sealed class CrashReportTests : IDisposable
{
    private readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_report_carries_what_was_told_before()
    {
        using var logger = new ReleaseLogger(new LoggerSettings(), []);
        var tracker = new CrashReportTracker("key", logger);
        tracker.SetUserId("7");
        tracker.AddTabMeta("GameData", "Location", "home");
        // The same key is set twice, and the later value "forest" is the one expected in the
        // report.
        tracker.AddTabMeta("GameData", "Location", "forest");
        tracker.LeaveBreadcrumb("door opened");
        tracker.NotifyError(BugData.Get(this).Add(new IOException("bad day", new TimeoutException("slow disk"))).Add("Save is broken")
            .AddTabMeta("info", "file", "a").AddUserMeta("level", "3").Add(BugTrackContextType.FileSystem));
        tracker.NotifyInfo(BugData.Get(this).Add("all well"));

        // The files are sorted by path, so index 0 is the error only as long as the names sort in
        // the order of sending.
        JObject[] reports = [.. Directory.GetFiles(CrashReportClient.Folder).Order().Select(f => JObject.Parse(File.ReadAllText(f)))];
        Assert.Equal(["production", "Error", "System.IO.IOException", "FileSystem", "forest", "a", "7", "3", "door opened"],
            new[] { "ReleaseStage", "Severity", "ErrorClass", "Context", "Metadata.GameData.Location", "Metadata.info.file", "User.id", "User.level", "Breadcrumbs[0]" }
                .Select(path => (string?)reports[0].SelectToken(path)));
        // The inner exception's message has to show up in the stack trace, as ErrorClass names
        // just the outer exception.
        Assert.Contains("slow disk", (string?)reports[0]["StackTrace"]);
        // With no exception given, the class of the object passed to Get serves as the ErrorClass.
        Assert.Equal(("Info", "CrashReportTests", "all well"), ((string?)reports[1]["Severity"], (string?)reports[1]["ErrorClass"], (string?)reports[1]["Message"]));
        Assert.Null(reports[1].SelectToken("Metadata.info"));
    }
}
