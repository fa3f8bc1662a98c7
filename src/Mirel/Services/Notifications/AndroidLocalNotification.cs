namespace Mirel.Services;

/// <summary>
/// The way to the notifications of the device. It remembers which ones it has handed over, so that they can be cancelled
/// also after a restart.
/// </summary>
public static class AndroidLocalNotification
{
    public const string NOTIFICATIONS_FILE_NAME = "notifications";

    /// <summary>An address and, after a blank, what came with it.</summary>
    public const string OpeningOption = "--opened-by";

    private const string Title = "Mirel";

    public static INotificationDevice Device { get; set; } = new NotificationLog();

    /// <summary>The link or notification that has started the game; null when the player simply did.</summary>
    public static string? Opening { get; set; } = CommandLine.Value(OpeningOption);

    /// <summary>By id, with the Unix second when each one shows.</summary>
    public static Dictionary<int, int> Notifications { get; private set; } = [];

    private static string SavePath => Path.Combine(Storage.DataFolder, NOTIFICATIONS_FILE_NAME);

    public static void SendMirelNotification(DateTime date, string message, string? picture, string? sound)
    {
        int id = GetFreeNotificationId();
        Notifications[id] = date.ToUnixUtcTimeStamp();
        long delay = (long)(date - SynchronousDateTime.UtcNow).TotalSeconds;
        Device.SetNotification(new DeviceNotification(id, delay, Title, message, picture ?? "", sound ?? ""));
    }

    public static void CancelAllNotifications()
    {
        foreach (int id in Notifications.Keys)
            Device.CancelNotification(id);
        Notifications.Clear();
        SaveNotifications();
    }

    /// <summary>Also those that show already.</summary>
    public static void ClearAllNotifications() => Device.CancelAll();

    public static void LoadNotifications()
    {
        if (!File.Exists(SavePath))
            return;
        try
        {
            Notifications = JsonConvert.DeserializeObject<Dictionary<int, int>>(File.ReadAllText(SavePath)) ?? [];
            foreach (int id in GetAllReadyExecutedNotificationIds(Notifications))
                Notifications.Remove(id);
        }
        catch (Exception e)
        {
            EngineLog.Error("Error in AndroidLocalNotification.LoadNotifications: " + e);
            Notifications = [];
        }
    }

    public static void SaveNotifications()
    {
        try
        {
            string next = SavePath + ".tmp";
            File.WriteAllText(next, JsonConvert.SerializeObject(Notifications));
            File.Move(next, SavePath, overwrite: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning(typeof(AndroidLocalNotification), e);
        }
    }

    public static List<int> GetAllReadyExecutedNotificationIds(Dictionary<int, int> notifications) =>
        [.. notifications.Where(static notification => notification.Value < SynchronousDateTime.UtcNowTimeStamp)
            .Select(static notification => notification.Key)];

    public static int GetFreeNotificationId() => Enumerable.Range(1, int.MaxValue).First(static id => !Notifications.ContainsKey(id));
}

/// <param name="Delay">In seconds.</param>
public sealed record DeviceNotification(int Id, long Delay, string Title, string Message, string Picture, string Sound);

/// <summary>Shows notifications also while the game does not run.</summary>
public interface INotificationDevice
{
    void SetNotification(DeviceNotification notification);

    void CancelNotification(int id);

    void CancelAll();
}

/// <summary>For devices without any: tells the log.</summary>
public sealed class NotificationLog : INotificationDevice
{
    public void SetNotification(DeviceNotification notification) =>
        Log.Info(this, $"In {TimeSpan.FromSeconds(notification.Delay)}: {notification.Message}");

    public void CancelNotification(int id) => Log.Debug(this, "Cancelled", id);

    public void CancelAll() => Log.Debug(this, "Cancelled all");
}
