using System.Runtime.CompilerServices;
using Engine;
using Xunit;

/// <summary>
/// Many tests provoke faults. What is logged belongs to the test, and is read where that fails: the first line of each entry, not
/// all calls down to the runner.
/// </summary>
internal static class ShortLog
{
    [ModuleInitializer]
    internal static void Begin()
    {
        EngineLog.ConsoleLevel = null;
        EngineLog.Written += static entry =>
        {
            if (entry.Kind != LogKind.Info)
                Tell(entry.Text.Split('\n')[0]);
        };
    }

    private static void Tell(string line)
    {
        try
        {
            if (TestContext.Current.TestOutputHelper is { } test)
                test.WriteLine(line);
            else
                EngineLog.Print(line);
        }
        catch (InvalidOperationException)
        {
            // Another thread still works for a test that has ended.
        }
    }
}
