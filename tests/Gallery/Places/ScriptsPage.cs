/*
 * Reads a script and a place, then repeats one round: a command changes the place or calls the
 * engine, two seconds of game time pass, and the variables and items are printed if they differ.
 * Commands reach the script through the engine, or through the oldest waiting question. The engine
 * gets its script before it starts, and one game, engine and world last for all rounds.
 */
using System.Globalization;
using GameCore.Scripting;
using Kernova.Utils.Math;
using Newtonsoft.Json;

namespace Gallery;

/// <summary>
/// Runs a script on a place drawn with letters and tells of each case why it runs or doesn't, and what it changes:
/// <c>dotnet run --project tests/Gallery -- scripts [SCRIPT.json PLACE.txt]</c>
/// </summary>
internal static class ScriptsPage
{
    /// <summary>
    /// Do must match these words: a new command needs a line here and a case there.
    /// </summary>
    private const string Help = """
        use NAME [STATE]      the player uses an object, which then is in this state
        go X Y                the avatar goes to a cell
        event EVENT [ITEM]    happens in the game
        answer KEY            to the oldest question
        wait                  for two seconds
        place, help, quit
        """;

    public static void Show(string[] args)
    {
        string folder = SourceTree.Path("tests/Gallery/Scripts");
        // Each argument falls back on its own: with only a script given, the place is still
        // garden.txt.
        string file = args.ElementAtOrDefault(0) ?? Path.Combine(folder, "garden.json");
        string place = args.ElementAtOrDefault(1) ?? Path.Combine(folder, "garden.txt");
        using var game = new Game();
        var world = new TextGame(File.ReadAllText(place), static text => Console.WriteLine("  " + text));
        var engine = new ScriptEngine<TellingCase, TellingOperation>();
        engine.SetScript(ReadScript(file));
        Console.WriteLine(Help);
        Console.WriteLine(world.Place);
        engine.Start();
        // The first round only waits, so that what the script does at its start is seen before the
        // first prompt.
        string[] words = ["wait"];
        while (words is not ["quit"])
        {
            // Taken before the command, so that its own changes and those during the wait are told
            // together.
            string before = Describe(world);
            Do(words, world, engine);
            Wait(game, engine, world);
            if (Describe(world) is var after && after != before)
                Console.WriteLine("  " + after);
            Console.Write("> ");
            string line = Console.ReadLine() ?? "quit";
            // No terminal echoes redirected input, so without this the commands would be missing
            // from the output.
            if (Console.IsInputRedirected)
                Console.WriteLine(line);
            words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        }
    }

    private static Script<TellingCase, TellingOperation> ReadScript(string file)
    {
        string text = File.ReadAllText(file);
        // This pass only reports; its result is dropped, and the script is built from the same
        // text below.
        TellUnknownWords(text);
        var script = new Script<TellingCase, TellingOperation>();
        script.AddCasesFrom(text);
        for (int i = 0; i < script.Cases.Count; i++)
            script.Cases[i].Condition?.CaseName = $"Case {i + 1}";
        return script;
    }

    /// <summary>Some are misspelt, others need the whole game.</summary>
    private static void TellUnknownWords(string text) => JsonConvert.DeserializeObject<TellingCase[]>(text, new JsonSerializerSettings
    {
        MissingMemberHandling = MissingMemberHandling.Error,
        Error = static (_, args) =>
        {
            // Only an error on an operation itself is printed, with its path in the JSON; others
            // are passed over silently.
            if (args.CurrentObject is TellingOperation word && word == args.ErrorContext.OriginalObject)
                Console.WriteLine($"Not known here: {args.ErrorContext.Path}");
            // Otherwise the first error would end the reading, and later words would not be told.
            args.ErrorContext.Handled = true;
        },
    });

    private static void Do(string[] words, TextGame world, ScriptEngine<TellingCase, TellingOperation> engine)
    {
        switch (words)
        {
            case ["use", var name, ..]:
                if (world.Place.GetObjectsByName(name) is not [var used, ..])
                {
                    Console.WriteLine("  There is no such object.");
                    break;
                }
                // Kept before the change, because the engine is given the state in which the
                // object was found: "use lamp on" with a lamp that is "off" passes "off".
                string state = used.State;
                if (words.Length > 2)
                    world.Place.ChangeObjectState(used, words[2]);
                engine.ExecuteUse(used, state);
                break;
            case ["go", var x, var y] when world.Place.GetAvatar() is TextObject avatar:
                world.Place.Place(avatar, new Vector2IntSys(int.Parse(x, CultureInfo.InvariantCulture), int.Parse(y, CultureInfo.InvariantCulture)));
                engine.CheckObjectPosition(avatar);
                break;
            case ["event", var evt, ..]:
                engine.ExecuteEvent(evt, words.ElementAtOrDefault(2));
                break;
            // The guard itself takes the question from the queue; with none waiting, the command
            // ends in the help.
            case ["answer", var key] when Told.Questions.TryDequeue(out var question):
                question.OnChoice(key);
                break;
            case ["place"]:
                Console.WriteLine(world.Place);
                break;
            case ["wait"] or ["quit"] or []:
                break;
            // "help" has no case of its own and comes here, as does a command with the wrong
            // number of words.
            default:
                Console.WriteLine(Help);
                break;
        }
    }

    /// <summary>Long enough for two passes over a small script, and for everybody to arrive.</summary>
    private static void Wait(Game game, ScriptEngine<TellingCase, TellingOperation> engine, TextGame world)
    {
        // 120 frames of 1/60 second make the two seconds that the help promises.
        for (int frame = 0; frame < 120; frame++)
        {
            game.Step(1 / 60f);
            engine.Tick();
            if (world.Place.HasWalks)
                world.Place.Arrive();
        }
    }

    private static string Describe(TextGame world) =>
        string.Join(", ", world.Variables.Concat(world.Items).Select(static value => $"{value.Key} = {value.Value}"));
}
