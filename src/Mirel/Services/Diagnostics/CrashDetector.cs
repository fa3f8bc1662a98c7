using Kernova.Utils.Files;
using Kernova.Utils.Reflection;

namespace KontagentCustomEvents;

/// <summary>
/// A file lies on the disk exactly while the player looks at the game. One that lies there at the start was left by a run that
/// has just ended.
/// </summary>
[LogSegment(LogSegment.file)]
public sealed class CrashDetector : MBSingleton<CrashDetector>
{
    private const string GAME_RUNNING_MARKER = "game_running.marker";

    private static string MarkerPath => Path.Combine(Storage.DataFolder, GAME_RUNNING_MARKER);

    protected override void OnStart()
    {
        if (FileFacade.IsFileExists(MarkerPath))
        {
            BugTrack.NotifyWarning(BugData.Get(this).Add("Crash detected"));
            ReflectHelper.LogAllAssembliesNames();
            new TrackCrashCommand().Execute();
        }
        Mark();
    }

    protected override void OnFocus(bool focused)
    {
        if (focused)
            Mark();
        else
            Unmark();
    }

    protected override void OnQuit() => Unmark();

    private static void Mark() => FileFacade.WriteAllBytesSafe(MarkerPath, []);

    private static void Unmark() => FileFacade.DeleteSafe(MarkerPath);
}

/// <summary>Reports that the system has hardly any memory left.</summary>
public sealed class LowMemoryDetector : MBSingleton<LowMemoryDetector>
{
    protected override void OnLowMemory()
    {
        BugTrack.NotifyWarning(BugData.Get(this).Add("Low memory system event recieved"));
        new TrackLowMemoryCommand().Execute();
    }
}
