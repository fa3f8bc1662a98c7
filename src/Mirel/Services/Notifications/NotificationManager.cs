using System.Globalization;
using Kernova.Analytics;

namespace Mirel.Services;

/// <summary>
/// What the device tells the player while the game does not run. Features register what will happen; when the game goes
/// away all of it is planned on the device, and when it comes back the plan is cancelled.
/// </summary>
public static class NotificationManager
{
    public const string DEVICE_TOKEN_PREF = "TokenDevice";

    private const int morningEndHour = 10;
    private const int nightStartHour = 22;
    private const string LivesKey = "m3_lives";

    private static readonly string[] OfferTypes = ["bank", "sale", "buff", "ability"];

    private static DateTime _now;
    private static bool _isNotificationsEnabled;

    public static INotificationSources Sources { get; set; } = new NoSources();

    public static JConfigNotifications Config => ConfigManager.GetConfigOrDefault<JConfigNotifications>(JConfigNotifications.CONFIG_NAME);

    private static List<TokenCachedNotification> Cached => SaveFacade.MiscInfo.Notifications;

    /// <summary>Plans everything. Until it is cancelled, further calls do nothing.</summary>
    public static void EnableNotifications()
    {
        if (_isNotificationsEnabled)
            return;
        _now = SynchronousDateTime.UtcNow;
        var config = Config;
        var plan = new PrioritizedNotificationsList(config.Limit, _now);
        if (Sources.IsFirstSideQuestLineWaiting)
            Add(config.FirstSideQuest, _now);
        if (Sources.DailyBonusReadyTime is { } ready)
            Add(config.DailyBonus, ready.UnixTimeStampToDateTime());
        foreach (string type in OfferTypes)
        {
            foreach (int seconds in Sources.GetTimesToCompleteOffers(type).Where(static seconds => seconds > 0))
                Add(config.Offers.GetValueOrDefault(type) ?? [], _now.AddSeconds(seconds));
        }
        Cached.RemoveAll(static notification => notification.Ticks < _now.Ticks);
        Cached.ForEach(plan.AddNotificationWithPriority);

        foreach (var notification in plan)
            SendLocalNotification(new DateTime(notification.Ticks, DateTimeKind.Utc), notification.Message, notification.Picture, notification.Sound);
        AndroidLocalNotification.SaveNotifications();
        _isNotificationsEnabled = true;

        void Add(List<TokenNotificationItem> items, DateTime date) =>
            items.ForEach(item => plan.AddNotificationWithPriority(new TokenCachedNotification("", date, item)));
    }

    /// <summary>Cancels the plan. What features have registered stays in the save.</summary>
    public static void DisableNotifications()
    {
        _isNotificationsEnabled = false;
        AndroidLocalNotification.LoadNotifications();
        ResetNotifications();
    }

    public static void ResetNotifications()
    {
        AndroidLocalNotification.CancelAllNotifications();
        AndroidLocalNotification.ClearAllNotifications();
    }

    public static void AddChestNotification(DateTime time, string key) => AddAll(Config.Chest, time, key);

    public static void AddCraftNotification(DateTime time, string key) => AddAll(Config.Craft, time, key);

    public static void AddM3LivesRestored(DateTime restoreTime) => AddAll(Config.M3Lives, restoreTime, LivesKey);

    public static void RemoveM3LivesRestored() => Config.M3Lives.ForEach(static item => RemoveCachedNotification(GetKey(LivesKey, item)));

    /// <param name="questline">Path of its config.</param>
    /// <param name="endTime">In Unix seconds.</param>
    public static void AddQuestlineExpireNotification(string questline, int endTime) =>
        AddAll(Config.SideQuests, endTime.UnixTimeStampToDateTime(), GetExpireKey(questline) + "_");

    public static void RemoveQuestlineExpireNotification(string questline) => RemoveCachedNotifications(GetExpireKey(questline));

    /// <summary>In place of the one with the same key.</summary>
    public static void AddCachedNotification(string key, DateTime date, TokenNotificationItem item)
    {
        RemoveCachedNotification(key);
        Cached.Add(new TokenCachedNotification(key, date, item));
    }

    public static void RemoveCachedNotification(string key)
    {
        int index = Cached.FindIndex(notification => notification.Key == key);
        if (index >= 0)
            Cached.RemoveAt(index);
    }

    /// <summary>All whose keys contain it.</summary>
    public static void RemoveCachedNotifications(string subkey) =>
        Cached.RemoveAll(notification => notification.Key.Contains(subkey, StringComparison.Ordinal));

    public static void SendLocalNotification(DateTime date, string? textKey, string? pictureKey, string? soundKey)
    {
        if (date > _now)
            AndroidLocalNotification.SendMirelNotification(date, Localization.String(textKey), pictureKey, soundKey);
    }

    /// <summary>What reports tell about the link or notification that has started the game; null without one.</summary>
    public static ThirdPartyVO? GetStartURL()
    {
        if (AndroidLocalNotification.Opening is not { Length: > 0 } opening)
            return null;
        string[] parts = opening.Split(' ', 2);
        return new ThirdPartyVO
        {
            subtype1 = "notification",
            subtype2 = parts[0],
            jsonData = new Dictionary<string, string> { ["text"] = parts.ElementAtOrDefault(1) ?? "" },
        };
    }

    /// <summary>By the device's clock.</summary>
    public static bool IsSilentTime(DateTime date) => date.ToLocalTime().Hour is < morningEndHour or >= nightStartHour;

    /// <summary>The next morning for a time at night.</summary>
    public static DateTime ToMorningTime(DateTime utcTime)
    {
        if (!IsSilentTime(utcTime))
            return utcTime;
        var local = utcTime.ToLocalTime();
        return utcTime + (local.Date.AddDays(local.Hour >= nightStartHour ? 1 : 0).AddHours(morningEndHour) - local);
    }

    /// <summary>By which a server can reach this device.</summary>
    public static bool SetDeviceToken(string? deviceToken)
    {
        if (!deviceToken.IsFilled())
            return false;
        Preferences.Set(DEVICE_TOKEN_PREF, deviceToken);
        return true;
    }

    private static void AddAll(List<TokenNotificationItem> items, DateTime date, string key) =>
        items.ForEach(item => AddCachedNotification(GetKey(key, item), date, item));

    private static string GetKey(string key, TokenNotificationItem item) => key + item.Time.ToString(CultureInfo.InvariantCulture);

    private static string GetExpireKey(string questline) => questline + "_expire_";

    private sealed class NoSources : INotificationSources;
}

/// <summary>What notifications are made from at the moment when the game goes away.</summary>
public interface INotificationSources
{
    /// <summary>The player could begin a side questline and never has.</summary>
    bool IsFirstSideQuestLineWaiting => false;

    /// <summary>In Unix seconds; null when nobody needs to be told.</summary>
    int? DailyBonusReadyTime => null;

    /// <summary>In seconds, for each active offer of the type.</summary>
    IEnumerable<int> GetTimesToCompleteOffers(string type) => [];
}
