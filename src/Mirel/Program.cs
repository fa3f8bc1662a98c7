using Kernova.CloudSave;
using LevelEditor;

ParentConsole.Join();
if (GameOptions.Check(args) is { } end)
    return end;

// Whatever ends the game, on any thread, stands in the log that support gets.
AppDomain.CurrentDomain.UnhandledException += static (_, fault) =>
    BugTrack.NotifyError(BugData.Get(typeof(Game)).Add(fault.ExceptionObject as Exception).Add("The game has ended"));

try
{
    using var folder = Storage.Claim();
    using var game = new Game();
    _ = Task.Run(Boot.Prepare);
    var window = game.OpenWindow("Mirel", 1280, 720);
    window.Limit(640, 480, narrowest: 1, widest: 2.5f);
    window.FitScreen();
    window.SetIcon("icon.ico");
    AndroidLocalNotification.Device = DesktopNotifications.Find();
    using var services = EditorStart.IsWanted ? EditorStart.Open() : Boot.Start();
    game.Run();
    // Whoever leaves while the game still loads needs no help.
    LoadLockFile.Delete();
    SendToCloudCommand.FinishSending();
    return 0;
}
catch (Exception problem) when (problem is IOException or PlatformNotSupportedException)
{
    EngineLog.Print($"{problem}");
    Window.ShowMessage("Mirel", problem.Message);
    return 1;
}
