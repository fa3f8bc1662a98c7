using System.Runtime.CompilerServices;
using Engine;

/// <summary>Tests keep their files to themselves, and start without any.</summary>
internal static class OwnStorage
{
    [ModuleInitializer]
    internal static void Begin()
    {
        Storage.Root = Directory.CreateTempSubdirectory("tests-").FullName;
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(Storage.Root, recursive: true);
    }
}
