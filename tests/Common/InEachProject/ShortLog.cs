using System.Runtime.CompilerServices;
using Engine;

/// <summary>Many tests provoke faults. Each is told on the console by its first line, not with all calls down to the runner of the tests.</summary>
internal static class ShortLog
{
    [ModuleInitializer]
    internal static void Begin()
    {
        EngineLog.ConsoleLevel = null;
        EngineLog.Written += static entry =>
        {
            if (entry.Kind != LogKind.Info)
                EngineLog.Print(entry.Text.Split('\n')[0]);
        };
    }
}
