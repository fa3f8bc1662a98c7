/*
 * Implements the bug tracker on top of CrashReportClient. User data, tab meta and breadcrumbs are
 * kept in the client and go with its later reports. Each Notify method first hands the report to
 * the client through NotifyService and then writes to the logger, so a problem appears in both
 * places. CrashReportInstaller registers the tracker with the container.
 */
using Microsoft.Extensions.DependencyInjection;

namespace Kernova.BugTracking;

/// <summary>Sends bug reports to the crash-reporting service and writes each to the log as well.</summary>
[LogHide]
public sealed class CrashReportTracker : IBugTracker
{
    private readonly ILogger _logger;
    private readonly CrashReportClient _client;

    public CrashReportTracker(string apiKey, ILogger logger)
    {
        _logger = logger;
        _client = new CrashReportClient(apiKey) { ReleaseStage = SysConsts.IsDebug || SysConsts.IsEditor ? "development" : "production" };
    }

    public void SetUserId(string userId) => _client.User["id"] = userId;

    public void SetUserName(string name) => _client.User["name"] = name;

    public void SetUserMail(string mail) => _client.User["email"] = mail;

    public void AddTabMeta(string tabName, string propertyName, string value) => _client.Metadata.SetInnerValue(tabName, propertyName, value);

    public void AddTabMeta(string tabName, Dictionary<string, string> meta) => _client.Metadata.SetInnerValues(tabName, meta);

    public void AddUserMeta(string propertyName, string value) => _client.User[propertyName] = value;

    public void AddUserMeta(Dictionary<string, string> userMeta) => _client.User.SetValues(userMeta);

    public void LeaveBreadcrumb(string message) => _client.LeaveBreadcrumb(message);

    /// <summary>
    /// Counts as a warning in the crash report, unlike NotifyError, though the logger gets it as an
    /// exception.
    /// </summary>
    public void NotifyException(Exception exception, Type? classType, string message)
    {
        NotifyService(BugData.Get(classType).Add(exception).Add(message), CrashSeverity.Warning);
        _logger.Exception(exception, message);
    }

    public void NotifyError(BugData data)
    {
        NotifyService(data, CrashSeverity.Error);
        if (data.Exception is null)
            _logger.Error(data.ErrorGroup, data.ErrorMessage);
        else
            _logger.Exception(data.Exception, data.ErrorGroup, data.ErrorMessage);
    }

    public void NotifyWarning(BugData data)
    {
        NotifyService(data, CrashSeverity.Warning);
        // The exception itself isn't passed on here or in NotifyInfo; ErrorMessage has its type
        // and text, but the stack trace goes to the crash report alone.
        _logger.Warning(data.ErrorGroup, data.ErrorMessage);
    }

    public void NotifyInfo(BugData data)
    {
        NotifyService(data, CrashSeverity.Info);
        _logger.Info(data.ErrorGroup, data.ErrorMessage);
    }

    /// <summary>
    /// The callback works on the report's own copies, so the meta of this BugData adds to or
    /// overrides the standing values for this one report.
    /// </summary>
    private void NotifyService(BugData data, CrashSeverity severity) => _client.Notify(severity, report =>
    {
        // The full name of the exception's type, or else the short name of the reporting class.
        report.ErrorClass = data.Exception?.GetType().FullName ?? data.ClassType?.Name;
        report.Message = data.ErrorMessage;
        // ToString includes the traces of inner exceptions, which StackTrace alone lacks. The
        // result is null without an exception, or for one that was never thrown.
        report.StackTrace = data.Exception is { InnerException: not null } caused ? caused.ToString() : data.Exception?.StackTrace;
        foreach (var (tab, meta) in data.TabMeta)
            report.Metadata.SetInnerValues(tab, meta);
        report.User.SetValues(data.UserMeta);
        report.Context = data.Context;
    });
}

/// <summary>To be installed first of all, so that the framework's own tracker stays out.</summary>
public static class CrashReportInstaller
{
    /// <summary>
    /// A factory, because the key comes from the caller and the logger from the container. It runs
    /// when the tracker is first requested, so ILogger may be registered later than this call.
    /// </summary>
    public static void InstallBindings(IServiceCollection services, string apiKey) =>
        services.AddSingleton<IBugTracker>(provider => new CrashReportTracker(apiKey, provider.GetRequiredService<ILogger>()));
}
