using System.Runtime.InteropServices;

namespace Mirel.Debuggers;

/// <summary>Every kind of failure, on purpose, to see what reaches the reports of faults.</summary>
public static class SimulateCrash
{
    /// <summary>Reads memory that belongs to nobody, as a faulty driver does. The process ends at once.</summary>
    public static void Segfault()
    {
        Log.Info("Segfault clicked");
        Marshal.ReadByte(-1);
    }

    public static void Crash()
    {
        Log.Info("Crash clicked");
        throw new InvalidOperationException("Crash clicked!");
    }

    public static void LogDebugException()
    {
        Log.Info("Log.DebugException clicked");
        Log.Exception(new InvalidOperationException("Debug Exception clicked!"));
    }

    public static void LogDebugError()
    {
        Log.Info("Log.DebugError clicked");
        Log.Error("Debug Error clicked!");
    }

    /// <summary>Nobody catches it there: the process ends.</summary>
    public static void ThreadCrash() =>
        new Thread(static () => throw new InvalidOperationException("Crash on another thread")) { IsBackground = true }.Start();
}

public sealed class CrashWindow : DevWindow
{
    private static readonly (string Name, Action Do)[] Ways =
    [
        ("Log an error", SimulateCrash.LogDebugError),
        ("Log an exception", SimulateCrash.LogDebugException),
        ("Throw", SimulateCrash.Crash),
        ("Throw on another thread", SimulateCrash.ThreadCrash),
        ("End the process", SimulateCrash.Segfault),
    ];

    protected override string Title => "Crash";

    protected override Vector2 Size => new(260, 238);

    protected override void DrawContent(Gui gui, DevSkin skin)
    {
        foreach (var (name, fail) in Ways)
        {
            if (gui.Button(name, skin.Button, new GuiSize(Height: 32)))
                fail();
        }
    }
}
