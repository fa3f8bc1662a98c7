/*
 * Builds crash reports and stores each as a JSON file in one folder. Notify fills a report with
 * the standing user data, metadata and breadcrumbs, lets the caller's fill complete it, then Write
 * saves it and deletes the oldest files. One lock covers breadcrumbs, file counter and writing, so
 * reports go out one after another.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Converters;

namespace Kernova.BugTracking;

[JsonConverter(typeof(StringEnumConverter))]
public enum CrashSeverity
{
    Info,
    Warning,
    Error,
}

/// <summary>
/// The init properties are set by CrashReportClient.Notify; those with a setter are left to its
/// fill callback and stay null if that doesn't set them.
/// </summary>
public sealed class CrashReport
{
    public required DateTime Time { get; init; }

    public required string ReleaseStage { get; init; }

    public required CrashSeverity Severity { get; init; }

    public string? ErrorClass { get; set; }

    public string? Message { get; set; }

    /// <summary>With those of all that has caused the exception.</summary>
    public string? StackTrace { get; set; }

    public string? Context { get; set; }

    public required Dictionary<string, string> User { get; init; }

    public required Dictionary<string, Dictionary<string, string>> Metadata { get; init; }

    public required string[] Breadcrumbs { get; init; }
}

/// <summary>The crash-reporting service as far as it exists here: every report becomes a file, and the newest ones are kept.</summary>
/// <param name="apiKey">What the service would know the game by.</param>
public sealed class CrashReportClient(string apiKey)
{
    private const int MostReports = 100;
    private const int MostBreadcrumbs = 25;

    private readonly Lock _lock = new();
    private readonly Queue<string> _breadcrumbs = new();
    private int _count;

    public static string Folder => Path.Combine(Storage.Root, "crash_reports");

    public string ApiKey { get; } = apiKey;

    public required string ReleaseStage { get; init; }

    /// <summary>Goes with every later report, as does <see cref="Metadata"/>.</summary>
    public Dictionary<string, string> User { get; } = [];

    public Dictionary<string, Dictionary<string, string>> Metadata { get; } = [];

    public void LeaveBreadcrumb(string message)
    {
        lock (_lock)
        {
            _breadcrumbs.Enqueue(message);
            // One goes in and at most one comes out, so the queue holds the latest 25, oldest
            // first.
            if (_breadcrumbs.Count > MostBreadcrumbs)
                _breadcrumbs.Dequeue();
        }
    }

    /// <param name="fill">Completes the report before it goes out.</param>
    public void Notify(CrashSeverity severity, Action<CrashReport> fill)
    {
        // fill runs under the lock too, so breadcrumbs and reports from other threads wait until
        // it is done.
        lock (_lock)
        {
            // User and the tabs of Metadata are copied, inner dictionaries included, because fill
            // may add entries that belong to this report alone and must not stay in the client.
            var report = new CrashReport
            {
                Time = DateTime.UtcNow,
                ReleaseStage = ReleaseStage,
                Severity = severity,
                User = new(User),
                Metadata = Metadata.ToDictionary(tab => tab.Key, tab => new Dictionary<string, string>(tab.Value)),
                Breadcrumbs = [.. _breadcrumbs],
            };
            fill(report);
            Write(report);
        }
    }

    private void Write(CrashReport report)
    {
        // A full or locked disk costs the report but doesn't raise an exception in the code that
        // was reporting.
        try
        {
            Directory.CreateDirectory(Folder);
            // The time comes first in the name so that sorting by name sorts by age, which the
            // clean-up below relies on. The counter keeps reports of the same millisecond apart.
            File.WriteAllText(
                Path.Combine(Folder, $"{report.Time:yyyyMMdd_HHmmss_fff}_{_count++}.json"), JsonConvert.SerializeObject(report, Formatting.Indented));
            // SkipLast spares the newest 100: with 103 files, the first three in the order are
            // deleted.
            foreach (string old in Directory.GetFiles(Folder, "*.json").Order().SkipLast(MostReports))
                File.Delete(old);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            EngineLog.Warning($"A crash report cannot be written: {e.Message}");
        }
    }
}
