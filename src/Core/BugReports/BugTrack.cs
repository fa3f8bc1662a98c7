/*
 * Gives the whole program one place to report problems, whichever tracker is in use. The static
 * methods look up the current tracker on each call, while the instance methods for user data and
 * breadcrumbs need the created object and use its tracker directly.
 */
namespace Kernova.BugTracking;

/// <summary>Reports of what should never happen. Before the container has created it, they go to the log.</summary>
[LogHide]
public sealed class BugTrack(IBugTracker tracker) : Inst<BugTrack>
{
    public const string GAME_DATA_TAB = "GameData";

    /// <summary>
    /// Inherits the empty bodies of IBugTracker for meta data, so tab and user meta added this
    /// early are not carried over to the later tracker.
    /// </summary>
    private static readonly IBugTracker Early = new MockBugTracker();

    private readonly IBugTracker _tracker = tracker;

    /// <summary>
    /// Evaluated anew for each call, so reporting switches from Early to the injected tracker as
    /// soon as Instance is set.
    /// </summary>
    private static IBugTracker Tracker => Instance?._tracker ?? Early;

    public void SetUserId(string userId) => _tracker.SetUserId(userId);

    public void SetUserName(string name) => _tracker.SetUserName(name);

    public void SetEmail(string userEmail) => _tracker.SetUserMail(userEmail);

    public void LeaveBreadcrumb(string message) => _tracker.LeaveBreadcrumb(message);

    public static void AddTabMeta(string tabName, string propertyName, string value) => Tracker.AddTabMeta(tabName, propertyName, value);

    public static void AddTabMeta(string tabName, Dictionary<string, string> meta) => Tracker.AddTabMeta(tabName, meta);

    public static void AddGameMeta(string propertyName, string value) => Tracker.AddTabMeta(GAME_DATA_TAB, propertyName, value);

    public static void AddUserMeta(string propertyName, string value) => Tracker.AddUserMeta(propertyName, value);

    public static void AddUserMeta(Dictionary<string, string> userMeta) => Tracker.AddUserMeta(userMeta);

    public static void NotifyException(Exception e, Type? classType, string message) => Tracker.NotifyException(e, classType, message);

    public static void NotifyError(BugData data) => Tracker.NotifyError(data);

    public static void NotifyWarning(BugData data) => Tracker.NotifyWarning(data);

    public static void NotifyInfo(BugData data) => Tracker.NotifyInfo(data);
}
