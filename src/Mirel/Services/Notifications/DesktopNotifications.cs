using System.ComponentModel;
using System.Diagnostics;

namespace Mirel.App;

/// <summary>
/// Those of Linux desktops. The player's own service manager waits in place of the game, until the player logs out. Where
/// either of the two programs is missing, the log is told.
/// </summary>
public sealed class DesktopNotifications : INotificationDevice
{
    private const string Unit = "mirel-notification-";

    private static readonly string[] Programs = ["systemd-run", "notify-send"];

    /// <summary>What this computer has.</summary>
    public static INotificationDevice Find() =>
        OperatingSystem.IsLinux() && Programs.All(IsInstalled) ? new DesktopNotifications() : new NotificationLog();

    public void SetNotification(DeviceNotification notification) => Run(
        "systemd-run", "--user", "--quiet", "--collect", $"--unit={Unit}{notification.Id}", $"--on-active={notification.Delay}s",
        "notify-send", "--app-name=Mirel", "--", Escape(notification.Title), Escape(notification.Message));

    public void CancelNotification(int id) => Run("systemctl", "--user", "--quiet", "stop", $"{Unit}{id}.timer");

    /// <summary>Those that show already go by themselves.</summary>
    public void CancelAll() { }

    /// <summary>The service manager would take a single $ for the name of a variable.</summary>
    private static string Escape(string text) => text.Replace("$", "$$");

    private static bool IsInstalled(string program) =>
        (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator).Any(folder => File.Exists(Path.Combine(folder, program)));

    /// <summary>Nobody waits for it: the game may be about to end.</summary>
    private static void Run(string program, params ReadOnlySpan<string> arguments)
    {
        try
        {
            using var run = Process.Start(program, arguments.ToArray());
        }
        catch (Win32Exception e)
        {
            Log.Warning(typeof(DesktopNotifications), e.Message);
        }
    }
}
