using UI.Setup.Dev;

namespace Mirel.Debuggers;

public sealed class CheatChangeTime : CheatsButton
{
    public override void Function() => ShowInstead(new ChangeTime());
}

/// <summary>Moves the game's clock by fixed steps.</summary>
public sealed class CheatAddTime : Component
{
    public void AddTime(int seconds) => ShiftClock(SynchronousDateTime.DebugTimeShift + seconds);

    /// <summary>What is due by now may come up; the next start has the same time.</summary>
    internal static void ShiftClock(int seconds)
    {
        SynchronousDateTime.DebugTimeShift = seconds;
        UIAutoShowWindowsController.Instance.ProcessAutoShowingWindows();
        if (!GameplayDebugger.UseSavedTime)
            GameplayDebugger.TimeShift = seconds;
    }
}

/// <summary>Every notification that there is, one after the other.</summary>
public sealed class CheatsLocalNotifications : CheatsButton
{
    private const int FirstAfter = 10;
    private const int SecondsBetween = 5;

    public override void Function()
    {
        var config = ConfigManager.GetConfigOrDefault<JConfigNotifications>(JConfigNotifications.CONFIG_NAME);
        TokenNotificationItem[] items =
        [
            .. config.SideQuests, .. config.FirstSideQuest, .. config.DailyBonus, .. config.M3Lives,
            .. config.Offers.Values.SelectMany(static offer => offer),
        ];
        for (int i = 0; i < items.Length; i++)
        {
            var time = DateTime.UtcNow.AddSeconds(FirstAfter + SecondsBetween * i);
            NotificationManager.SendLocalNotification(time, items[i].Text, items[i].Picture, items[i].Sound);
        }
    }
}
