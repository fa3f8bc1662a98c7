/*
 * Draws a small world from letters and runs a script engine over it, so that a test can add cases
 * as text, act, let frames pass and read what came of it. The world reports through a callback
 * into Heard, and the engine log brings its faults into Faults until Dispose unsubscribes. Cases
 * are added first, then Use, Answer or Pass set things going, and TakeHeard is read last.
 */
using GameCore.Scripting;

namespace Mirel.Tests.Scripting;

/// <summary>A script that runs on a place drawn with letters.</summary>
internal sealed class ScriptUnderTest : IDisposable
{
    private const string Garden = """
        . . . . . . .
        . T . . w w .
        . . . . w w .
        . A . s . T .
        . . . . . . .

        A  avatar/ilvie
        T  tree  #wood  2
        w  well  2x2  broken
        s  stone
        f  frog
        """;

    /// <summary>Null where another fixture has one.</summary>
    private readonly Game? _ownGame = Game.Current is { HasQuit: false } ? null : new Game();

    public ScriptUnderTest(string place = Garden)
    {
        Kernova.Logger.Log.Instance = null!; // so that its errors can be heard
        Kernova.BugTracking.BugTrack.Instance = null!;
        // The queue is static, so a question left by an earlier test would otherwise be the first
        // that Answer takes.
        Told.Questions.Clear();
        World = new TextGame(place, Heard.Add);
        Engine = new ScriptEngine<TellingCase, TellingOperation>();
        Engine.SetScript(new());
        EngineLog.Written += Hear;
    }

    public TextGame World { get; }

    public ScriptEngine<TellingCase, TellingOperation> Engine { get; }

    public Script<TellingCase, TellingOperation> Script => Engine.GetScript()!;

    /// <summary>All that has happened in the game.</summary>
    public List<string> Heard { get; } = [];

    public List<string> Faults { get; } = [];

    public ScriptUnderTest Add(params string[] cases)
    {
        // The cases become one list: "a" and "b" are passed as "[a,b]".
        Script.AddCasesFrom($"[{string.Join(',', cases)}]");
        return this;
    }

    /// <summary>
    /// Leaves out lines beginning with "if " and empties the list, so the next call tells only what
    /// came later.
    /// </summary>
    public string TakeHeard()
    {
        string heard = string.Join("; ", Heard.Where(static text => !text.StartsWith("if ")));
        Heard.Clear();
        return heard;
    }

    public void Use(string name, string? before = null) => Engine.ExecuteUse(World.Place.GetObjectsByName(name)[0], before);

    public void Answer(string key) => Told.Questions.Dequeue().OnChoice(key);

    public void Pass(int frames)
    {
        for (int i = 0; i < frames; i++)
        {
            // The game moves before the script does, and sixty frames make one second.
            Game.Current.Step(1 / 60f);
            Engine.Tick();
        }
    }

    public void Dispose()
    {
        EngineLog.Written -= Hear;
        _ownGame?.Dispose();
    }

    private void Hear(LogEntry entry)
    {
        if (entry.IsFault())
            Faults.Add(entry.Text);
    }
}
