using System.Runtime.CompilerServices;
using Engine;

/// <summary>Tests keep their files to themselves, and start without any.</summary>
internal static class OwnStorage
{
    [ModuleInitializer]
    internal static void Begin()
    {
        string folder = Directory.CreateTempSubdirectory("tests-").FullName;
        Storage.Root = Path.Combine(folder, "game");
        // Whatever else the tests put into the temp folder goes with it.
        Environment.SetEnvironmentVariable(OperatingSystem.IsWindows() ? "TMP" : "TMPDIR", folder);
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(folder, recursive: true);
    }
}
