/*
 * Collects exceptions, errors, warnings and infos as plain strings in Reports, in the order of the
 * calls, and ignores user data, tabs and breadcrumbs.
 */
using Kernova.BugTracking;

/// <summary>Keeps what the game reports.</summary>
public class ReportBook : IBugTracker
{
    public List<string> Reports { get; } = [];

    public virtual void SetUserId(string userId) { }

    public void SetUserName(string name) { }

    public void SetUserMail(string mail) { }

    public void AddTabMeta(string tabName, string propertyName, string value) { }

    public void AddTabMeta(string tabName, Dictionary<string, string> meta) { }

    public void AddUserMeta(string propertyName, string value) { }

    public void AddUserMeta(Dictionary<string, string> userMeta) { }

    public void LeaveBreadcrumb(string message) { }

    /// <summary>
    /// The class type is dropped; "x" with an exception "no disk" becomes "x: no disk".
    /// </summary>
    public void NotifyException(Exception exception, Type? classType, string message) => Reports.Add($"{message}: {exception.Message}");

    /// <summary>
    /// The level is not kept, so errors, warnings and infos look alike in the list.
    /// </summary>
    public void NotifyError(BugData data) => Reports.Add(data.Message);

    public void NotifyWarning(BugData data) => Reports.Add(data.Message);

    public void NotifyInfo(BugData data) => Reports.Add(data.Message);
}
