/*
 * Defines what a tracker has to do and supplies the one that writes to the log. The setters have
 * empty bodies, so an implementation without a service behind it needs just the four Notify
 * methods. Those empty members can be called only through the interface type, not through a
 * variable of type MockBugTracker.
 */
namespace Kernova.BugTracking;

/// <summary>Sends reports. What is set here goes with every later one, where a service keeps it.</summary>
public interface IBugTracker
{
    void SetUserId(string userId) { }

    void SetUserName(string name) { }

    void SetUserMail(string mail) { }

    void AddTabMeta(string tabName, string propertyName, string value) { }

    void AddTabMeta(string tabName, Dictionary<string, string> meta) { }

    void AddUserMeta(string propertyName, string value) { }

    void AddUserMeta(Dictionary<string, string> userMeta) { }

    void LeaveBreadcrumb(string message) { }

    void NotifyException(Exception exception, Type? classType, string message);

    void NotifyError(BugData data);

    void NotifyWarning(BugData data);

    void NotifyInfo(BugData data);
}

/// <summary>Without a crash-reporting service, reports go to the log.</summary>
public sealed class MockBugTracker : IBugTracker
{
    public void NotifyException(Exception exception, Type? classType, string message) => Log.Exception(exception, classType, message);

    public void NotifyError(BugData data)
    {
        if (data.Exception is null)
            Log.Error(data.ClassType, data.Message, data.Context);
        else
            Log.Exception(data.Exception, data.ClassType, data.Message, data.Context);
    }

    public void NotifyWarning(BugData data) => Log.Warning(Describe(data));

    public void NotifyInfo(BugData data) => Log.Info(Describe(data));

    /// <summary>
    /// Puts the exception first when there is one, as separate values for the log. The report's tab
    /// and user meta are left out.
    /// </summary>
    private static object?[] Describe(BugData data) => data.Exception is null
        ? [data.ClassType, data.Message, data.Context]
        : [data.Exception, data.ClassType, data.Message, data.Context];
}
