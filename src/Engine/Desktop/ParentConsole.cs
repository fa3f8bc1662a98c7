using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Windows opens no console for a game. Whoever started it from one still reads there what it writes.</summary>
public static partial class ParentConsole
{
    private const int Parent = -1;

    /// <summary>To be called before anything is written.</summary>
    public static void Join()
    {
        if (OperatingSystem.IsWindows())
            AttachConsole(Parent);
    }

    [LibraryImport("kernel32")]
    private static partial int AttachConsole(int process);
}
