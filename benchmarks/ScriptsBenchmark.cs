/*
 * Measures a script of 500 cases whose conditions stay unfulfilled, so that only the checking
 * costs anything. Run sets up a game from a text map, starts the engine with the script and steps
 * the game once before it measures. It then times the engine's tick and a single portion of the
 * script, counts the tick's allocations, and at last makes sure that all cases are still there.
 */
using Engine;
using GameCore.Scripting;

namespace Benchmarks;

/// <summary>What a long script costs while it waits.</summary>
internal static class ScriptsBenchmark
{
    private const int Cases = 500;

    private static readonly string[] Conditions =
    [
        """{"If": {"Name": "seen", "Operator": "more", "Value": 4}}""",
        """{"Have": {"Name": "craft_items/plank", "Operator": "moreequal", "Value": 3}}""",
        """{"And": [{"Not": {"Use": {"Name": "tree"}}}, {"Have": {"Name": "tree", "State": "whole"}}]}""",
        """{"Have": {"Name": "avatar", "Inside": {"Near": {"Name": "well"}}}}""",
        """{"Or": [{"After": {"Name": "quests/well"}}, {"Event": {"Event": "Rain"}}]}""",
    ];

    public static void Run()
    {
        using var game = new Game();
        string row = string.Join(' ', Enumerable.Repeat("T", 40));
        // The map has 40 rows of 40 trees and one with the avatar and the well. The lines after
        // the blank one say what each letter stands for.
        _ = new TextGame(string.Join('\n', Enumerable.Repeat(row, 40)) + "\nA . w\n\nT  tree\nA  avatar/ilvie\nw  well", static _ => { });
        var script = new Script<PlainCase, PlainOperation>();
        // The five conditions take turns, so each occurs 100 times. They go into the JSON as they
        // are, without quotes, since each is an object itself.
        script.AddCasesFrom($"[{string.Join(',', Enumerable.Range(0, Cases).Select(static i => $$"""{"Condition": {{Conditions[i % Conditions.Length]}}, "Instructions": []}"""))}]");
        var engine = new ScriptEngine<PlainCase, PlainOperation>();
        engine.SetScript(script);
        engine.Start();
        game.Step();
        // The time of one tick comes in nanoseconds; a million of them make a millisecond.
        Measure.Print("scripts.waiting", Measure.Nanoseconds(1000, steps =>
        {
            for (int i = 0; i < steps; i++)
                engine.Tick();
        }) / 1e6, "ms");
        // Calls the script directly, to tell the cost of one portion from that of the whole tick.
        Measure.Print("scripts.portion", Measure.Nanoseconds(1000, steps =>
        {
            for (int i = 0; i < steps; i++)
                script.RunNextPortion(ScriptEngine<PlainCase, PlainOperation>.SCRIPT_CASE_COUNT_AT_ONCE);
        }) / 1e6, "ms");
        Measure.Print("scripts.alloc", Measure.AllocatedBytes(1000, steps =>
        {
            for (int i = 0; i < steps; i++)
                engine.Tick();
        }), "bytes");
        // A case that had run and left the list would mean that the numbers above aren't those of
        // a waiting script.
        if (script.Cases.Count != Cases)
            throw new InvalidOperationException("The cases don't wait.");
    }

    private sealed class PlainOperation : OperationsAgregator<PlainOperation>;

    private sealed class PlainCase : ScriptCase<PlainOperation>;
}
