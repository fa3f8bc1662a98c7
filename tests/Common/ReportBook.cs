/*
 * Gathers the messages of exceptions, errors, warnings and infos in one list, in the order they
 * arrive and without noting their kind; user ids are ignored.
 */
using Kernova.BugTracking;

/// <summary>Keeps what the game reports.</summary>
public class ReportBook : IBugTracker
{
    public List<string> Reports { get; } = [];

    public virtual void SetUserId(string userId) { }

    public void NotifyException(Exception exception, Type? classType, string message) => Reports.Add($"{message}: {exception.Message}");

    public void NotifyError(BugData data) => Reports.Add(data.Message);

    public void NotifyWarning(BugData data) => Reports.Add(data.Message);

    public void NotifyInfo(BugData data) => Reports.Add(data.Message);
}
