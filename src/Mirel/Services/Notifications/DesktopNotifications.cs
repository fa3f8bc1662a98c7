using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Mirel.Services;

/// <summary>
/// Those of Linux desktops. The player's own service manager waits in place of the game, until the player logs out. A click on a
/// notification starts the game, or brings it back where it is only minimised. Where either of the two programs is missing, the log
/// is told.
/// </summary>
public sealed class DesktopNotifications : INotificationDevice
{
    private const string Unit = "mirel-notification-";

    /// <summary>
    /// Its arguments are the title, the message, the process that has planned it, and where and how to start the game. Older versions of
    /// notify-send know no clicks.
    /// </summary>
    private const string Show = """
        title=$1 message=$2 game=$3; cd "$4"; shift 4
        answer=$(notify-send --app-name=Mirel --action=default=Mirel -- "$title" "$message" || notify-send --app-name=Mirel -- "$title" "$message")
        [ "$answer" = default ] || exit 0
        [ "/proc/$game/exe" -ef "$1" ] && kill -CONT "$game" || exec systemd-run --user --quiet --collect --same-dir -- "$@"
        """;

    private static readonly string[] Programs = ["systemd-run", "notify-send"];

    /// <summary>By a click while the game is minimised.</summary>
    private readonly PosixSignalRegistration _wake;

    private DesktopNotifications(PosixSignalRegistration wake) => _wake = wake;

    /// <summary>What this computer has.</summary>
    public static INotificationDevice Find() => OperatingSystem.IsLinux() && Programs.All(IsInstalled)
        ? new DesktopNotifications(PosixSignalRegistration.Create(PosixSignal.SIGCONT, static _ => MainThread.Post(static () => Game.Current.Window?.ComeBack())))
        : new NotificationLog();

    /// <summary>By the clock on the wall: the computer may sleep meanwhile.</summary>
    public void SetNotification(DeviceNotification notification) => Run(
    [
        "systemd-run", "--user", "--quiet", "--collect", $"--unit={Unit}{notification.Id}",
        $"--on-calendar=@{DateTimeOffset.UtcNow.ToUnixTimeSeconds() + notification.Delay}",
        "sh", "-c", Escape(Show), "sh", Escape(notification.Title), Escape(notification.Message),
        $"{Environment.ProcessId}", Escape(Environment.CurrentDirectory),
        // The second service manager reads them, too.
        .. GetStart(notification.Message).Select(static word => Escape(Escape(word))),
    ]);

    public void CancelNotification(int id) => Run(["systemctl", "--user", "--quiet", "stop", $"{Unit}{id}.timer"]);

    /// <summary>Those that show already close when they are interrupted.</summary>
    public void CancelAll() => Run(["systemctl", "--user", "--quiet", "kill", "--signal=INT", $"{Unit}*.service"]);

    /// <summary>The game as it was started this time.</summary>
    private static IEnumerable<string> GetStart(string message)
    {
        var options = Environment.GetCommandLineArgs().Skip(1).ToList();
        if (options.IndexOf(AndroidLocalNotification.OpeningOption) is var old and >= 0)
            options.RemoveRange(old, 2);
        return [Environment.ProcessPath!, .. options, AndroidLocalNotification.OpeningOption, $"reminder {message}"];
    }

    /// <summary>The service manager would take a single $ for the name of a variable.</summary>
    private static string Escape(string text) => text.Replace("$", "$$");

    private static bool IsInstalled(string program) =>
        (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator).Any(folder => File.Exists(Path.Combine(folder, program)));

    /// <summary>Nobody waits for it: the game may be about to end.</summary>
    private static void Run(string[] command)
    {
        try
        {
            using var run = Process.Start(command[0], command[1..]);
        }
        catch (Win32Exception e)
        {
            Log.Warning(typeof(DesktopNotifications), e.Message);
        }
    }
}
